/** How saves are described on the title screen. */
import { REGIONS } from '../../data/regions.ts'

/** The summit counts as part of the last region. */
export const placeName = (region: number): string => REGIONS[Math.min(REGIONS.length - 1, region)]!.name

export const seals = (count: number): string => `${count}/${REGIONS.length} Siegel`
