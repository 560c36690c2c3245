/** The places of the land: arenas, buildings, villages, caves, and the people and signs along the way. */
import { titleOf } from '../../../src/data/trainers/title.ts'
import { type Building, CAVE_HALL, type Cave, type Trainer, type Village } from '../data/places.ts'
import { REGIONS, type Region } from '../data/regions.ts'
import { SPECIES } from '../data/species.ts'
import { make, maxHp, restore } from '../rules/creature.ts'
import { isMarked, mark, ownedSpecies } from '../save/record.ts'
import { type Button, bold, choice, close, dialog, paragraph, stats, toast } from '../shell.ts'
import { game, notePosition, placePlayer } from '../state.ts'
import { battle, findWild } from './battle.ts'

export function arenaGate(region: Region): void {
  const { badges, puzzles } = game.save
  const { id, leader, species, level } = region
  if (id > badges) {
    toast('Besiege zuerst die vorherige Arena!')
  } else if (id < badges) {
    dialog(leader, 'Du besitzt dieses Licht-Siegel bereits.', choice())
  } else if (!isMarked(puzzles, id)) {
    dialog(
      'Arena verschlossen',
      'Löse zunächst das Siegelrätsel dieser Stadt. Es befindet sich nahe der Arena.',
      choice(),
    )
  } else {
    dialog(
      `Arena: ${leader}`,
      `Willst du ${leader} herausfordern? (Stufe ${level}) Ein Sieg verleiht Licht-Siegel ${id + 1}.`,
      [
        ['Kämpfen', () => battle(make(species, level), { kind: 'arena', region: id })],
        ['Später', close],
      ],
    )
  }
}

export function enterBuilding({ use }: Building): void {
  if (use === 'shop') shop()
  else if (use === 'heal') rest()
  else {
    dialog(
      'Professor Ulme',
      [
        'Die 16 Licht-Siegel machen dich zum Meister. Deine Reise beginnt in Sonnenhain. Sprich mit den Arena-Meistern!',
        `Entdeckte Pukaris: ${Object.keys(game.save.dex).length}`,
      ],
      choice(),
    )
  }
}

/** Sleep restores the health; for their moves, creatures need a healing centre. */
function rest(): void {
  for (const m of game.save.team) m.hp = maxHp(m)
  stats()
  dialog('Schwester Hanna', 'Alle Pukaris sind wieder topfit! Pass gut auf sie auf.', choice())
}

function shop(): void {
  const { save } = game
  const offer = (label: string, cost: number, goods: 'balls' | 'potions', amount: number): Button => {
    const buy = () => {
      if (save.coins < cost) {
        toast('Nicht genug Sternmünzen')
        return
      }
      save.coins -= cost
      save[goods] += amount
      stats()
      shop()
    }
    return [`${amount} ${label} · ★ ${cost}`, buy, save.coins < cost]
  }
  dialog(
    'Fangladen · Sternmünzen',
    `Guthaben: ★ ${save.coins} · Bälle: ${save.balls} · Heiltropfen: ${save.potions}`,
    [
      offer('Pukaribälle', 30, 'balls', 5),
      offer('Heiltropfen', 45, 'potions', 3),
      offer('Pukaribälle', 55, 'balls', 10),
      ['Zurück', close],
    ],
  )
}

export function routeInfo(route: number): void {
  const { leader, x, z } = REGIONS[route - 1]!
  const done = game.save.badges >= route
  dialog(
    `Route ${route}`,
    [
      paragraph('Auf dieser Strecke liegt die Arena von ', bold(leader), '.'),
      done
        ? 'Das Licht-Siegel dieser Route besitzt du bereits.'
        : 'Aufgabe: Bereite dein Team vor und bestreite die nächste Arena.',
    ],
    [
      [
        'Zur Arena orientieren',
        () => {
          close()
          const { player } = game
          toast(`Arena: ${Math.round(Math.hypot(x - player.x, z - player.z))} Meter entfernt`)
        },
      ],
      ['Weiter', close],
    ],
  )
}

