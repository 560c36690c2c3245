/** Encounters beside the story: the fox from another world, the ancient guardians, caves and solved puzzles. */
import { ITEMS } from '../data/items.ts'
import { LAST_REGION } from '../data/regions.ts'
import { SPECIES, type SpeciesId } from '../data/species.ts'
import type { DialogueLine } from '../data/story.ts'
import { rollEncounter } from '../logic/encounters.ts'
import { add } from '../logic/items.ts'
import { makeMonster } from '../logic/monster.ts'
import { grantReward } from '../logic/progress.ts'
import type { PuzzleResult, PuzzleView } from '../world/types.ts'
import type { Game } from './base.ts'
import type { BattleResult } from './battle-scene.ts'
import { animate, canFight, LEGEND_REGION } from './common.ts'
import { cutscene } from './cutscene.ts'
import { randomEncounter } from './encounters.ts'
import { ahead, dismiss, speak, stance } from './figures.ts'
import type { Usable } from './world/interactable.ts'
import type { Npc } from './world/npc.ts'

const caught = ({ save }: Game, id: SpeciesId): boolean => save.legends[id] === 'caught' || save.dex[id] === 2

const noteLegend =
  ({ save }: Game, id: SpeciesId) =>
  ({ outcome }: BattleResult) => {
    if (outcome === 'caught') save.legends[id] = 'caught'
  }

/** Whether the player looks like the fox himself. */
const isFox = ({ save }: Game): boolean => save.player.look['fenro'] === true

export async function fenroClone(game: Game, npc: Npc): Promise<void> {
  const { save, ui, audio, rng } = game
  if (!save.flags['fenroMet']) {
    save.flags['fenroMet'] = true
    npc.ch.play('look', 1.4)
    await speak(game, fenroIntroduction(isFox(game)))
  }
  if (save.team.length === 0) {
    await ui.say([
      'Fenro schaut auf deinen leeren Gürtel und dreht sich weg. Ohne eigenes Pukari beachtet er dich nicht.',
    ])
    return
  }
  if (!canFight(save)) {
    await ui.say(['Fenro sieht deine erschöpften Pukaris an und lässt sein Schwert stecken.'])
    return
  }
  if (save.badges < 1) {
    npc.ch.play('interact', 0.8)
    await ui.say([
      'Fenro zieht sein Schwert ein Stück heraus – und schiebt es wieder zurück. Er kämpft nur gegen jemanden, der das Moos-Siegel von Fels-Fiete trägt.',
    ])
    return
  }
  const question = [
    'Fenro zieht sein Schwert. Die Klinge beginnt hell zu leuchten …',
    'Willst du gegen Fenro kämpfen?',
  ]
  if ((await ui.ask(question, ['Kämpfen', 'Später'], { cancelIndex: 1 })) !== 0) return
  audio.sfx('encounter')
  const { outcome } = await game.battle({
    kind: 'wild',
    foeTeam: [makeMonster('fenro', 16, rng)],
    canRun: true,
    canCatch: true,
    ai: 2,
    music: 'champion',
    book: noteLegend(game, 'fenro'),
  })
  if (outcome === 'caught') {
    game.saveNow(true)
    dismiss(game, npc)
    await ui.say([
      isFox(game)
        ? 'Fenro steckt sein Schwert weg und stellt sich neben dich. Du und dein Lichtbild, Seite an Seite.'
        : 'Fenro steckt sein Schwert weg und nickt dir zu. Er reist jetzt mit dir.',
    ])
  } else if (outcome === 'win') {
    await ui.say([
      'Fenro springt zurück, klopft sich den Staub vom Schal und steht wieder da, als wäre nichts gewesen.',
    ])
  }
}

function fenroIntroduction(fox: boolean): DialogueLine[] {
  const who = 'Assistent Jo'
  return [
    {
      who: 'Erzähler',
      text: fox
        ? 'Vor der Kuppel steht jemand, der genauso aussieht wie du. Du hebst die Hand. Er hebt die Hand. Du kratzt dich am Ohr. Er auch.'
        : 'Vor der Kuppel steht ein Fuchs mit grünem Schal und einem Schwert. Er mustert dich von Kopf bis Fuß und wieder zurück.',
    },
    {
      who,
      mood: 'worried',
      text: 'Ähm, ja. Das ist Fenro. Ein kleiner Unfall mit der Lichtkammer des Professors. Es gab einen Riss aus Licht, es machte „plopp“, und da stand er.',
    },
    {
      who,
      text: `Er ist ein Abbild ${fox ? 'von dir' : 'eines Abenteurers aus einer anderen Welt'}, aber ein richtiges Pukari. Legendär, sagen die Leute. Gefangen hat ihn noch niemand.`,
    },
  ]
}

export async function parentsTalk(game: Game, npc: Npc): Promise<void> {
  const { save } = game
  await speak(
    game,
    parentsWords(Boolean(save.flags['starterChosen']), caught(game, 'fenro')).map(text => ({
      who: npc.name ?? '',
      mood: 'happy' as const,
      text,
    })),
    npc,
  )
}

function parentsWords(started: boolean, fenro: boolean): string[] {
  if (!started) {
    return [
      'Guten Morgen, Schatz! Der Professor wartet schon an der Kuppel. Heute bekommst du dein erstes Pukari!',
    ]
  }
  if (fenro) {
    return [
      'Pass gut auf Fenro auf, ja? Er hat in dieser Welt ja niemanden außer dir.',
      'Wir sind mächtig stolz auf dich. Komm uns besuchen, wann immer du magst!',
    ]
  }
  return [
    'Seit dem Experiment schaut abends ein Fuchs mit einem Schwert zum Fenster herein. Die Leute nennen ihn Fenro.',
    'Iss ordentlich, und ruf an, wenn du ein Siegel gewonnen hast!',
  ]
}

