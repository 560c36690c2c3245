/** Thin clouds high in the sky. */
import { layered, makeNoise, smooth } from './noise.ts'

const noise = makeNoise('cirrus')
const strands = layered(noise, 4)

/** The noise repeats after so many times the height of the veils; nobody sees that far. */
const SPAN = 8

/** How thick the long veils of ice are, high above all heaps, 0 to 1. Angles in radians. */
export function cirrus(azimuth: number, elevation: number): number {
  const part = smooth(0.27, 0.5, elevation) * (1 - smooth(0.85, 1.2, elevation))
  if (part === 0) return 0
  // they lie in a level sheet, which one sees from below
  const away = Math.cos(elevation) / (Math.sin(elevation) + 0.1)
  const x = Math.cos(azimuth) * away
  const z = Math.sin(azimuth) * away
  const along = (0.8 * x + 0.6 * z) / SPAN + 0.5
  const across = (0.8 * z - 0.6 * x) / SPAN + 0.5
  const bank = smooth(0.12, 0.5, noise(along, across, 8, 20))
  if (bank === 0) return 0
  const sway = 0.02 * noise(along, across, 6) + 0.002 * noise(along, across, 40, 60)
  return 0.6 * part * bank * smooth(-0.5, 0.55, strands(along, across + sway, 9, 90))
}
