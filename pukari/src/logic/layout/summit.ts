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
  const L = blankLayout(16, 'summit', SUMMIT)
  L.water.push({ kind: 'clouds', radius: 70 })
  L.plaza = { x: 0, z: 10, r: 14 }
  L.landmark = { x: 0, z: -18, kind: 'machine', name: 'Vargas Lichtmaschine' }
  L.areas.push({ kind: 'landmark', x: 0, z: -18, r: 9 })
  addPath(L, 'cobble', 5, [
    [0, 66],
    [6, 44],
    [0, 24],
  ])
  addStreet(L, 'cobble', 6, [
    [0, -4],
    [0, -40],
  ])
  addBuilding(L, 'league', 0, -52, 0, { label: 'Halle der Sternenliga', enter: 'league' })
  L.gates.push({ id: 'south', x: 0, z: 62, yaw: 0, to: 15, label: 'Richtung Himmelskrone' })
  L.spawn.south = { x: 0, z: 56, ry: Math.PI }
  L.spawn.start = L.spawn.south
  L.spawn.heal = { x: 6, z: 18, ry: Math.PI }
  putUpSign(L, { x: 6, z: 40, text: 'Sternengipfel' })
  L.healStation = { x: 10, z: 16 }
  L.props.push({ kind: 'healStation', ...L.healStation, r: 2 })
  shapeIsland(L)
  scatterCrystals(L)
  return L
}

function shapeIsland(L: Layout): void {
  const noise = createNoise('summit')
  for (let j = 0; j <= CELLS; j++) {
    for (let i = 0; i <= CELLS; i++) {
      const x = -HALF + CELL * i
      const z = -HALF + CELL * j
      const out = Math.sqrt(x * x + (0.85 * z) ** 2)
      L.heights[j * VERTICES + i] =
        (noise.fbm(0.03 * x, 0.03 * z, 3) - 0.5) * 2 - smoothstep(58, 74, out) * 40
    }
  }
  L.waterDist.fill(50)
}

function scatterCrystals(L: Layout): void {
  const rng = createRng('summit-rocks')
  for (let i = 0; i < 40; i++) {
    const angle = 2 * Math.PI * rng.next()
    const distance = 30 + 30 * rng.next()
    const x = distance * Math.cos(angle)
    const z = distance * Math.sin(angle)
    const onTheWayToTheHall = Math.abs(x) < 8 || (Math.abs(x) < 16 && z < -30)
    if (onTheWayToTheHall) continue
    const s = 0.8 + 1.8 * rng.next()
    L.rocks.push({ x, z, s, ry: 6 * rng.next(), y: heightAt(L, x, z), kind: 'crystal' })
  }
}
