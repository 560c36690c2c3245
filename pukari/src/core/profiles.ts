/** The graphics profiles: the one place where quality is traded for speed. Loads without the 3D library. */
import { coarsePointer } from './pointer.ts'

export interface GraphicsProfile {
  /** Shown to the player. */
  label: string
  /** Cap on the device's pixel ratio. */
  pixelRatio: number
  /** Lowest render scale that slow frames may lead to. */
  minScale: number
  /** Shadow-map size in texels; 0 draws no shadows. */
  shadows: number
  /** Metres, as are all distances here. */
  drawDistance: number
  /** Beyond it plants take their low-detail form. */
  lodDistance: number
  /** Share of trees and bushes that are kept. */
  vegetation: number
  /** Factor on the grass tufts and flowers. */
  tufts: number
  /** Factor on the weather's particles. */
  particles: number
  /** Whether creatures and figures get outlines. */
  outlines: boolean
  /** Pixel size of the painted terrain texture. */
  terrainRes: number
  /** Frames per second that the render scale aims at. */
  targetFps: number
  post: boolean
  /** Post-processing without multisampling and with a single bloom level. */
  postLite?: boolean
  /** Spacing of the dense grass carpet; 0 lays none. */
  carpet: number
  carpetDistance?: number
}

export type ProfileName = 'low' | 'medium' | 'high'

const low: GraphicsProfile = {
  label: 'Leistung',
  pixelRatio: 1,
  minScale: 0.6,
  shadows: 0,
  drawDistance: 85,
  lodDistance: 26,
  vegetation: 0.5,
  tufts: 0.35,
  particles: 0.4,
  outlines: false,
  terrainRes: 1024,
  targetFps: 30,
  post: false,
  carpet: 0,
}

const medium: GraphicsProfile = {
  label: 'Ausgewogen',
  pixelRatio: 1.5,
  minScale: 0.7,
  shadows: 1024,
  drawDistance: 120,
  lodDistance: 40,
  vegetation: 0.8,
  tufts: 0.7,
  particles: 0.7,
  outlines: true,
  terrainRes: 1024,
  targetFps: 45,
  post: true,
  carpet: 0.95,
  carpetDistance: 24,
}

const high: GraphicsProfile = {
  label: 'Qualität',
  pixelRatio: 2,
  minScale: 0.85,
  shadows: 2048,
  drawDistance: 170,
  lodDistance: 60,
  vegetation: 1,
  tufts: 1,
  particles: 1,
  outlines: true,
  terrainRes: 2048,
  targetFps: 55,
  post: true,
  carpet: 0.7,
  carpetDistance: 34,
}

/** Phones have many pixels and little memory bandwidth, so they save on both; their carpet lies only close by. */
const touchMedium: Partial<GraphicsProfile> = {
  pixelRatio: 1.25,
  shadows: 512,
  targetFps: 40,
  postLite: true,
  carpet: 0.85,
  carpetDistance: 16,
}

const touchHigh: Partial<GraphicsProfile> = {
  pixelRatio: 1.6,
  postLite: true,
  carpet: 0.8,
  carpetDistance: 22,
}

export const PROFILES: Readonly<Record<ProfileName, GraphicsProfile>> = coarsePointer()
  ? { low, medium: { ...medium, ...touchMedium }, high: { ...high, ...touchHigh } }
  : { low, medium, high }

/**
 * The profile that suits this device, as far as it tells; the rest is up to the frame rate. Where a phone keeps its
 * memory to itself, its cores are no measure either: every iPhone reports 4.
 */
export function detectProfile(): ProfileName {
  const device = globalThis.navigator as (Navigator & { deviceMemory?: number }) | undefined
  /** Gigabytes. */
  const memory = device?.deviceMemory
  const cores = device?.hardwareConcurrency || 4
  if (coarsePointer()) return memory && (memory <= 3 || cores <= 4) ? 'low' : 'medium'
  return memory && memory >= 8 && cores >= 8 ? 'high' : 'medium'
}
