/** The game's day, in minutes since midnight, as the save's `worldTime` counts them. */
export const DAY = 1440
const SUNRISE = 360
const NIGHTFALL = 1200

export const isNightAt = (minute: number): boolean => minute < SUNRISE || minute >= NIGHTFALL
