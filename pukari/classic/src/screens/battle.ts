/** A battle as the player lives it: one choice after the other, each answered by the opponent. */

import { MOVES, type MoveId, TYPES, type TypeId } from '../data/moves.ts'
import { speciesOf } from '../data/species.ts'
import { type Challenge, catchChance, damage, grow, reward, startCombat } from '../rules/battle.ts'
import {
  canAct,
  first,
  type LegacyMonster,
  maxHp,
  maxPP,
  moveToFront,
  pointsLeft,
  spendPoint,
} from '../rules/creature.ts'
import { meetWild, regionAt } from '../rules/encounter.ts'
import { BOX_SIZE, type LegacySave, TEAM_SIZE } from '../save/record.ts'
import {
  type Button,
  battleDialog,
  choice,
  close,
  element,
  persist,
  stats,
  toast,
  transition,
} from '../shell.ts'
import { audioTone } from '../sound.ts'
import { game } from '../state.ts'
import { healthOf, nameOf, summary } from './creatures.ts'
import { chapterDialog } from './journey.ts'

/** Whoever hurries a battle on means the attack that comes under the thumb, but nothing else. */
const FIGHT = 'fight'

export function findWild(habitat: TypeId | null): void {
  if (!first(game.save.team)) {
    toast('Dein Team braucht Heilung! Suche das Heilzentrum.')
    return
  }
  battle(meetWild(regionAt(game.player), habitat))
}

export function battle(enemy: LegacyMonster, challenge: Challenge = { kind: 'wild' }): void {
  const { save } = game
  if (!first(save.team)) {
    toast('Kein kampffähiges Pukari')
    return
  }
  save.dex[enemy.id] ??= 1
  if (!transition('battle')) return
  game.combat = startCombat(enemy, challenge)
  battleMenu(`Ein ${nameOf(enemy)} erscheint!`)
}

function battleMenu(log = 'Was soll dein Pukari tun?'): void {
  transition('battle')
  const { combat, save } = game
  const own = first(save.team)
  if (!combat || !own) return
  const isArena = combat.challenge.kind === 'arena'
  battleDialog(
    isArena ? 'Arena-Herausforderung' : 'Wilde Begegnung',
    [log, element('div', 'fighters', summary(own), summary(combat.enemy))],
    [
      ['⚔️ Kampf', attackMenu, false, FIGHT],
      ['◉ Fangbeutel', bagMenu],
      ['🔁 Pukaris', battleSwitch],
      ['🏃 Flucht', flee],
    ],
  )
}

/** Nobody runs from an arena, unless there is nothing left to fight with. */
function flee(): void {
  const own = first(game.save.team)
  if (game.combat?.challenge.kind === 'arena' && own && canAct(own)) {
    battleMenu('Aus einem Arenakampf kannst du nicht fliehen.')
  } else close()
}

function attackMenu(): void {
  const own = first(game.save.team)
  if (!own) return
  const moves = speciesOf(own).moves.map((move): Button => {
    const { name, type } = MOVES[move]
    const left = pointsLeft(own, move)
    return [`${TYPES[type]} ${name} · ${left}/${maxPP(move)} AP`, () => attack(move), left <= 0, FIGHT]
  })
  battleDialog('Attacke auswählen', `${nameOf(own)} · Lv ${own.lv}`, [
    ...moves,
    ['↩ Zurück', () => battleMenu()],
  ])
}

function bagMenu(): void {
  const { balls, potions } = game.save
  const isArena = game.combat?.challenge.kind === 'arena'
  battleDialog('Fangbeutel', 'Setze deine Ausrüstung im Kampf ein.', [
    [`◉ Pukariball · ${balls}`, capture, balls <= 0 || isArena],
    [`🧪 Heiltropfen · ${potions}`, potion, potions <= 0],
    ['↩ Zurück', () => battleMenu()],
  ])
}

function battleSwitch(): void {
  const { team } = game.save
  const members = team.map((m, place): Button => {
    const send = () => {
      moveToFront(team, place)
      enemyTurn(`${nameOf(m)} ist jetzt im Kampf!`)
    }
    return [`${nameOf(m)} · ${healthOf(m)}`, send, m.hp <= 0 || place === 0]
  })
  battleDialog('Pukari wechseln', 'Wähle einen kampffähigen Begleiter. Der Gegner greift beim Wechsel an.', [
    ...members,
    ['Zurück', () => battleMenu()],
  ])
}

