/** The place behind the last region: a small island in the sky with the hall of the star league. */
import { createNoise, smoothstep } from '../../core/noise.ts'
import { createRng } from '../../core/rng.ts'
import type { BiomeConfig } from './biomes.ts'
import { putUpSign } from './furnish.ts'
import { CELL, CELLS, HALF, heightAt, VERTICES } from './grid.ts'
import { blankLayout, type Layout } from './record.ts'
import { addPath, addStreet } from './roads.ts'
import { addBuilding } from './town.ts'

const SUMMIT: BiomeConfig = {
  hill: 3,
  ground: 'summit',
  water: 'clouds',
  trees: {},
  density: 0,
  rocks: 0.6,
  flowers: 0.3,
}

export function buildSummitLayout(): Layout {
  const layout = blankLayout(16, 'summit', SUMMIT)
  layout.water.push({ kind: 'clouds', radius: 70 })
  layout.plaza = { x: 0, z: 10, r: 14 }
  layout.landmark = { x: 0, z: -18, kind: 'machine', name: 'Vargas Lichtmaschine' }
  layout.areas.push({ kind: 'landmark', x: 0, z: -18, r: 9 })
  addPath(layout, 'cobble', 5, [
    [0, 66],
    [6, 44],
    [0, 24],
  ])
  addStreet(layout, 'cobble', 6, [
    [0, -4],
    [0, -40],
  ])
  addBuilding(layout, 'league', 0, -52, 0, { label: 'Halle der Sternenliga', enter: 'league' })
  layout.gates.push({ id: 'south', x: 0, z: 62, yaw: 0, to: 15, label: 'Richtung Himmelskrone' })
  layout.spawn.south = { x: 0, z: 56, ry: Math.PI }
  layout.spawn.start = layout.spawn.south
  layout.spawn.heal = { x: 6, z: 18, ry: Math.PI }
  putUpSign(layout, { x: 6, z: 40, text: 'Sternengipfel' })
  layout.healStation = { x: 10, z: 16 }
  layout.props.push({ kind: 'healStation', ...layout.healStation, r: 2 })
  shapeIsland(layout)
  scatterCrystals(layout)
  return layout
}

function shapeIsland(layout: Layout): void {
  const noise = createNoise('summit')
  for (let j = 0; j <= CELLS; j++) {
    for (let i = 0; i <= CELLS; i++) {
      const x = -HALF + CELL * i
      const z = -HALF + CELL * j
      const out = Math.sqrt(x * x + (0.85 * z) ** 2)
      layout.heights[j * VERTICES + i] =
        (noise.fbm(0.03 * x, 0.03 * z, 3) - 0.5) * 2 - smoothstep(58, 74, out) * 40
    }
  }
  layout.waterDist.fill(50)
}

function scatterCrystals(layout: Layout): void {
  const rng = createRng('summit-rocks')
  for (let i = 0; i < 40; i++) {
    const angle = 2 * Math.PI * rng.next()
    const distance = 30 + 30 * rng.next()
    const x = distance * Math.cos(angle)
    const z = distance * Math.sin(angle)
    const onTheWayToTheHall = Math.abs(x) < 8 || (Math.abs(x) < 16 && z < -30)
    if (onTheWayToTheHall) continue
    const s = 0.8 + 1.8 * rng.next()
    layout.rocks.push({ x, z, s, ry: 6 * rng.next(), y: heightAt(layout, x, z), kind: 'crystal' })
  }
}
