/** Whether the device is mainly steered by fingers. */

type Queries = { matchMedia?(query: string): { matches: boolean } }

/** Headless runs and old web views count as steered by a mouse. */
export function coarsePointer(page: Queries = globalThis): boolean {
  return page.matchMedia?.('(pointer: coarse)').matches ?? false
}
