/** Windows and buttons of games that read the controller themselves, but not everywhere. */
import type { BrowserContext, Page } from 'playwright-core'
import { beforeEach, expect, test } from 'vitest'
import { openPage, type Pad, plugIn, ringed } from './pad.ts'
import { sharedBrowser } from './site.ts'

let context: BrowserContext
let pad: Pad
let page: Page

beforeEach(async () => {
  context = await (await sharedBrowser()).newContext({
    viewport: { width: 800, height: 600 },
    reducedMotion: 'reduce',
  })
  pad = await plugIn(context)
  return () => context.close()
})

const ringedWords = async () => (await ringed(page))?.words

/** A game whose picture fills the screen. It notes what it reads of the pad, what is clicked, and each Escape. */
const game = (content: string) => `
  <style>
    canvas { position: fixed; inset: 0; width: 100%; height: 100%; z-index: -1 }
    .win { position: fixed; inset: 150px 200px; background: #ddd }
  </style>
  <canvas></canvas>${content}
  <script>
    const heard = []
    let down = false
    const read = () => {
      const now = navigator.getGamepads()[0]?.buttons[0].pressed
      if (now && !down) heard.push('game')
      down = now
      requestAnimationFrame(read)
    }
    read()
    addEventListener('click', ({ target }) => heard.push(target.textContent))
    addEventListener('keydown', ({ code }) => code === 'Escape' && heard.push(code))
  </script>`

const heard = () => page.evaluate('heard.splice(0)')

/** Windows are looked for a few times a second, and a game gets a moment to react. */
const pause = () => page.waitForTimeout(600)

const gameOver = '<div class="win">Vorbei! <button>Nochmal</button> <button>Beenden</button></div>'

test('a window that the game has forgotten is steered after two presses in vain', async () => {
  page = await openPage(context, game(gameOver), 'data-pad="info"')
  await pause()
  await pad.press(page, 'a')
  await pause()
  expect(await ringedWords()).toBeUndefined()
  await pad.press(page, 'a')
  await expect.poll(ringedWords).toBe('Nochmal')
  expect(await heard()).toEqual(['game', 'game'])
  await pad.press(page, 'right', 'a', 'b')
  expect(await heard()).toEqual(['Beenden', 'Escape'])
  // the game has its controller back with the window gone
  await page.evaluate(() => document.querySelector('.win')!.remove())
  await pause()
  await pad.press(page, 'a')
  expect(await heard()).toEqual(['game'])
})

test('a window that the game steers itself is left to it', async () => {
  const marking = `<script>
    const mark = () => {
      const button = document.querySelector('button')
      if (navigator.getGamepads()[0]?.buttons[0].pressed) button.className = 'on'
      else button.removeAttribute('class')
      requestAnimationFrame(mark)
    }
    mark()
  </script>`
  page = await openPage(context, game(gameOver) + marking, 'data-pad="info"')
  for (let press = 0; press < 3; press++) {
    await pause()
    await pad.press(page, 'a')
  }
  await pause()
  expect(await ringedWords()).toBeUndefined()
})

test('declared menus are steered at once, and a question in front of them first', async () => {
  const entries = '<button>← Zurück</button><button>Neues Spiel</button><button>Laden</button>'
  page = await openPage(
    context,
    game(`<div id="menu" style="height: 590px">${entries}</div>`),
    'data-pad="info menu=#menu"',
  )
  await expect.poll(ringedWords).toBe('Neues Spiel')
  await pad.press(page, 'right')
  expect(await ringedWords()).toBe('Laden')
  // the same button is chosen again after the menu was drawn anew, wherever it is now
  await page.evaluate(html => {
    document.getElementById('menu')!.innerHTML = `<p>Willkommen</p>${html}`
  }, entries)
  await expect.poll(ringedWords).toBe('Laden')
  await page.evaluate(html => document.body.insertAdjacentHTML('beforeend', html), gameOver)
  await expect.poll(ringedWords).toBe('Nochmal')
  await page.evaluate(() => document.querySelector('.win')!.remove())
  await expect.poll(ringedWords).toBe('Laden')

  // a mouse needs no ring, until the controller is taken up again
  await page.mouse.click(20, 590)
  await pause()
  expect(await ringedWords()).toBeUndefined()
  await pad.press(page, 'down')
  await expect.poll(ringedWords).toBe('Neues Spiel')
})

test('holding a free button reaches the buttons on the screen', async () => {
  page = await openPage(context, game('<button style="margin: 20px">Tasche</button>'))
  await pad.hold(page, 'l3')
  await expect.poll(ringedWords).toBe('Tasche')
  expect(await page.locator('.lx-pad-tip').isVisible()).toBe(true)
  await pad.hold(page)
  await pad.press(page, 'a')
  expect(await heard()).toEqual(['Tasche'])
  await pad.press(page, 'b')
  expect(await ringedWords()).toBeUndefined()
  expect(await page.locator('.lx-pad-tip').isVisible()).toBe(false)
})
