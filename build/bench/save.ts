/** Times how long a big collection takes to be written and read: npx tsx build/bench/save.ts */
import { createRng } from '../../pukari/src/core/rng.ts'
import { SPECIES_IDS } from '../../pukari/src/data/species.ts'
import { makeMonster } from '../../pukari/src/logic/monster.ts'
import { deserialize, newSave, serialize } from '../../pukari/src/logic/save.ts'

/** Milliseconds that writing 600 creatures may take. */
const BUDGET = 5
const CREATURES = 600
const ROUNDS = 99

const rng = createRng('bench')
const save = newSave()
save.box = Array.from({ length: CREATURES }, () => makeMonster(rng.pick(SPECIES_IDS), rng.int(1, 70), rng))

function time(work: () => unknown): { first: number; median: number } {
  const times = Array.from({ length: ROUNDS }, () => {
    const start = performance.now()
    work()
    return performance.now() - start
  })
  const first = times[0]!
  return { first, median: times.sort((a, b) => a - b)[ROUNDS >> 1]! }
}

const text = serialize(save)
const writing = time(() => serialize(save))
const reading = time(() => deserialize(text))

console.log(`${CREATURES} creatures, ${Math.round(text.length / 1000)} kB of text (ms, median of ${ROUNDS})`)
for (const [name, { first, median }] of Object.entries({ writing, reading })) {
  console.log(`${name}  ${median.toFixed(2).padStart(6)}  first ${first.toFixed(2).padStart(6)}`)
}
if (writing.median > BUDGET) process.exitCode = 1
