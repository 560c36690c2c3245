/** Every community page, walked from the sofa. */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { type Pad, plugIn } from './pad.ts'
import { startSite } from './site.ts'

/** What a player can see and press, wherever on the page it is. */
const controls = `[...document.querySelectorAll('button, a[href], input, select, textarea, summary')].filter(control =>
  control.checkVisibility({ checkOpacity: true, checkVisibilityCSS: true }) &&
  control.getBoundingClientRect().width >= 6 && control.getBoundingClientRect().height >= 6 &&
  !control.matches(':disabled, [data-pad-skip], [data-pad-skip] *'))`

/** The place in the list of controls, or -1. */
const ringed = `(() => {
  const frame = document.querySelector('.lx-pad-ring > .frame')
  const { left, top, width, height } = frame?.getBoundingClientRect() ?? new DOMRect()
  const hit = width && document.elementFromPoint(left + width / 2, top + height / 2)
  return hit ? ${controls}.findIndex(control => control.contains(hit)) : -1
})()`

/** Goes on until something else is reached, since long texts have nothing to press. */
async function step(page: Page, pad: Pad, way: 'up' | 'down' | 'left' | 'right'): Promise<number> {
  const from = await page.evaluate<string>(`scrollY + ' ' + ${ringed}`)
  await pad.press(page, way)
  const [place, now] = await page.evaluate<[string, number]>(`[scrollY + ' ' + ${ringed}, ${ringed}]`)
  return now >= 0 || place === from ? now : step(page, pad, way)
}

/** Goes every way from wherever it has come, until there is nothing new. Returns what it has missed. */
async function walk(page: Page, pad: Pad): Promise<string[]> {
  await pad.press(page, 'up')
  const reached = new Set([await step(page, pad, 'up')])
  const count = await page.evaluate<number>(`${controls}.length`)
  for (const from of reached) {
    for (const way of ['down', 'right', 'up', 'left'] as const) {
      if (reached.size >= count) return []
      await page.evaluate(`{
        const control = ${controls}[${from}]
        control.scrollIntoView({ block: 'center', behavior: 'instant' })
        LudovistaPad.focus(control)
      }`)
      reached.add(await step(page, pad, way))
    }
  }
  const names = await page.evaluate<string[]>(
    `${controls}.map(control => control.textContent || control.outerHTML)`,
  )
  return names.filter((_, at) => !reached.has(at))
}

/** Until the answers of the services are drawn. */
async function settle(page: Page): Promise<void> {
  let [before, now] = ['', await page.innerHTML('body')]
  while (before !== now) {
    await page.waitForTimeout(700)
    ;[before, now] = [now, await page.innerHTML('body')]
  }
}

const pages = [
  'konto',
  'konto-loeschen',
  'profil',
  'erfolge',
  'ranglisten',
  'heute',
  'chat',
  'bug',
  'radio-profil',
  'radio-erfolge',
]

test('the cross reaches everything on the community pages', async () => {
  const site = await startSite()
  const device = await site.newDevice({ reducedMotion: 'reduce' })
  const pad = await plugIn(device.context)
  const missed: Record<string, string[]> = {}
  for (const name of pages) {
    const page = await device.open(`/${name}.html`)
    await settle(page)
    missed[name] = await walk(page, pad)
  }
  expect(missed).toEqual(Object.fromEntries(pages.map(name => [name, []])))
}, 300_000)
