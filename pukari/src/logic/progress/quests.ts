/** All quests: the regions' own, the professors' research and the agent's traces. */
import { listed } from '../../core/german.ts'
import { JUNA } from '../../data/adventure.ts'
import { REGIONS, type Region, type RegionQuest, type Reward } from '../../data/regions.ts'
import type { TypeId } from '../../data/types.ts'
import { TYPES } from '../../data/types.ts'

export interface Quest {
  /** Saves keep the quest's state under this id: it never changes. */
  id: string
  region: number
  /** Name of the person who gives it and takes it back. */
  giver: string
  title: string
  /** Said when it is offered. */
  desc: string
  /** The professors' research has none. */
  kind?: RegionQuest['kind']
  /** What the agent reads out when it is done. */
  note?: string
  reward: Reward
  /** In their order; the last one is the talk with the giver. */
  steps: readonly QuestStep[]
}

export type QuestStep = { text: string } & (
  | { kind: 'flag'; flag: string }
  | { kind: 'talk' }
  /** Species caught, of one type or of any. */
  | { kind: 'catchType'; type: TypeId; count: number }
  | { kind: 'dexCount'; count: number }
  /** Species seen. */
  | { kind: 'seenType'; types: readonly TypeId[]; count: number }
  /** Whatever the save counts in its `stats`, from the first day on. */
  | { kind: 'stat'; stat: string; count: number }
)

function errand(region: Region, quest: RegionQuest): Quest {
  return { ...quest, region: region.id, steps: errandSteps(quest) }
}

function errandSteps(quest: RegionQuest): QuestStep[] {
  const { id, giver, desc: text } = quest
  const report: QuestStep = { kind: 'talk', text: `Sprich mit ${giver}.` }
  switch (quest.kind) {
    case 'find':
      return [
        { kind: 'flag', text, flag: `lost:${id}` },
        { kind: 'talk', text: `Bringe den Fund zu ${giver}.` },
      ]
    case 'catchType':
      return [{ kind: 'catchType', text, type: quest.type, count: quest.count }, report]
    case 'dexCount':
      return [{ kind: 'dexCount', text, count: quest.count }, report]
  }
}

function research({ id: region, name, at, types, professor: { title } }: Region): Quest {
  const species = 3 + Math.floor(region / 4)
  return {
    id: `prof_${region}`,
    region,
    giver: title,
    title: `Forschungsauftrag ${name}`,
    desc: `${title} bittet dich um Hilfe bei der Erforschung der Region.`,
    reward: { coins: 200 + 60 * region, items: researchItems(region) },
    steps: [
      {
        kind: 'seenType',
        text: `Sieh dir ${species} verschiedene Arten der Typen ${listed(types.map(type => TYPES[type].name))} an.`,
        types,
        count: species,
      },
      { kind: 'stat', text: `Fange ein Pukari ${at}.`, stat: `caughtIn:${region}`, count: 1 },
      { kind: 'talk', text: `Berichte ${title} im Labor.` },
    ],
  }
}

function researchItems(region: number): NonNullable<Reward['items']> {
  if (region < 5) return { superball: 3 }
  return region < 10 ? { supertrank: 3, superball: 3 } : { vitaltrank: 2, sternball: 2 }
}

function clue({ id: region, at }: Region): Quest {
  const id = `clue_${region}`
  return {
    id,
    region,
    giver: JUNA.name,
    title: `Gildenspur ${at}`,
    desc: `Die Schattengilde hat ${at} eine Notiz verloren. Sie glitzert irgendwo abseits der Wege.`,
    kind: 'find',
    note: JUNA.notes[region]!,
    reward: {
      coins: 120 + 40 * region,
      items: region < 6 ? { superball: 2 } : { sternball: 1, supertrank: 1 },
    },
    steps: [
      { kind: 'flag', text: `Finde die Gildennotiz ${at} (✦ auf der Karte).`, flag: `lost:${id}` },
      { kind: 'talk', text: `Bringe die Notiz zu ${JUNA.name} auf dem Stadtplatz.` },
    ],
  }
}

const BY_REGION: readonly (readonly Quest[])[] = REGIONS.map(region => [
  ...region.quests.map(quest => errand(region, quest)),
  research(region),
  clue(region),
])

/** Region by region. */
export const ALL_QUESTS: readonly Quest[] = BY_REGION.flat()

export function regionQuests(region: number): readonly Quest[] {
  return BY_REGION[region] ?? []
}

export function questById(id: string): Quest | undefined {
  return ALL_QUESTS.find(quest => quest.id === id)
}
