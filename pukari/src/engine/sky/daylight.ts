/** What the clock does to the light. Hours run from 0 to 24. */

const clamp01 = (value: number) => Math.min(1, Math.max(0, value))

/** 0 at night, 1 around noon. In lands of lasting night it never gets brighter than dusk. */
export function daylight(hour: number, fixedNight = false): number {
  if (hour < 5.5 || hour > 20.5) return 0
  const day = clamp01(1.4 * Math.sin(((hour - 6) / 12) * Math.PI) + 0.15)
  return fixedNight ? Math.min(day, 0.25) : day
}

/** How far the low sun colours the sky: around half past six, and from sunset until the last light is gone. */
export function duskGlow(hour: number): number {
  const morning = 1 - Math.abs(hour - 6.5) / 1.2
  const evening = Math.min(1, (hour - 16.4) / 1.2, (20.4 - hour) / 1.4)
  return Math.max(0, morning, evening)
}

/** Level, towards the place where the sun rises or sets. */
export function duskDirection(hour: number, target: THREE.Vector3): THREE.Vector3 {
  return target.set(hour < 12 ? 0.8 : -0.8, 0, 0.6)
}

/** Above this night factor the light in the sky is the moon. */
export const MOONRISE = 0.7
/** How far from there both shine with all their strength. Lasting night comes no closer. */
const CHANGE = 0.05

/** How much of its light the sun has left, or the moon already: they change places while neither shines. */
export const shine = (night: number): number => clamp01(Math.abs(night - MOONRISE) / CHANGE)

/** From the ground towards the sun, or at night the moon. */
export function lightDirection(hour: number, night: number, target: THREE.Vector3): THREE.Vector3 {
  if (night > MOONRISE) return target.set(-0.4, 0.7, 0.3).normalize()
  const angle = ((hour - 6) / 12) * Math.PI
  return target.set(0.6 * Math.cos(angle), Math.max(0.12, Math.sin(angle)), 0.45).normalize()
}

/**
 * Where the clouds have drifted, as an azimuth in turns: by day along with the sun, which lights them from its side,
 * and by night on around the sky, so that they are back in time for the sunrise.
 */
export function cloudDrift(hour: number): number {
  const angle = ((hour - 6) / 12) * Math.PI
  const sunrise = Math.atan2(0.45, 0.6) / (2 * Math.PI)
  if (hour >= 6 && hour <= 18) return Math.atan2(0.45, 0.6 * Math.cos(angle)) / (2 * Math.PI)
  const sunset = 0.5 - sunrise
  const dark = ((hour + 6) % 24) / 12
  return sunset + dark * (1 + sunrise - sunset)
}
