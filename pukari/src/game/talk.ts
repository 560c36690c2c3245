/** Talking to people: who answers how, what residents say, and the errands that they give. */
import { JUNA } from '../data/adventure.ts'
import { LAST_REGION, type LandmarkKind, REGIONS, type RegionNpc, SUMMIT } from '../data/regions.ts'
import type { DialogueLine } from '../data/story.ts'
import { type TownAdventurer, venueName } from '../data/towns.ts'
import {
  acceptQuest,
  postgame,
  type Quest,
  questById,
  questState,
  stepProgress,
  turnInQuest,
} from '../logic/progress.ts'
import type { Save } from '../logic/save.ts'
import { openShop } from '../ui/menus.ts'
import type { Game } from './base.ts'
import { daycareTalk } from './daycare.ts'
import { speak } from './figures.ts'
import { fenroClone, parentsTalk } from './legends.ts'
import { FIRST_ERRAND, professorTalk, ulmeTalk } from './opening.ts'
import { trainerTalk } from './trainers.ts'
import type { Npc } from './world/npc.ts'

const regionHere = ({ world }: Game) => REGIONS[Math.min(LAST_REGION, world.current?.region ?? 0)]!

export async function talkToNPC(game: Game, npc: Npc): Promise<void> {
  npc.facePlayer = true
  try {
    await answer(game, npc)
  } finally {
    npc.facePlayer = false
  }
}

async function answer(game: Game, npc: Npc): Promise<unknown> {
  if (npc.id === 'ulme') return ulmeTalk(game, npc)
  if (npc.trainer) return trainerTalk(game, npc)
  if (npc.professor) return professorTalk(game, npc)
  if (npc.id === 'nurse') return game.healAt()
  if (npc.id === 'clerk') return openShop(game, npc.name ?? 'Verkäufer')
  if (npc.id === 'daycare') return daycareTalk(game)
  switch (npc.talk) {
    case 'giver':
      return game.questTalk(npc, questById(npc.quest ?? ''))
    case 'adventurer':
      return npc.adv && speak(game, [adventurerLine(game, npc, npc.adv)], npc)
    case 'resident':
      return npc.data && residentTalk(game, npc, npc.data)
    case 'fenro':
      return fenroClone(game, npc)
    case 'parents':
      return parentsTalk(game, npc)
    default:
      return speak(game, [smallTalk(game, npc)], npc)
  }
}

function smallTalk(game: Game, { talk, name = '' }: Npc): DialogueLine {
  switch (talk) {
    case 'rival':
      return {
        who: 'Rivale Rian',
        mood: 'happy',
        text: 'Wir sehen uns weiter oben auf der Straße. Ich bin der, der schon da ist!',
      }
    case 'family':
      return {
        who: name,
        text: `Komm rein, der Tee ist gerade fertig! Hast du schon gesehen, was alle sehen wollen? ${regionHere(game).landmark.name}!`,
      }
    case 'assistant':
      return {
        who: name,
        text: 'Unter uns: Da ist jemand mächtig stolz auf dich. Ach, und ein Tipp: Pukaris wachsen schneller, wenn sie im Team mitkämpfen.',
      }
    case 'brix':
      return postgame(game.save)
        ? {
            who: 'Brix',
            mood: 'happy',
            text: 'Schnurrik und ich bauen jetzt Nistkästen statt Fanggeräte. Sie haben keine Schlösser. Ich habe dreimal nachgesehen.',
          }
        : {
            who: 'Brix',
            mood: 'happy',
            text: 'Die Lichter sind frei! Und ich habe mich dafür nicht mal entschuldigt. Viel Glück in der Sternenliga!',
          }
    case 'varga':
      return {
        who: 'Varga',
        mood: 'sad',
        text: 'Ich helfe, die gestohlenen Pukaris nach Hause zu bringen. Jedes einzeln. Danke, dass du mich aufgehalten hast.',
      }
    default:
      return { who: name, text: 'Herrliches Wetter heute, findest du nicht?' }
  }
}

const talkCounts = new WeakMap<Npc, number>()

/** Another line with every talk, and others to begin with in every region. */
function adventurerLine(game: Game, npc: Npc, { name, idx, lines }: TownAdventurer): DialogueLine {
  const region = regionHere(game)
  const count = (talkCounts.get(npc) ?? region.id + idx) + 1
  talkCounts.set(npc, count)
  const words: Readonly<Record<string, string>> = {
    town: region.town,
    landmark: region.landmark.name,
    venue: venueName(region.id),
    champion: region.champion.name,
    next: REGIONS[region.id + 1]?.name ?? 'Sternengipfel',
  }
  const text = lines[count % lines.length]!.replace(/\{(\w+)\}/g, (gap, key) => words[key] ?? gap)
  return { who: name, text }
}

async function residentTalk(game: Game, npc: Npc, resident: RegionNpc): Promise<void> {
  const region = regionHere(game)
  await speak(game, [{ who: resident.name, text: residentLine(resident, game.save, region.id) }], npc)
  const errand = region.quests.find(({ giver }) => giver === resident.name)
  if (errand) await game.questTalk(npc, questById(errand.id))
}

/** The next line, which counts as heard. */
export function residentLine({ name, lines }: RegionNpc, save: Save, region: number): string {
  const set = save.champions[region] ? lines.done : save.badges > region ? lines.post : lines.pre
  const key = `talk:${region}:${name}`
  const count = Number(save.flags[key] ?? 0)
  save.flags[key] = count + 1
  return set[count % set.length]!
}

