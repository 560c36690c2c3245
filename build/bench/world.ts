/**
 * Times a frame of the world with a full town, without drawing it, and what everybody asks the ground:
 * npx tsx build/bench/world.ts [built site] [graphics profile]
 */
import type { StandIn } from '../../pukari/src/tools/walk/stand-in.ts'
import { openSite } from '../open-site.ts'

/** Milliseconds that a frame's update may take, and microseconds for one question to the ground. */
const BUDGET = { update: 2, question: 1 }
const PEOPLE = 16
const ROAMERS = 12
/** Plain ground, boardwalks, ice, many bridges. */
const REGIONS = [0, 2, 8, 9, 14]

interface Times {
  update: number
  worst: number
  blocked: number
  height: number
}

/** Runs in the page. */
async function measure([people, roamers]: [number, number]): Promise<Times> {
  const game = (globalThis as unknown as { __walk: StandIn }).__walk
  const { world, input } = game
  const { current } = world
  if (current?.type !== 'region') throw new Error('The page shows no region.')
  const { region, layout } = current
  // the page's own frames do nothing meanwhile
  game.renderer.renderer.setAnimationLoop(null)

  const { x, z } = layout.spawn.start
  for (let i = world.npcs.length; i < people; i++) {
    world.addNPC({ id: `guest ${i}`, role: 'reisender', name: `Gast ${i}`, x: x + i - 8, z: z - 4 })
  }
  for (let i = 0; i < roamers && world.wild.length < roamers; i++) world.spawnWild(region, layout)
  while (world.wild.length > roamers) world.removeWild(world.wild.at(-1)!)

  const time = (work: () => void) => {
    const start = performance.now()
    work()
    return performance.now() - start
  }
  const frames: number[] = []
  for (let i = 0; i < 900; i++) {
    // round and round
    input.move.x = Math.sin(i / 60)
    input.move.y = Math.cos(i / 60)
    frames.push(time(() => world.update(1 / 60, input, true)))
  }
  frames.splice(0, 300)
  frames.sort((a, b) => a - b)

  const spots = Array.from({ length: 100_000 }, () => [Math.random() * 220 - 110, Math.random() * 220 - 110])
  const question = (ask: (x: number, z: number) => unknown) => {
    const rounds = Array.from({ length: 5 }, () =>
      time(() => {
        for (const [x, z] of spots) ask(x!, z!)
      }),
    )
    return (Math.min(...rounds) * 1000) / spots.length
  }
  return {
    update: frames[frames.length >> 1]!,
    worst: frames[Math.floor(frames.length * 0.99)]!,
    blocked: question((x, z) => world.blocked(x, z)),
    height: question((x, z) => world.height(x, z)),
  }
}

const [site, profile = 'medium'] = process.argv.slice(2)
const { url, browser, close } = await openSite(site)

const row = (cells: (string | number)[]) => cells.map(cell => String(cell).padStart(14)).join('')
console.log(row(['region', 'update ms', 'slowest 1 %', 'blocked µs', 'height µs']))
for (const region of REGIONS) {
  const page = await browser.newPage({ viewport: { width: 320, height: 180 } })
  await page.goto(`${url}/pukari/tools/walk.html?region=${region}&q=${profile}`)
  await page.waitForFunction(() => (globalThis as { __ready?: boolean }).__ready, undefined, {
    timeout: 120_000,
  })
  // tsx names the functions that it passes on, with a helper that the page lacks
  await page.evaluate('globalThis.__name = named => named')
  const { update, worst, blocked, height } = await page.evaluate(measure, [PEOPLE, ROAMERS] as [
    number,
    number,
  ])
  const isOver = update > BUDGET.update || blocked > BUDGET.question || height > BUDGET.question
  if (isOver) process.exitCode = 1
  console.log(
    row([region, ...[update, worst, blocked, height].map(value => value.toFixed(2))]),
    isOver ? 'over budget' : '',
  )
  await page.close()
}
await close()
