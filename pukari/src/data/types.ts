/** The ten element types and how their attacks work on each other. */
import type { TypeId } from '../core/type-id.ts'
import { type Catalogue, catalogue } from './catalogue.ts'

export type { TypeId }

export interface ElementType {
  name: string
  icon: string
  /** CSS colour */
  color: string
}

export const TYPES: Catalogue<TypeId, ElementType> = catalogue({
  normal: { name: 'Normal', icon: '⭐', color: '#c7b98f' },
  feuer: { name: 'Feuer', icon: '🔥', color: '#f07a3e' },
  wasser: { name: 'Wasser', icon: '💧', color: '#4d9ef0' },
  pflanze: { name: 'Pflanze', icon: '🌱', color: '#4fb86a' },
  elektro: { name: 'Elektro', icon: '⚡', color: '#f2c935' },
  gestein: { name: 'Gestein', icon: '🪨', color: '#a39c86' },
  flug: { name: 'Flug', icon: '🪽', color: '#8fb7e8' },
  geist: { name: 'Geist', icon: '👻', color: '#8c72c9' },
  eis: { name: 'Eis', icon: '❄️', color: '#7fd6e8' },
  erde: { name: 'Erde', icon: '⛰️', color: '#b9874c' },
})

/**
 * In the order of the entries above. `BASES` in the trainers' teams and the chart's test go
 * through the types by this list.
 */
export const TYPE_IDS = Object.keys(TYPES) as readonly TypeId[]

/**
 * Leaves out 1, which a pair gets by being absent from the chart.
 */
type Multiplier = 0 | 0.5 | 2

/** Attacking type, then defending type; pairs that are missing count 1. */
export const CHART: Catalogue<TypeId, Readonly<Partial<Record<TypeId, Multiplier>>>> = catalogue({
  normal: { gestein: 0.5, geist: 0 },
  feuer: { feuer: 0.5, wasser: 0.5, pflanze: 2, gestein: 0.5, eis: 2 },
  wasser: { feuer: 2, wasser: 0.5, pflanze: 0.5, gestein: 2, erde: 2 },
  pflanze: { feuer: 0.5, wasser: 2, pflanze: 0.5, gestein: 2, flug: 0.5, erde: 2 },
  elektro: { wasser: 2, pflanze: 0.5, elektro: 0.5, flug: 2, erde: 0 },
  gestein: { feuer: 2, flug: 2, eis: 2, erde: 0.5 },
  flug: { pflanze: 2, elektro: 0.5, gestein: 0.5 },
  geist: { normal: 0, geist: 2 },
  eis: { feuer: 0.5, wasser: 0.5, pflanze: 2, flug: 2, eis: 0.5, erde: 2 },
  erde: { feuer: 2, pflanze: 0.5, elektro: 2, gestein: 2, flug: 0 },
})

/** What an attack's damage is multiplied by: 0, 0.25, 0.5, 1, 2 or 4. */
export function effectiveness(
  attackType: string,
  defender: { readonly type: TypeId; readonly type2?: TypeId | undefined },
): number {
  // Takes any string, so an attack type that isn't in the chart is neutral instead of an error.
  const row = CHART[attackType]
  if (!row) return 1
  // `??` and not `||`, because a 0 in the chart must stay 0. Elektro against wasser and flug gives
  // 2 × 2 = 4; erde against feuer and flug gives 2 × 0 = 0, so one immunity outweighs any
  // weakness. Without a second type the other factor is 1.
  return (row[defender.type] ?? 1) * (defender.type2 ? (row[defender.type2] ?? 1) : 1)
}

/** "Pflanzen-Pukaris" */
export function pukarisOf(type: TypeId): string {
  // Only Pflanze changes its form in the compound; the other names are joined as they are.
  return `${type === 'pflanze' ? 'Pflanzen' : TYPES[type].name}-Pukaris`
}

/** "🔥 Feuer"; an id that names no type comes back unchanged. */
export function typeLabel(id: string): string {
  // Undefined for an unknown id, also for inherited names such as `toString`, which the tests hold
  // to.
  const type = TYPES[id]
  return type ? `${type.icon} ${type.name}` : id
}
