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
export function questState(save: Save, quest: Quest): QuestStatus {
  const entry = save.quests[quest.id]
  if (!entry) return { status: 'new', step: 0 }
  if (entry.done) return { status: 'done', step: quest.steps.length }
  // an older edition may have had more steps
  const last = quest.steps.length - 1
  let step = Math.min(entry.step || 0, last)
  while (step < last && isMet(save, quest.steps[step]!)) step++
  entry.step = step
  return { status: step === last ? 'ready' : 'active', step }
}

function isMet(save: Save, step: QuestStep): boolean {
  if (step.kind === 'flag') return Boolean(save.flags[step.flag])
  return step.kind !== 'talk' && reached(save, step) >= step.count
}

type CountingStep = Extract<QuestStep, { count: number }>

function reached(save: Save, step: CountingStep): number {
  switch (step.kind) {
    case 'catchType':
      return countOfTypes(save, [step.type], { caught: true })
    case 'seenType':
      return countOfTypes(save, step.types, { caught: false })
    case 'dexCount':
      return caughtCount(save)
    case 'stat':
      return save.stats[step.stat] ?? 0
  }
}

/** "2/3"; empty where nothing is counted. */
export function stepProgress(save: Save, step: QuestStep): string {
  return 'count' in step ? `${Math.min(step.count, reached(save, step))}/${step.count}` : ''
}

export function acceptQuest(save: Save, quest: Quest): QuestStatus {
  save.quests[quest.id] ??= { step: 0 }
  return questState(save, quest)
}

export function turnInQuest(save: Save, quest: Quest): { ok: false } | { ok: true; rewards: string[] } {
  if (questState(save, quest).status !== 'ready') return { ok: false }
  save.quests[quest.id] = { step: quest.steps.length, done: true }
  return { ok: true, rewards: grantReward(save, quest.reward) }
}

/** Accepted and not yet handed in. */
export function activeQuests(save: Save): { quest: Quest; state: QuestStatus }[] {
  return ALL_QUESTS.filter(({ id }) => save.quests[id] && !save.quests[id].done).map(quest => {
    return { quest, state: questState(save, quest) }
  })
}
