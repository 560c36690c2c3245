/** Times how long each region takes to be laid out and gridded: npx tsx build/bench/layout.ts */
import { REGIONS } from '../../pukari/src/data/regions.ts'
import { buildLayout } from '../../pukari/src/logic/layout.ts'
import { buildWalkGrid } from '../../pukari/src/logic/walkgrid.ts'

/** Milliseconds that a layout with its walk grid may take. */
const BUDGET = 50
const ROUNDS = 9
const SUMMIT = 16

const time = <T>(work: () => T): [T, number] => {
  const start = performance.now()
  const result = work()
  return [result, performance.now() - start]
}

const median = (list: number[]): number => list.sort((a, b) => a - b)[list.length >> 1]!

const rows = Array.from({ length: SUMMIT + 1 }, (_, id) => {
  const layouts: number[] = []
  const grids: number[] = []
  for (let round = 0; round < ROUNDS; round++) {
    const [layout, layoutTime] = time(() => buildLayout(id))
    layouts.push(layoutTime)
    grids.push(time(() => buildWalkGrid(layout))[1])
  }
  const first = layouts[0]! + grids[0]!
  const layout = median(layouts)
  const grid = median(grids)
  const total = layout + grid
  return { id, name: REGIONS[id]?.name ?? 'Sternengipfel', layout, grid, total, first, ok: total <= BUDGET }
})

const ms = (value: number) => value.toFixed(1).padStart(8)
console.log(
  `region            ${['layout', 'grid', 'total', 'first'].map(h => h.padStart(8)).join('')}  (ms, median of ${ROUNDS})`,
)
for (const row of rows) {
  const name = `${String(row.id).padStart(2)} ${row.name}`.padEnd(18)
  console.log(
    `${name}${ms(row.layout)}${ms(row.grid)}${ms(row.total)}${ms(row.first)}${row.ok ? '' : '  over budget'}`,
  )
}
if (rows.some(row => !row.ok)) process.exitCode = 1
