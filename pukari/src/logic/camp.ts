/** Petting, playing and feeding bring creatures and their trainer closer, a little every day. */
import { own } from '../core/lookup.ts'
import { calledName } from './called.ts'
import { dayKey } from './daily.ts'
import { count, remove } from './items.ts'
import { befriend, isFainted, MAX_FRIENDSHIP, type Monster, NEW_FRIENDSHIP } from './monster.ts'
import { type Refusal, type RuleResult, refuse } from './rule.ts'
import type { Save } from './save.ts'

export { MAX_FRIENDSHIP }

/** Points for each creature and day. */
export const CAMP_DAILY = 40
/** Best friends from here on: they hold out for their trainer in battle. */
export const AFFECTION = 220

export interface CampAction {
  readonly id: 'pet' | 'play' | 'feed'
  readonly label: string
  readonly icon: string
  readonly gain: number
  /** Treat that is used up. */
  readonly item?: 'pukarikeks'
  readonly text: (name: string) => string
}

export const CAMP_ACTIONS: readonly CampAction[] = [
  {
    id: 'pet',
    label: 'Streicheln',
    icon: '🤚',
    gain: 3,
    text: name => `${name} schnurrt zufrieden.`,
  },
  {
    id: 'play',
    label: 'Ball spielen',
    icon: '⚽',
    gain: 5,
    text: name => `${name} jagt dem Ball hinterher und bringt ihn stolz zurück!`,
  },
  {
    id: 'feed',
    label: 'Pukari-Keks geben',
    icon: '🍪',
    gain: 12,
    item: 'pukarikeks',
    text: name => `${name} knuspert den Keks mit leuchtenden Augen.`,
  },
]

export function friendshipLabel(friendship = NEW_FRIENDSHIP): string {
  if (friendship >= AFFECTION) return 'Beste Freunde ❤❤❤'
  if (friendship >= 150) return 'Sehr vertraut ❤❤'
  if (friendship >= 100) return 'Vertraut ❤'
  return friendship >= 60 ? 'Freundlich' : 'Noch schüchtern'
}

/** Points that the creature can still gain today. */
export function campLeft(save: Save, m: Monster, today = dayKey()): number {
  return Math.max(0, CAMP_DAILY - (own(countsOf(save, today), m.uid) ?? 0))
}

function countsOf({ daily }: Save, today: string): Record<string, number> {
  if (daily.campDay !== today || !daily.camp) {
    daily.campDay = today
    daily.camp = {}
  }
  return daily.camp
}

/** `reached`: they have just become best friends. */
export function campAction(
  save: Save,
  m: Monster,
  actionId: string,
  today = dayKey(),
): Refusal | (RuleResult & { ok: true; gain: number; reached: boolean }) {
  const action = CAMP_ACTIONS.find(({ id }) => id === actionId)
  const name = calledName(m)
  if (!action) return refuse('Unbekannt.')
  if (isFainted(m)) return refuse(`${name} ist zu erschöpft zum Spielen.`)
  if (action.item && m.friendship >= MAX_FRIENDSHIP) {
    return refuse(`${name} braucht keinen Keks mehr. Bessere Freunde als euch gibt es nicht!`)
  }
  const left = campLeft(save, m, today)
  if (left === 0) return refuse(`${name} ist für heute rundum glücklich. Morgen wieder!`)
  if (action.item && count(save.bag, action.item) === 0) {
    return refuse('Du hast keine Pukari-Kekse. Es gibt sie im Laden.')
  }

  if (action.item) remove(save.bag, action.item)
  const points = Math.min(left, action.gain)
  const before = m.friendship
  befriend(m, points)
  const counts = countsOf(save, today)
  counts[m.uid] = (own(counts, m.uid) ?? 0) + points
  const reached = before < AFFECTION && m.friendship >= AFFECTION
  const text = action.text(name) + (reached ? ` ${name} vertraut dir jetzt blind!` : '')
  return { ok: true, text, gain: m.friendship - before, reached }
}
