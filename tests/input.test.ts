/** What only a real touch screen and a real keyboard show: who gets a finger, the game or the page? */
import type { CDPSession, Page } from 'playwright-core'
import { build, type Rollup } from 'vite'
import { beforeAll, beforeEach, expect, test } from 'vitest'
import type { Input, InputOptions } from '../pukari/src/core/input.ts'
import { sharedBrowser } from './site.ts'

declare const input: Input
declare const options: InputOptions

interface Finger {
  id: number
  x: number
  y: number
}

let script: string
let page: Page
let screen: CDPSession

beforeAll(async () => {
  const [bundle] = (await build({
    configFile: false,
    logLevel: 'warn',
    build: {
      write: false,
      lib: { entry: 'pukari/src/core/input.ts', formats: ['iife'], name: 'kit' },
    },
  })) as Rollup.RollupOutput[]
  script = bundle!.output[0].code
})

beforeEach(async () => {
  const context = await (await sharedBrowser()).newContext({
    viewport: { width: 800, height: 400 },
    hasTouch: true,
  })
  page = await context.newPage()
  screen = await context.newCDPSession(page)
  await page.setContent(`
    <style>
      body { margin: 0; height: 3000px }
      #layer { position: fixed; inset: 0 }
      #layer[hidden] { display: none }
      #ring { position: absolute; display: grid; place-items: center; pointer-events: none }
    </style>
    <div id="layer"></div>
    <div id="ring"><div id="nub"></div></div>
    <input id="name" style="position: fixed; top: 0; left: 400px" />`)
  await page.addScriptTag({ content: script })
  await page.addScriptTag({
    content: `
      const options = {
        keys: kit.DEFAULT_KEYS, pad: kit.DEFAULT_PAD, padLayout: 'switch', deadzone: 0.14, camSensitivity: 1,
        joySize: 100, joyOpacity: 80, joyMode: 'floating', hand: 'left',
      }
      const input = new kit.Input({ get: key => options[key], set: (key, value) => { options[key] = value } })
      const element = id => document.getElementById(id)
      input.bindTouch(element('layer'), element('ring'), element('nub'))`,
  })
})

const swipe = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...fingers: Finger[]) =>
  screen.send('Input.dispatchTouchEvent', { type, touchPoints: fingers })

/** After the next frame, with which the browser hands over what the fingers did. */
const state = () =>
  page.evaluate(async () => {
    await new Promise(requestAnimationFrame)
    input.update()
    const centre = (id: string) => {
      const { left, top, width, height } = document.getElementById(id)!.getBoundingClientRect()
      return { x: left + width / 2, y: top + height / 2 }
    }
    return {
      move: { ...input.move },
      turned: input.takeCamera().x,
      ring: centre('ring'),
      nub: centre('nub'),
      scrolled: scrollY,
    }
  })

test('one finger walks, another one looks around, and the page stays where it is', async () => {
  const rest = { x: 26 + 50, y: 400 - 28 - 50 }
  const still = { x: 0, y: 0 }
  const walker = { id: 1, x: 200, y: 300 }
  await swipe('touchStart', walker)
  expect(await state()).toMatchObject({ move: still, ring: { x: 200, y: 300 }, nub: { x: 200, y: 300 } })

  while (walker.y > 100) {
    walker.y -= 20
    await swipe('touchMove', walker)
  }
  // the nub goes three quarters of the travel, which is 0.42 of the ring
  const walking = {
    move: { x: 0, y: -1 },
    ring: { x: 200, y: 300 },
    nub: { x: 200, y: 300 - 31.5 },
    scrolled: 0,
  }
  expect(await state()).toMatchObject(walking)

  await swipe('touchStart', walker, { id: 2, x: 100, y: 100 })
  await swipe('touchMove', walker, { id: 2, x: 150, y: 100 })
  expect(await state()).toMatchObject({ ...walking, turned: 50 * 0.008 })

  // a dialog opens and hides the layer under the fingers
  await page.evaluate(() => document.getElementById('layer')!.toggleAttribute('hidden'))
  await swipe('touchEnd')
  expect(await state()).toMatchObject({ move: still, turned: 0, ring: rest, nub: rest })
})

test('the joystick may stay in its corner, on either side', async () => {
  await page.evaluate(() => {
    Object.assign(options, { hand: 'right', joyMode: 'fixed' })
    input.placeJoystick()
  })
  const corner = { x: 800 - 26 - 50, y: 400 - 28 - 50 }
  await swipe('touchStart', { id: 1, x: corner.x - 42, y: corner.y })
  expect(await state()).toMatchObject({ move: { x: -1, y: 0 }, ring: corner })
})

test('a finger whose leaving went unnoticed gives the joystick to the next', async () => {
  await page.evaluate(() => {
    addEventListener('pointerup', event => event.stopPropagation(), { capture: true, once: true })
  })
  await swipe('touchStart', { id: 1, x: 200, y: 300 })
  await swipe('touchEnd')
  await swipe('touchStart', { id: 1, x: 100, y: 200 })
  await swipe('touchMove', { id: 1, x: 200, y: 200 })
  expect(await state()).toMatchObject({ move: { x: 1, y: 0 }, ring: { x: 100, y: 200 } })
})

test('keys play the game, but a text field has its own', async () => {
  const pressed = () => page.evaluate(() => [input.pressed('confirm'), input.pressed('tabNext')])
  await page.keyboard.press('Space')
  await page.keyboard.press('PageDown')
  expect(await pressed()).toEqual([true, true])
  expect((await state()).scrolled).toBe(0)

  await page.focus('#name')
  await page.keyboard.type('e 3')
  expect(await pressed()).toEqual([false, false])
  expect(await page.inputValue('#name')).toBe('e 3')
})
