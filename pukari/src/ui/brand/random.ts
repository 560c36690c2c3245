/** Park and Miller's generator: pictures come out the same on every device. `seed` is at least 1. */
export function rnd(seed: number): () => number {
  let state = seed
  return () => {
    state = (state * 16807) % 2147483647
    return (state - 1) / 2147483646
  }
}
