/**
 * Counts what 16 people and 6 creatures add to the views from a town's plaza, and times their movement:
 * npx tsx build/bench/figures.ts [built site] [graphics profile]
 */
import { REGIONS } from '../../pukari/src/data/regions.ts'
import { buildLayout } from '../../pukari/src/logic/layout.ts'
import { openSite } from '../open-site.ts'

/** What the land leaves of a phone's frame; milliseconds for moving all of them. */
const BUDGET = { calls: 45, tris: 80_000, ms: 1 }
/** Of different lands and sizes. */
const TOWNS = [0, 5, 10, 15]

const [site, profile = 'medium'] = process.argv.slice(2)
const { url, browser, close } = await openSite(site)

for (const region of TOWNS) {
  const { x, z } = buildLayout(region).plaza
  // the sun's shadows lie around what the camera looks at
  const query = new URLSearchParams({
    mode: 'town',
    tour: '1',
    region: String(region),
    q: profile,
    cam: [x, 20, z, x, 0, z].join(),
  })
  const page = await browser.newPage({ viewport: { width: 320, height: 180 } })
  await page.goto(`${url}/pukari/tools/viewer.html?${query}`)
  const result = await page.waitForFunction(
    () =>
      /figures calls (\d+) tris (\d+) ms ([\d.]+)/.exec(document.querySelector('#info')?.textContent ?? ''),
    undefined,
    { timeout: 240_000 },
  )
  const [, calls, tris, ms] = ((await result.jsonValue()) as string[]).map(Number)
  await page.close()
  const isOver = calls! > BUDGET.calls || tris! > BUDGET.tris || ms! > BUDGET.ms
  if (isOver) process.exitCode = 1
  console.log(
    `${REGIONS[region]!.name.padEnd(16)} ${calls} calls, ${tris} triangles, ${ms} ms${isOver ? '  over budget' : ''}`,
  )
}
await close()
