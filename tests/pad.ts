/**
 * A controller for pages under test. It has to be plugged in before a page's scripts run:
 *
 *     const pad = await plugIn(device.context)
 *     await device.open('/konto.html')
 *     await pad.press(device.page, 'down', 'a')
 */
import type { BrowserContext, Page } from 'playwright-core'
import { build, type Rollup } from 'vite'
import { fakePad } from '../runtime/gamepad/fake-pad.ts'
import { type Button, CROSS, NAMES, WAYS } from '../runtime/gamepad/names.ts'

type Name = Button | (typeof WAYS)[number]

interface Plugged {
  fakePads: (Gamepad | null)[]
}

export interface Pad {
  /** Presses one after the other, each held for a frame. */
  press(page: Page, ...buttons: Name[]): Promise<void>
  /** Holds exactly these from now on; none lets go of everything. */
  hold(page: Page, ...buttons: Name[]): Promise<void>
  /** Left stick x and y, right stick x and y, and what else the pad has; the rest lies still. */
  tilt(page: Page, ...axes: number[]): Promise<void>
  /** Tilts so for a frame only. */
  flick(page: Page, ...axes: number[]): Promise<void>
  unplug(page: Page): Promise<void>
  plug(page: Page): Promise<void>
}

const indexOf = (name: Name) =>
  name in NAMES ? NAMES[name as Button] : CROSS + WAYS.indexOf(name as (typeof WAYS)[number])

/** Long enough for the page and the layer to see it, whoever reads first. */
const frames = (page: Page, count = 3) =>
  page.evaluate(async left => {
    while (left-- > 0) await new Promise(requestAnimationFrame)
  }, count)

/**
 * Lets go in the frame in which everybody has seen the press, since a button that is held for long repeats: on a busy
 * machine the next frame may come half a second later. A window that has just taken the controller ignores what is down
 * in its first frame, so that one passes before.
 */
async function pressOnce(button: number): Promise<void> {
  await new Promise(requestAnimationFrame)
  for (const frames of [1, 3]) {
    const pad = (globalThis as unknown as Plugged).fakePads[0]
    const pressed = frames === 1
    if (pad) Object.assign(pad.buttons[button]!, { pressed, touched: pressed, value: Number(pressed) })
    for (let left = frames; left > 0; left--) await new Promise(requestAnimationFrame)
  }
}

/** The same for axes: as they are for that frame, and as they rest. */
async function flickOnce(steps: { axes: number[]; frames: number }[]): Promise<void> {
  await new Promise(requestAnimationFrame)
  for (const { axes, frames } of steps) {
    const pad = (globalThis as unknown as Plugged).fakePads[0]
    if (pad) Object.assign(pad, { axes })
    for (let left = frames; left > 0; left--) await new Promise(requestAnimationFrame)
  }
}

/** What the ring lies around, nothing while it is hidden: its words or name, and the id that it has or lies in. */
export const ringed = (page: Page): Promise<{ words: string; id?: string } | undefined> =>
  page.evaluate(() => {
    const frame = document.querySelector('.lx-pad-ring > .frame')
    const { left, top, width, height } = frame?.getBoundingClientRect() ?? new DOMRect()
    const hit = width ? document.elementFromPoint(left + width / 2, top + height / 2) : null
    if (!hit) return undefined
    const control = hit.closest('a, button, input, select') ?? hit
    const words = control.getAttribute('aria-label') || control.textContent?.trim() || ''
    const id = hit.closest('[id]')?.id
    return { words, ...(id && { id }) }
  })

export async function plugIn(context: BrowserContext, pad: Parameters<typeof fakePad>[0] = {}): Promise<Pad> {
  const record = fakePad(pad)
  await context.addInitScript(
    plugged => {
      const pads = [plugged] as unknown as (Gamepad | null)[]
      Object.assign(globalThis, { fakePads: pads })
      // as browsers do, every call hands out the state of that moment
      navigator.getGamepads = () => structuredClone((globalThis as unknown as Plugged).fakePads)
    },
    record as unknown as Record<string, unknown>,
  )

  const set = (page: Page, down: number[] | null, axes: number[] | null) =>
    page.evaluate(
      next => {
        const [pad] = (globalThis as unknown as Plugged).fakePads
        if (!pad) return
        if (next.axes) Object.assign(pad, { axes: next.axes })
        for (const [at, button] of next.down ? pad.buttons.entries() : []) {
          const pressed = next.down!.includes(at)
          Object.assign(button, { pressed, touched: pressed, value: Number(pressed) })
        }
      },
      { down, axes },
    )

  const tilted = (axes: number[]) => record.axes.map((rest, at) => axes[at] ?? rest)

  const result: Pad = {
    async press(page, ...buttons) {
      for (const button of buttons) await page.evaluate(pressOnce, indexOf(button))
    },
    async hold(page, ...buttons) {
      await set(page, buttons.map(indexOf), null)
      await frames(page)
    },
    async tilt(page, ...axes) {
      await set(page, null, tilted(axes))
      await frames(page)
    },
    async flick(page, ...axes) {
      await page.evaluate(flickOnce, [
        { axes: tilted(axes), frames: 1 },
        { axes: tilted([]), frames: 3 },
      ])
    },
    unplug: page => swap(page, null),
    plug: page => swap(page, record),
  }
  return result

  async function swap(page: Page, next: Gamepad | null): Promise<void> {
    await page.evaluate(
      pad => {
        const { fakePads } = globalThis as unknown as Plugged
        const gamepad = pad ?? fakePads[0]
        fakePads[0] = pad as unknown as Gamepad | null
        const event = new Event(pad ? 'gamepadconnected' : 'gamepaddisconnected')
        dispatchEvent(Object.assign(event, { gamepad }))
      },
      next as unknown as Record<string, unknown> | null,
    )
    await frames(page)
  }
}

let script: Promise<string> | undefined

async function bundle(): Promise<string> {
  const [built] = (await build({
    configFile: false,
    logLevel: 'warn',
    build: { write: false, lib: { entry: 'runtime/gamepad.ts', formats: ['iife'], name: 'layer' } },
  })) as Rollup.RollupOutput[]
  return built!.output[0].code
}

/** Opens a page of its own that includes the controller layer, without any site. */
export async function openPage(context: BrowserContext, body: string, attributes = ''): Promise<Page> {
  script ??= bundle()
  const code = await script
  const page = await context.newPage()
  const html = `<!doctype html><html lang="de"><meta charset="utf-8" /><body>${body}
    <script src="gamepad.js" ${attributes}></script></body></html>`
  await page.route('http://games.test/**', route => {
    const isScript = route.request().url().endsWith('gamepad.js')
    const type = isScript ? 'text/javascript' : 'text/html'
    return route.fulfill({ contentType: `${type}; charset=utf-8`, body: isScript ? code : html })
  })
  await page.goto('http://games.test/wald/')
  // what is down in the layer's first frame counts as nothing
  await frames(page)
  return page
}
