/** What lies and grows on the cliffs that close a region: boulders, scree and bushes. */
import { createRng } from '../../core/rng.ts'
import { SUMMIT } from '../../data/regions.ts'
import type { InstanceField } from '../../engine/vegetation.ts'
import { HALF, heightAt, type Layout, onRoad, type Rock, slopeAt } from '../../logic/layout.ts'
import { insideBuilding, isOpen, isSteep, waterNear } from './open-ground.ts'
import { layRock, shadeOf } from './rocks.ts'

/** Metres between neighbours along a side. */
const SPACING = 5
/** Metres from the region's edge to where its cliffs begin. */
const FOOT = 24
/** Larger stones would be in the way where one can walk. */
const SCREE = 0.42

/** The kinds of rock that it needs. */
export const cliffRocks = (L: Layout): Rock['kind'][] =>
  L.region === SUMMIT ? ['crystal'] : ['flat', 'round']

export function dressCliffs(field: InstanceField, L: Layout): void {
  if (L.cfg.water === 'clouds') {
    dressRim(field, L)
    if (L.region === SUMMIT) strewShards(field, L)
    return
  }
  const { next } = createRng(`cliffs:${L.region}`)
  const isGreen = L.cfg.ground !== 'ash' && L.bushes.length > 0
  for (let along = 3 - HALF; along < HALF - 3; along += SPACING) {
    for (const side of SIDES) {
      for (let i = 0; i < 3; i++) {
        const across = HALF - 2 - (FOOT - 2) * next() ** 0.5
        const [x, z] = side(along + SPACING * next(), across)
        const size = next()
        const ry = 6 * next()
        const colour = shadeOf(0.2 * (next() - 0.5))
        if (onRoad(L, x, z, 3) || waterNear(L, x, z) || insideBuilding(L, x, z)) continue
        const steep = isSteep(L, x, z)
        const slope = slopeAt(L, x, z)
        if (i < 2 && slope > 0.35 && slope < 1.3) {
          const s = steep ? 0.6 + 2 * size ** 2 : SCREE * (0.5 + 0.5 * size)
          layRock(field, L, { kind: size > 0.5 ? 'round' : 'flat', x, z, s, ry }, colour)
        } else if (i === 2 && isGreen && slope > 0.2 && slope < 1.9) {
          field.add('bush', x, heightAt(L, x, z) - 0.15, z, 0.8 + 0.8 * size, ry, colour)
        }
      }
    }
  }
}

/** An island in the sky ends in boulders, the summit in crystals. */
function dressRim(field: InstanceField, L: Layout): void {
  const { next } = createRng(`rim:${L.region}`)
  for (let angle = 0; angle < 2 * Math.PI; angle += 0.05 + 0.09 * next()) {
    const [cos, sin] = [Math.cos(angle), Math.sin(angle)]
    const [s, ry, deep] = [0.7 + 1.9 * next() ** 2, 6 * next(), 2.5 * next()]
    let out = 50
    while (out < HALF - 6 && !isSteep(L, out * cos, out * sin)) out++
    const [kind] = cliffRocks(L)
    // crystals grow from the wall below the rim too, but boulders lie where it begins
    const at = kind === 'crystal' ? out + deep : out - 1
    const [x, z] = [at * cos, at * sin]
    if (out >= HALF - 6 || onRoad(L, x, z, 3)) continue
    const colour = shadeOf(0.2 * (next() - 0.5))
    if (kind === 'crystal') field.add('rock_crystal', x, heightAt(L, x, z) - 0.3, z, s, ry, colour)
    else layRock(field, L, { kind: s > 1.2 ? 'round' : 'flat', x, z, s, ry }, colour)
  }
}

/** Small crystals that sprout in groups, no higher than one's knees. */
function strewShards(field: InstanceField, L: Layout): void {
  const { next } = createRng('shards')
  for (let group = 0; group < 46; group++) {
    const angle = 2 * Math.PI * next()
    const out = 16 + 42 * next()
    for (let i = 0; i < 4; i++) {
      const [x, z] = [
        out * Math.cos(angle) + 2.4 * (next() - 0.5),
        out * Math.sin(angle) + 2.4 * (next() - 0.5),
      ]
      const [s, ry] = [0.1 + 0.17 * next(), 6 * next()]
      if (isOpen(L, x, z)) field.add('rock_crystal', x, heightAt(L, x, z) - 0.05, z, s, ry)
    }
  }
}

/** From places along a side and away from the middle. */
const SIDES: readonly ((along: number, across: number) => [x: number, z: number])[] = [
  (along, across) => [along, across],
  (along, across) => [along, -across],
  (along, across) => [across, along],
  (along, across) => [-across, along],
]
