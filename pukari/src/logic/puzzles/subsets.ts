/** Tries the subsets of 0 to `n` - 1, the empty one first. */
export function firstSubset(n: number, fits: (subset: number[]) => boolean): number[] | null {
  const all = Array.from({ length: n }, (_, i) => i)
  for (let mask = 0; mask < 2 ** n; mask++) {
    const subset = all.filter(i => mask & (1 << i))
    if (fits(subset)) return subset
  }
  return null
}