function attack(move: MoveId): void {
  const { combat, save } = game
  const own = first(save.team)
  if (!combat || !own || pointsLeft(own, move) <= 0) {
    attackMenu()
    return
  }
  spendPoint(own, move)
  persist()
  audioTone(260 + 4 * MOVES[move].power, 0.18, 0.05, 'sawtooth')
  const hit = damage(own, combat.enemy, move)
  combat.enemy.hp = Math.max(0, combat.enemy.hp - hit)
  if (hit > 0) combat.hit = performance.now()
  const log = `${nameOf(own)} nutzt ${MOVES[move].name}! ${hit} Schaden.`
  if (combat.enemy.hp === 0) win(log)
  else enemyTurn(log)
}

function potion(): void {
  const { combat, save } = game
  const own = first(save.team)
  if (!combat || !own || save.potions <= 0) return
  save.potions--
  own.hp = Math.min(maxHp(own), own.hp + 35)
  enemyTurn(`${nameOf(own)} erhält bis zu 35 KP!`)
}

function enemyTurn(log: string): void {
  const { combat, save } = game
  if (!combat) return
  const { enemy } = combat
  const own = first(save.team)
  let told = log
  if (own) {
    const { moves } = speciesOf(enemy)
    const move = moves[Math.floor(Math.random() * moves.length)]!
    own.hp = Math.max(0, own.hp - damage(enemy, own, move))
    told += ` ${nameOf(enemy)} nutzt ${MOVES[move].name}!`
    if (own.hp === 0) told += ` ${nameOf(own)} ist erschöpft!`
  }
  persist()
  if (first(save.team)) {
    battleMenu(told)
    return
  }
  game.combat = null
  battleDialog('Kampf verloren', [told, 'Heile deine Pukaris im Heilhaus.'], choice())
}

function capture(): void {
  audioTone(510, 0.12, 0.06)
  const { combat, save } = game
  if (!combat || combat.challenge.kind === 'arena' || save.balls <= 0) return
  if (!hasRoom(save)) {
    toast('Dein Lager ist voll. Es fasst 100 Pukaris.')
    return
  }
  const { enemy } = combat
  save.balls--
  if (Math.random() >= catchChance(enemy)) {
    enemyTurn('Der Pukariball wackelt … oh nein, entwischt!')
    return
  }
  const inTeam = save.team.length < TEAM_SIZE
  save.dex[enemy.id] = 2
  ;(inTeam ? save.team : save.box).push(enemy)
  game.combat = null
  transition('result')
  stats()
  battleDialog(
    'Gefangen!',
    `${nameOf(enemy)} ist jetzt dein Freund! ${inTeam ? 'Im Team.' : 'Im Lager.'}`,
    choice(),
  )
}

const hasRoom = ({ team, box }: LegacySave) => team.length < TEAM_SIZE || box.length < BOX_SIZE

function win(log: string): void {
  audioTone(784, 0.3, 0.07)
  const { combat, save } = game
  const own = first(save.team)
  if (!combat || !own) return
  const { enemy, challenge, queue } = combat
  save.coins += 10 + Math.floor(enemy.lv / 2)
  const winner = nameOf(own)
  const { xp, note } = grow(save, own, enemy.lv)

  const next = queue.shift()
  if (next) {
    combat.enemy = next
    save.dex[next.id] ??= 1
    persist()
    const waiting = queue.length
      ? `${queue.length + 1} gegnerische Pukaris warten noch`
      : 'Ein gegnerisches Pukari wartet noch'
    battleMenu(`${log} ${winner} bekommt ${xp} EP. ${waiting}.`)
    return
  }
  const won = reward(save, challenge, enemy.lv)
  game.combat = null
  transition('result')
  stats()
  const newChapter = challenge.kind === 'arena' && save.badges % 4 === 0
  battleDialog(
    'Gewonnen!',
    log + note + won,
    newChapter
      ? [
          ['Neues Storykapitel', chapterDialog],
          ['Weiterspielen', close],
        ]
      : choice(),
  )
}
