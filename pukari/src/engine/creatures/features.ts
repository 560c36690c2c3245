/** What evolution adds to a species' looks. */
import type { LookFeatures } from '../../data/species.ts'

/** A species' features, to which evolution adds. */
export type Features = { -readonly [Name in keyof LookFeatures]?: LookFeatures[Name] | undefined }

const BODILESS = new Set(['wisp', 'fish', 'serpent', 'insect'])

/** Each evolution shows: spikes and a pattern first, then horns, a sharp look and an aura. */
export function withStageFeatures(given: Features, stage: number, plan: string): Features {
  const features: Features = { ...given }
  const hasBody = !BODILESS.has(plan)
  if (stage >= 2) {
    const { spikes, shell, crystal } = features
    if (hasBody && !spikes && !shell && !crystal) features.spikes = 3
    features.pattern ??= stage >= 3 ? 'stripes' : 'spots'
  }
  if (stage >= 3) {
    if (hasBody && plan !== 'bird') features.horns ??= 2
    if (features.spikes) features.spikes = 5
    if (!features.eyes || features.eyes === 'big') features.eyes = 'sharp'
    features.aura = true
  }
  return features
}
