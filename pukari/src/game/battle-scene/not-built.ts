/** Stands in for what nobody has built yet. */
export function notBuilt(what: string): never {
  throw new Error(`${what} is not built yet`)
}