export function approachTrainer({ id, name, species, level }: Trainer): void {
  const who = `${titleOf(['Trainer', 'Trainerin'], name)} ${name}`
  if (isMarked(game.save.trainers, id)) {
    dialog(who, '„Unser Duell war klasse! Viel Glück auf deiner Reise.“', choice())
    return
  }
  dialog(
    who,
    `„Hey, ein anderer Pukari-Freund! Lust auf ein ehrliches Duell? Meine Pukaris sind Level ${level}.“`,
    [
      ['Herausforderung annehmen', () => battle(make(species, level), { kind: 'trainer', id })],
      ['Später', close],
    ],
  )
}

export function villageVisit(village: Village): void {
  const { save } = game
  const { name, giver, task, type } = village
  const found = ownedSpecies(save).filter(id => SPECIES[id]!.type === type).length
  const done = isMarked(save.quests, name)
  const buttons: Button[] = [
    [
      'Im Dorf ausruhen',
      () => {
        restore(save.team)
        close()
        toast('Deine Pukaris sind ausgeruht!')
      },
    ],
    [
      'Wiese erkunden',
      () => {
        close()
        findWild(type)
      },
    ],
    ['Weiterziehen', close],
  ]
  if (!done && found >= 2) buttons.unshift(['Aufgabe abschließen', () => finishTask(village)])
  const reward = done ? '✓ Auftrag abgeschlossen' : 'Belohnung: 8 Pukaribälle, 4 Heiltropfen'
  dialog(
    `Willkommen in ${name}`,
    [paragraph(bold(giver), `: ${task}`), `Fangfortschritt: ${found}/2 · ${reward}`],
    buttons,
  )
}

function finishTask({ name, giver }: Village): void {
  const { save } = game
  mark(save, 'quests', name)
  save.balls += 8
  save.potions += 4
  stats()
  dialog(
    'Nebenaufgabe erfüllt!',
    `${giver} schenkt dir 8 Pukaribälle und 4 Heiltropfen. Danke für deine Hilfe!`,
    choice(),
  )
}

export function enterCave(cave: Cave): void {
  dialog(
    cave.name,
    'Vor dir liegt ein begehbares Höhlensystem mit drei Kristallen, wilden Pukaris und einem Ausgang.',
    [
      ['Höhle betreten', () => caveEnter(cave)],
      [
        'Tiefer erkunden',
        () => {
          close()
          findWild(null)
        },
      ],
      [
        'Kristalle untersuchen',
        () => {
          game.save.balls += 2
          stats()
          dialog('Kristallfund', 'Du findest zwei Pukaribälle zwischen den Kristallen.', choice())
        },
      ],
      ['Höhle verlassen', close],
    ],
  )
}

/** The save keeps the place outside, where the next visit goes on. */
function caveEnter(cave: Cave): void {
  notePosition()
  game.cave = cave
  placePlayer(CAVE_HALL.entry)
  close()
  toast(`${cave.name} – finde die drei Kristalle und den Ausgang.`)
}

export function takeCrystal(crystal: number): void {
  const { save, cave } = game
  if (!cave) return
  const id = `${cave.name}:${crystal}`
  if (isMarked(save.crystals, id)) {
    toast('Dieser Kristall wurde bereits gefunden.')
    return
  }
  mark(save, 'crystals', id)
  save.balls += 3
  save.potions++
  stats()
  dialog(
    'Kristall geborgen!',
    'Du findest drei Pukaribälle und einen Heiltropfen. Ein Höhlen-Pukari taucht auf!',
    [
      [
        'Kampf beginnen',
        () => {
          close()
          findWild(null)
        },
      ],
      ['Weiter erkunden', close],
    ],
  )
}

export function caveLeave(): void {
  const { cave } = game
  if (!cave) return
  game.cave = null
  placePlayer({ x: cave.x + 4, z: cave.z + 5 })
  notePosition()
  stats()
  toast(`Du hast ${cave.name} verlassen.`)
}
