/** How far the player's quests are. */
import type { Save } from '../save.ts'
import { caughtCount, countOfTypes } from './dex.ts'
import { ALL_QUESTS, type Quest, type QuestStep } from './quests.ts'
import { grantReward } from './reward.ts'

export interface QuestStatus {
  /** Ready: the giver waits for the player's report. */
  status: 'new' | 'active' | 'ready' | 'done'
  /** Place of the current step. */
  step: number
}

/** Passes the steps that are met, and for good: what is caught may be given away again. */
export function questState(s: Save, quest: Quest): QuestStatus {
  const entry = s.quests[quest.id]
  if (!entry) return { status: 'new', step: 0 }
  if (entry.done) return { status: 'done', step: quest.steps.length }
  // an older edition may have had more steps
  const last = quest.steps.length - 1
  let step = Math.min(entry.step || 0, last)
  while (step < last && isMet(s, quest.steps[step]!)) step++
  entry.step = step
  return { status: step === last ? 'ready' : 'active', step }
}

function isMet(s: Save, step: QuestStep): boolean {
  if (step.kind === 'flag') return Boolean(s.flags[step.flag])
  return step.kind !== 'talk' && reached(s, step) >= step.count
}

type CountingStep = Extract<QuestStep, { count: number }>

function reached(s: Save, step: CountingStep): number {
  switch (step.kind) {
    case 'catchType':
      return countOfTypes(s, [step.type], { caught: true })
    case 'seenType':
      return countOfTypes(s, step.types, { caught: false })
    case 'dexCount':
      return caughtCount(s)
    case 'catchIn':
      return s.stats[`caughtIn:${step.region}`] ?? 0
  }
}

/** "2/3"; empty where nothing is counted. */
export function stepProgress(s: Save, step: QuestStep): string {
  return 'count' in step ? `${Math.min(step.count, reached(s, step))}/${step.count}` : ''
}

export function acceptQuest(s: Save, quest: Quest): QuestStatus {
  s.quests[quest.id] ??= { step: 0 }
  return questState(s, quest)
}

export function turnInQuest(s: Save, quest: Quest): { ok: false } | { ok: true; rewards: string[] } {
  if (questState(s, quest).status !== 'ready') return { ok: false }
  s.quests[quest.id] = { step: quest.steps.length, done: true }
  return { ok: true, rewards: grantReward(s, quest.reward) }
}

/** Accepted and not yet handed in. */
export function activeQuests(s: Save): { quest: Quest; state: QuestStatus }[] {
  return ALL_QUESTS.filter(({ id }) => s.quests[id] && !s.quests[id].done).map(quest => {
    return { quest, state: questState(s, quest) }
  })
}
