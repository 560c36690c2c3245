/**
 * Counts what a frame draws in every region, at eye height in the town and on the road, both ways:
 * npx tsx build/bench/scene.ts [built site] [graphics profile] [touch]
 */
import type { Browser } from 'playwright-core'
import { REGIONS } from '../../pukari/src/data/regions.ts'
import { buildLayout, footingAt, type Layout } from '../../pukari/src/logic/layout.ts'
import { openSite } from '../open-site.ts'

/** What a phone can draw in a frame. */
const BUDGET = { calls: 150, tris: 350_000 }
/** Metres from the ground to the camera, and from there to what it looks at. */
const EYES = 1.7
const AHEAD = 12
const SUMMIT = 16
const PAGES = 3

interface Count {
  calls: number
  tris: number
}

/** Camera and target, as the viewer takes them. */
function views(L: Layout): { town: string[]; road: string[] } {
  const look = ([x, z]: readonly [number, number], [dx, dz]: readonly [number, number]) => {
    const y = footingAt(L, x, z) + EYES
    const reach = AHEAD / Math.hypot(dx, dz)
    return [x, y, z, x + dx * reach, y - 1, z + dz * reach].map(value => value.toFixed(1)).join()
  }
  const { x, z, r } = L.plaza
  const road = L.roads.reduce((longest, other) => (other.pts.length > longest.pts.length ? other : longest))
  const middle = road.pts.length >> 1
  const [from, to] = [road.pts[middle]!, road.pts[middle + 1]!]
  const along = [to[0] - from[0], to[1] - from[1]] as const
  return {
    town: [look([x + 2, z + r], [0, -1]), look([x + 2, z - r], [0, 1])],
    road: [look(from, along), look(from, [-along[0], -along[1]])],
  }
}

async function count(browser: Browser, address: string, touch: boolean): Promise<Count> {
  // small, since only the processor draws here; the counts are the same
  const context = await browser.newContext({
    viewport: { width: 320, height: 180 },
    hasTouch: touch,
    isMobile: touch,
  })
  context.setDefaultTimeout(120_000)
  const page = await context.newPage()
  try {
    await page.goto(address)
    // the region stands and has been drawn, with all that arrives a little later
    await page.waitForFunction(() => /tris \d{5}/.test(document.querySelector('#info')?.textContent ?? ''))
    await page.waitForTimeout(500)
    const text = await page.locator('#info').textContent()
    const [, calls, tris] = /calls (\d+) tris (\d+)/.exec(text ?? '')!
    return { calls: Number(calls), tris: Number(tris) }
  } finally {
    await context.close()
  }
}

const most = (counts: Count[]): Count => ({
  calls: Math.max(...counts.map(({ calls }) => calls)),
  tris: Math.max(...counts.map(({ tris }) => tris)),
})

const [site, profile = 'medium', device] = process.argv.slice(2)
const { url, browser, close } = await openSite(site)

const regions = Array.from({ length: SUMMIT + 1 }, (_, id) => id)
const rows = new Map<number, { town: Count; road: Count }>()
const work = async () => {
  for (let id = regions.shift(); id !== undefined; id = regions.shift()) {
    const measure = async (cameras: string[]) => {
      const counts: Count[] = []
      for (const cam of cameras) {
        const query = new URLSearchParams({ region: String(id), q: profile, cam })
        const address = `${url}/pukari/tools/viewer.html?${query}`
        counts.push(await count(browser, address, device === 'touch'))
      }
      return most(counts)
    }
    const { town, road } = views(buildLayout(id))
    rows.set(id, { town: await measure(town), road: await measure(road) })
  }
}
await Promise.all(Array.from({ length: PAGES }, work))
await close()

const cell = (value: number) => String(value).padStart(12)
console.log(
  `region            ${['town calls', 'triangles', 'road calls', 'triangles'].map(head => head.padStart(12)).join('')}`,
)
for (const [id, { town, road }] of [...rows].sort(([a], [b]) => a - b)) {
  const name = `${String(id).padStart(2)} ${REGIONS[id]?.name ?? 'Sternengipfel'}`.padEnd(18)
  const { calls, tris } = most([town, road])
  const isOver = calls > BUDGET.calls || tris > BUDGET.tris
  if (isOver) process.exitCode = 1
  console.log(
    `${name}${[town.calls, town.tris, road.calls, road.tris].map(cell).join('')}${isOver ? '  over budget' : ''}`,
  )
}
