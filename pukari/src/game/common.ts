/** Small things that every topic of the game needs. */
import { SUMMIT } from '../data/regions.ts'
import { SPECIES } from '../data/species.ts'
import type { Monster } from '../logic/monster.ts'
import type { Save } from '../logic/save.ts'

/** Where each of the four ancient guardians rests. */
export const LEGEND_REGION = { tiefenlied: 1, sturmkron: 11, mondhueter: 13, auraflamme: 14 } as const

export const wait = (ms: number): Promise<void> => new Promise(done => setTimeout(done, ms))

/** Calls `step` with the part that has passed, in each frame and at last with 1. */
export function animate(ms: number, step: (part: number) => void): Promise<void> {
  const began = performance.now()
  return new Promise(done => {
    const frame = () => {
      const part = Math.min(1, (performance.now() - began) / ms)
      step(part)
      if (part < 1) requestAnimationFrame(frame)
      else done()
    }
    frame()
  })
}

/** Its nickname, or else the name of its species. */
export const nameOf = (m: Monster): string => m.nick || SPECIES[m.id].name

export const canFight = (save: Save): boolean => save.team.some(({ hp }) => hp > 0)

/** Of a place such as "region:3"; 0 where there is no such region. */
export function regionOf(map: string): number {
  const region = Number(map.split(':')[1])
  return Number.isInteger(region) && region >= 0 && region <= SUMMIT ? region : 0
}

export const reasonOf = (error: unknown): string => (error instanceof Error ? error.message : String(error))