/** Milliseconds in which a shrine begins to shine. */
const KINDLING = 1500

export async function legend(game: Game, { light }: Usable<'legend'>): Promise<void> {
  const { save, ui, audio, world, rng } = game
  const region = world.current?.region ?? 0
  const id = (Object.keys(LEGEND_REGION) as (keyof typeof LEGEND_REGION)[]).find(
    guardian => LEGEND_REGION[guardian] === region,
  )
  if (!id) return
  const { name, bio } = SPECIES[id]
  if (!save.champions[region]) {
    await ui.say([
      'Eine uralte Inschrift: „Nur wer den Champion dieser Region besiegt hat, darf den Wächter wecken.“',
    ])
    return
  }
  if (caught(game, id)) {
    await ui.say([`Der Schrein ist still. ${name} reist nun mit dir.`])
    return
  }
  if (!canFight(save)) {
    await ui.say(['Der Schrein bleibt dunkel. Deine Pukaris sind zu erschöpft für den Wächter.'])
    return
  }
  const player = stance(game)
  // over the player's shoulder: the crystals, which are tall, stay behind whoever is seen
  const yaw = player.ry + Math.PI + 0.25
  const end = cutscene(game, ahead(player, 2), { dist: 8, pitch: 0.1, spin: 0, yaw, still: true })
  light.visible = true
  void animate(KINDLING, part => light.scale.setScalar(part))
  let answer: number
  try {
    answer = await ui.ask(
      [`Der Schrein beginnt zu leuchten … ${bio}`, 'Willst du den Wächter rufen?'],
      ['Rufen', 'Lieber nicht'],
      { cancelIndex: 1 },
    )
  } finally {
    light.visible = false
    end()
  }
  if (answer !== 0) return
  world.cam.shake = 0.6
  audio.sfx('thunder')
  const { outcome } = await game.battle({
    kind: 'wild',
    foeTeam: [makeMonster(id, 50 + (region % 10), rng)],
    canRun: true,
    canCatch: true,
    ai: 2,
    music: 'champion',
    book: noteLegend(game, id),
  })
  if (outcome === 'caught') {
    game.saveNow(true)
  } else if (outcome === 'win') {
    await ui.say([`${name} zieht sich in den Schrein zurück. Vielleicht kannst du es später erneut rufen.`])
  }
}

const SHARDS = ['kristallsplitter', 'eiskristall', 'sternsplitter'] as const

export async function caveCrystal(game: Game, { cave, idx, mesh, light }: Usable<'crystal'>): Promise<void> {
  const { save, ui, audio } = game
  const key = `crystal:${cave}:${idx}`
  if (save.found[key]) {
    await ui.say(['Der Kristall glimmt nur noch schwach.'])
    return
  }
  const shard = SHARDS[idx % SHARDS.length]!
  save.found[key] = true
  add(save.bag, shard)
  mesh.material.emissiveIntensity = 0.1
  light.intensity = 0.2
  audio.sfx('item')
  await ui.say([
    `Du löst einen Splitter vom Kristall: ${ITEMS[shard].name}! Ein Höhlen-Pukari schreckt hoch!`,
  ])
  await randomEncounter(game, 'cave')
}

export async function rareEncounter(game: Game): Promise<void> {
  const { save, ui, world, rng } = game
  const region = Math.min(LAST_REGION, world.current?.region ?? 0)
  const key = `rare:${region}:${new Date().toDateString()}`
  if (save.found[key]) {
    await ui.say(['Im Spalt ist es ruhig. Vielleicht morgen wieder.'])
    return
  }
  if (!canFight(save)) {
    await ui.say(['Im Spalt funkelt es. Mit so müden Pukaris greifst du lieber nicht hinein.'])
    return
  }
  save.found[key] = true
  const foe = rollEncounter(region, rng, { habitat: 'cave', levelBoost: 5 })
  await ui.say([`Aus dem funkelnden Spalt springt ein besonders kräftiges ${SPECIES[foe.id].name}!`])
  await game.battle({ kind: 'wild', foeTeam: [foe], canRun: true, canCatch: true, ai: 1 })
}

export function onPuzzleResult(game: Game, { key }: PuzzleView, result: PuzzleResult | undefined): void {
  if (!result) return
  const { save, ui, audio, world } = game
  if (result.sound) audio.sfx(result.sound)
  if (result.text && !result.solved) ui.toast(result.text)
  if (!result.solved || save.puzzles[key]) return
  save.puzzles[key] = true
  const [kind, place] = key.split(':')
  const coins = 100 + 20 * Number(place)
  if (kind !== 'gym') grantReward(save, { coins })
  game.saveNow(true)
  world.player?.play('cheer', 1.2)
  world.refreshBeacons()
  if (kind !== 'gym') {
    ui.toast(`Rätsel gelöst! Das Siegel der Arena erlischt. ★${coins}`, '✦')
    return
  }
  const barrier = world.current?.type === 'interior' ? world.current.interior.barrier : undefined
  if (barrier) barrier.visible = false
  ui.toast('Das Gitter zur Arenaleitung öffnet sich!', '✦')
}
