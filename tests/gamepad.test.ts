/** A controller on pages that know only keys, mouse and fingers. */
import type { BrowserContext, Page } from 'playwright-core'
import { beforeEach, expect, test } from 'vitest'
import { openPage, type Pad, plugIn } from './pad.ts'
import { sharedBrowser } from './site.ts'

let context: BrowserContext
let pad: Pad
let page: Page

beforeEach(async () => {
  context = await (await sharedBrowser()).newContext({
    viewport: { width: 800, height: 400 },
    hasTouch: true,
  })
  pad = await plugIn(context)
  return () => context.close()
})

/** Keeps a list of all that the page hears, and handles the keys that the game knows. */
const game = (keys: string[]) => `
  <style>
    body { margin: 0 }
    button { position: absolute; left: 0; top: 100px; width: 200px; height: 200px }
    #other { left: 500px }
  </style>
  <button id="jump">Springen</button><button id="other">Ducken</button>
  <script>
    const heard = []
    const known = ${JSON.stringify(keys)}
    for (const type of ['keydown', 'keyup', 'touchstart', 'touchend', 'mousedown', 'mouseup', 'click']) {
      addEventListener(type, event => {
        heard.push([type, event.code || event.target.id].join(' '))
        if (type === 'keydown' && known.includes(event.code)) document.body.dataset.last = heard.length
      })
    }
  </script>`

/** Since the last call. */
const heard = () => page.evaluate('heard.splice(0)')

test('a game that knows only keys is played like any other', async () => {
  page = await openPage(
    context,
    game(['Space', 'ArrowLeft']),
    'data-pad="a=Space/Enter x=KeyF/Space y=Space"',
  )
  await pad.hold(page, 'left', 'a')
  await pad.hold(page, 'left', 'a', 'y')
  await pad.hold(page, 'left', 'y')
  expect(await heard()).toEqual(['keydown ArrowLeft', 'keydown Space'])
  await pad.hold(page)
  expect(await heard()).toEqual(['keyup ArrowLeft', 'keyup Space'])
  // the page does nothing with F
  await pad.press(page, 'x')
  expect(await heard()).toEqual(['keydown KeyF', 'keydown Space', 'keyup KeyF', 'keyup Space'])
  await pad.tilt(page, 0, -1)
  await pad.tilt(page)
  expect(await heard()).toEqual(['keydown ArrowUp', 'keyup ArrowUp'])
})

test('keys are let go when the controller dies or the window loses the focus', async () => {
  page = await openPage(context, game(['Space']), 'data-pad="a=Space"')
  await pad.hold(page, 'a')
  await pad.unplug(page)
  expect(await heard()).toEqual(['keydown Space', 'keyup Space'])
  expect(await page.evaluate(() => document.documentElement.className)).toBe('')
  await pad.plug(page)
  await pad.press(page, 'a')
  await pad.hold(page, 'a')
  await page.evaluate(() => dispatchEvent(new Event('blur')))
  await pad.hold(page)
  expect(await heard()).toEqual(['keydown Space', 'keyup Space', 'keydown Space', 'keyup Space'])
})

/** Moves the cursor from the middle of the page to its left edge, where the button is. */
async function pointAtJump(): Promise<void> {
  await pad.tilt(page, 0, 0, -1)
  await page.waitForFunction(`document.querySelector('.lx-pad-cursor').getBoundingClientRect().x < 0`)
  await pad.tilt(page)
}

test('the cursor clicks as a finger does, but nothing that did not take the press', async () => {
  page = await openPage(context, game([]))
  await pointAtJump()
  await pad.press(page, 'a')
  const press = ['touchstart jump', 'mousedown jump', 'touchend jump', 'mouseup jump']
  expect(await heard()).toEqual([...press, 'click jump'])

  await pad.hold(page, 'a')
  await page.evaluate(() => document.getElementById('jump')!.remove())
  await pad.hold(page)
  expect(await heard()).not.toContainEqual(expect.stringMatching(/^click/))
})