/** Instead of an errand for which one has to catch somebody. */
const NOBODY_YET =
  'Du hast ja noch gar kein Pukari! Geh erst zu Professor Ulme, er wartet vor seiner Glaskuppel. Danach habe ich eine Aufgabe für dich.'

export async function questTalk(game: Game, npc: Npc | null, quest: Quest | undefined): Promise<void> {
  if (!quest) return
  const { save } = game
  const who = quest.giver
  const state = questState(save, quest)
  switch (state.status) {
    case 'new':
      if (save.team.length === 0 && quest.kind !== 'find')
        return speak(game, [{ who, text: NOBODY_YET }], npc)
      return offerQuest(game, npc, quest)
    case 'ready':
      return endQuest(game, npc, quest)
    case 'active': {
      // the first errand is taken on before its giver has been met
      if (quest.id === FIRST_ERRAND && state.step === 0 && !save.flags['firstErrandHeard']) {
        save.flags['firstErrandHeard'] = true
        return speak(game, [{ who, text: quest.desc }], npc)
      }
      const step = quest.steps[state.step]!
      const text = `Wie läuft es? ${step.text} ${stepProgress(save, step)}`.trim()
      return speak(game, [{ who, text }], npc)
    }
    case 'done': {
      if (who !== JUNA.name) return
      const next =
        quest.region === LAST_REGION
          ? 'Weiter oben hat die Gilde keinen Zettel mehr verloren.'
          : 'Der nächste Zettel wartet bestimmt schon in der nächsten Region.'
      return speak(game, [{ who, text: `Diese Spur ist gesichert. ${next}` }], npc)
    }
  }
}

async function offerQuest(game: Game, npc: Npc | null, quest: Quest): Promise<void> {
  const { save, ui, audio, world } = game
  const { giver: who, desc, title } = quest
  if (who === JUNA.name && !save.flags['junaMet']) {
    save.flags['junaMet'] = true
    await speak(game, [{ who, text: JUNA.intro }], npc)
  }
  npc?.ch.setTalking(true)
  // the quest book speaks of the professors, who speak of themselves here
  const text = `${desc.replace(`${who} bittet`, 'Ich bitte')} Hilfst du mir?`
  const choice = await ui.ask([{ who, text }], ['Ja, mache ich', 'Später'], { cancelIndex: 1 })
  npc?.ch.setTalking(false)
  if (choice !== 0) return
  const { status } = acceptQuest(save, quest)
  audio.sfx('item')
  ui.toast(`Neue Aufgabe: ${title}`, '📜')
  world.refreshBeacons()
  // what was asked for may have been found already
  if (status === 'ready') await game.questTalk(npc, quest)
}

async function endQuest(game: Game, npc: Npc | null, quest: Quest): Promise<void> {
  const { save, audio } = game
  const result = turnInQuest(save, quest)
  if (!result.ok) return
  game.saveNow(true)
  audio.sfx('chest')
  npc?.ch.play('cheer', 1.2)
  const { giver: who, note, region } = quest
  await speak(
    game,
    [
      ...(note
        ? [
            { who, mood: 'surprised' as const, text: `Zeig her … ${note}` },
            { who, mood: 'happy' as const, text: JUNA.thanks[region % 2]! },
          ]
        : []),
      { who, mood: 'happy', text: 'Das hier ist für dich!' },
      `Erhalten: ${result.rewards.join(', ')}`,
    ],
    npc,
  )
}

const LANDMARKS: Readonly<Record<LandmarkKind, string>> = {
  mill: 'Das Mühlrad dreht sich gemächlich. An der Wand hängen alte Bilder mit Runenzeichen. Die Steine dazu stehen auf dem Siegelplatz vor der Arena.',
  lighthouse: 'Von dort oben sieht man bestimmt bis weit hinaus aufs Meer.',
  windmills: 'Die Windräder surren. Elektro-Pukaris tanzen um die Masten.',
  shrine: 'Ein stiller Ort. Steinlaternen säumen den Weg.',
  mushrooms: 'Riesige Pilze leuchten sanft im Halbdunkel.',
  windtower: 'Der Wind pfeift durch den alten Turm. Es klingt fast wie ein Lied.',
  volcano: 'Der Glutkegel brodelt. Die Luft flimmert vor Hitze.',
  observatory: 'Durch das Teleskop sieht man die sechzehn Lichter am Himmel.',
  boardwalk: 'Die Pfahlhäuser knarren im Nebel.',
  frozenlake: 'Das Eis des Spiegelsees singt leise.',
  bigtree: 'Der Weltenbaum ist so groß, dass in seiner Krone Häuser wohnen.',
  stormtowers: 'Zwischen den Kupferstäben knistert es.',
  crystalspires: 'Die Kristalle summen in einem tiefen Ton.',
  moonarch: 'Der steinerne Bogen schimmert silbern.',
  suntemple: 'Die Sonnenscheibe auf dem Tempel dreht sich langsam.',
  skybridge: 'Schwebende Inseln, verbunden durch Brücken aus Wolken.',
}

export function landmarkText({ flags }: Save, region: number, kind: string): string {
  if (region === SUMMIT) {
    return flags['summitDone']
      ? 'Die Maschine steht still. Die sechzehn Lichter leuchten jetzt als Stern über der Halle.'
      : 'Die Maschine brummt. Violette Kabel führen zu sechzehn Kristallen.'
  }
  return Object.hasOwn(LANDMARKS, kind) ? LANDMARKS[kind as LandmarkKind] : ''
}
