/** Shapes that follow from a species' name, so that each looks the same on every visit. */

export function hashName(id: string): number {
  let hash = 0
  for (let i = 0; i < id.length; i++) hash = (Math.imul(hash, 31) + id.charCodeAt(i)) >>> 0
  return hash
}

/** Thirty-two steps from 0 to 1. */
export function traitsOf(id: string): (trait: number) => number {
  const hash = hashName(id)
  return trait => ((hash >>> ((5 * trait) % 23)) & 31) / 31
}