test('a press at the cursor that a window interrupts is no click', async () => {
  page = await openPage(context, game([]))
  await pointAtJump()
  await pad.hold(page, 'a')
  await page.evaluate(() => LudovistaPad!.openMenu())
  await pad.hold(page)
  expect(await heard()).toEqual(['touchstart jump', 'mousedown jump', 'touchend jump', 'mouseup jump'])
})

test('controller buttons hold down the buttons on the screen that they are pinned to, several at once', async () => {
  page = await openPage(context, game([]), 'data-pad="x=-@#jump rt=-@#other lt=-@#[oops"')
  await pad.hold(page, 'x')
  await pad.hold(page, 'x', 'rt', 'lt')
  expect(await heard()).toEqual(['touchstart jump', 'mousedown jump', 'touchstart other', 'mousedown other'])
  expect(await page.locator('.lx-pad-badge').allInnerTexts()).toEqual(['X', 'RT'])
  await pad.hold(page, 'rt')
  expect(await heard()).toEqual(['touchend jump', 'mouseup jump', 'click jump'])
  await pad.hold(page)
  expect(await heard()).toEqual(['touchend other', 'mouseup other', 'click other'])
})

const labels = 'data-pad-labels="a=Springen; b=Ducken; dpad=Laufen"'

test('the player moves an action to another button, and no press reaches the game meanwhile', async () => {
  page = await openPage(context, game(['Enter', 'Escape']), labels)
  const box = page.locator('.lx-pad-legend')
  await pad.press(page, 'b')
  expect(await box.innerText()).toContain('Laufen')
  await heard()

  await pad.hold(page, 'select')
  await pad.hold(page, 'select', 'start')
  await pad.hold(page)
  expect(await heard()).toEqual(['keydown KeyM', 'keyup KeyM'])
  // the row of A gets the button B, and B's action moves to A
  await pad.press(page, 'a', 'b')
  expect(await box.locator('.row').allInnerTexts()).toEqual([
    expect.stringMatching(/^Springen\s+B$/),
    expect.stringMatching(/^Ducken\s+A$/),
    '↺ Standard-Belegung',
    '✕ Schließen',
  ])
  await pad.press(page, 'up')
  await pad.hold(page, 'a')
  expect(await box.isVisible()).toBe(false)
  expect(await heard()).toEqual([])

  // what closed the window does nothing more
  await pad.hold(page, 'a', 'b')
  expect(await heard()).toEqual(['keydown Enter'])
})

test('the remap window closes by mouse, and with the layer that is switched off', async () => {
  page = await openPage(context, game(['Space']), `data-pad="a=Space" ${labels}`)
  const box = page.locator('.lx-pad-legend')
  await pad.hold(page, 'select', 'start')
  await pad.unplug(page)
  expect(await box.isVisible()).toBe(true)
  await page.mouse.click(5, 5)
  expect(await box.isVisible()).toBe(false)

  await pad.plug(page)
  await page.evaluate(() => LudovistaPad!.openMenu())
  await page.evaluate(() => LudovistaPad!.enabled(false))
  expect(await box.isVisible()).toBe(false)
  await pad.hold(page, 'b')
  expect(await page.evaluate(() => navigator.getGamepads()[0]!.buttons[1]!.pressed)).toBe(true)
})

test('the legend stands above whatever opens later', async () => {
  page = await openPage(
    context,
    '<div popover="manual" style="width: 100%; height: 100%">Hallo</div>',
    labels,
  )
  await page.evaluate(() => LudovistaPad!.showLegend())
  const covered = () =>
    page.evaluate(async () => {
      const legend = document.querySelector<HTMLElement>('.lx-pad-legend')!
      await new Promise(done => setTimeout(done, 50))
      legend.style.setProperty('pointer-events', 'auto', 'important')
      const { x, y, width, height } = legend.getBoundingClientRect()
      return !legend.contains(document.elementFromPoint(x + width / 2, y + height / 2))
    })
  expect(await covered()).toBe(false)
  await page.evaluate(() => document.querySelector<HTMLElement>('[popover=manual]')!.showPopover())
  expect(await covered()).toBe(false)
})
