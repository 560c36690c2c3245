/** Directions on the ground: yaw 0 looks along +z, π/2 along +x. */

/** The shortest way round from `b` to `a`, in (−π, π]. */
export function angDiff(a: number, b: number): number {
  const full = 2 * Math.PI
  const turn = (((a - b) % full) + full) % full
  return turn > Math.PI ? turn - full : turn
}

/** Turns a figure by a share of what is missing. */
export function turnTowards(root: THREE.Object3D, yaw: number, share: number): void {
  root.rotation.y += angDiff(yaw, root.rotation.y) * Math.min(1, share)
}
