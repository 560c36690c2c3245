/** What the shared scripts do for games that know little or nothing of them. */
import type { Page } from 'playwright-core'
import sharp from 'sharp'
import { beforeAll, expect, test } from 'vitest'
import type {} from '../cloud/shared/board.ts'
import type {} from '../lib/sdxfx.ts'
import type {} from '../runtime/gamekit.ts'
import { type Device, type Site, startSite } from './site.ts'

let site: Site
beforeAll(async () => {
  site = await startSite()
})

const phone = { viewport: { width: 390, height: 700 }, hasTouch: true, isMobile: true }
const television = { viewport: { width: 480, height: 270 } }

/** Listens to the fireflies until it is the player's turn, and sings what they sang. */
async function singAlong(page: Page): Promise<void> {
  const song = await page.evaluate(async () => {
    const heard: number[] = []
    const fireflies = [...document.querySelectorAll('.firefly')]
    const watcher = new MutationObserver(changes => {
      for (const { target, oldValue } of changes) {
        const firefly = target as Element
        const begins = firefly.classList.contains('sings') && !oldValue?.includes('sings')
        if (begins) heard.push(fireflies.indexOf(firefly))
      }
    })
    watcher.observe(document.getElementById('meadow')!, {
      subtree: true,
      attributeFilter: ['class'],
      attributeOldValue: true,
    })
    document.getElementById('start')!.click()
    while (document.body.dataset['turn'] !== 'player') await new Promise(done => setTimeout(done, 30))
    watcher.disconnect()
    return heard
  })
  const keys = ['ArrowUp', 'ArrowLeft', 'ArrowRight', 'ArrowDown']
  for (const note of song) await page.keyboard.press(keys[note]!)
}

test('a score that a game merely saves reaches the leaderboard and the achievements', async () => {
  const [mara, jonas] = await Promise.all([site.newDevice(phone), site.newDevice(phone)])
  await mara.signIn('Mara')
  await jonas.signIn('Jonas')
  const hers = await mara.open('/ranglisten.html?game=gluehwuermchen')
  await hers.getByLabel('Spitzname').fill('Fuchsfell')
  await hers.getByRole('button', { name: 'Bestwerte öffentlich zeigen' }).click()
  await hers.getByText('✓ Freigegeben.').waitFor()

  const game = await mara.open('/gluehwuermchen/')
  await singAlong(game)
  await game.getByText('Erstes Lied!').waitFor()
  // leaving the game sends what is new
  const achievements = await mara.open('/erfolge.html')
  await achievements.getByText('Glühwürmchen').first().waitFor()

  const rows = async () => {
    const page = await jonas.open('/ranglisten.html?game=gluehwuermchen')
    await page.locator('#list > li').first().waitFor()
    return page.locator('#list > li').allInnerTexts()
  }
  await expect.poll(rows, { timeout: 20_000 }).toEqual(['Fuchsfell\n10 Punkte'])
  expect([...mara.errors, ...jonas.errors]).toEqual([])
})

test('records are sent while a busy device plays, and when its player leaves right after one', async () => {
  const [tablet, phone] = [await site.newDevice(), await site.newDevice()]
  await tablet.signIn('Aylin')
  // no frame of the game leaves it any time
  await tablet.context.addInitScript(() => {
    window.requestIdleCallback = (run, { timeout } = {}) => (timeout ? setTimeout(run, timeout) : 0)
  })
  const game = await tablet.open('/gluehwuermchen/')
  const save = (best: number, nights: number) =>
    game.evaluate(
      text => localStorage.setItem('gluehwuermchen.stand', text),
      JSON.stringify({ best, nights }),
    )
  await game.waitForFunction(() => globalThis.VelmoraBoard)
  await game.evaluate(() => VelmoraBoard!.saveProfile(true, 'Leuchtkäfer'))

  const page = await phone.open('/ranglisten.html')
  const seen = () =>
    page.evaluate(async () => {
      const { query, REG } = VelmoraBoard!
      const boards = REG['gluehwuermchen']!.map(board => query('gluehwuermchen', board))
      const rows = (await Promise.all(boards)).map(list => list.filter(({ n }) => n === 'Leuchtkäfer'))
      return rows.map(([row]) => row?.s)
    })
  await save(20, 2)
  await expect.poll(seen, { timeout: 30_000 }).toEqual([20, 2])

  await save(30, 3)
  await game.evaluate(() => location.assign('/impressum.html'))
  await expect.poll(seen).toEqual([30, 3])
})

test('telephones dance on the television that they were invited to', async () => {
  const stage = await site.newDevice(television)
  await stage.page.clock.install()
  const floor = await stage.open('/tanzboden/?tv=1')
  const invitation = floor.locator('#invitation')
  await invitation.locator('svg').waitFor({ timeout: 30_000 })
  const address = new URL((await invitation.getAttribute('data-address'))!)

  const join = async (): Promise<Device> => {
    const device = await site.newDevice(phone)
    const page = await device.open(address.pathname + address.search)
    await page.getByText('Schau auf den großen Bildschirm').waitFor({ timeout: 30_000 })
    return device
  }
  const [one, two] = [await join(), await join()]
  const players = () => floor.locator('#players li').allInnerTexts()
  await expect.poll(players).toHaveLength(2)

  // the first step waits until both have answered, which takes a busy machine longer than players get
  await floor.clock.pauseAt(Date.now() + 60_000)
  await floor.locator('#music').dispatchEvent('click')
  await floor.clock.fastForward(2000)
  const step = Number(await floor.locator('#stage').getAttribute('data-step'))
  const press = ({ page }: Device, button: number) =>
    page
      .locator('#steps button')
      .nth(button % 4)
      .dispatchEvent('click')
  await Promise.all([press(one, step), press(two, step + 1)])
  await one.page.getByText(/^\+\d+!$/).waitFor()
  await two.page.getByText('Das war ein anderer Schritt.').waitFor()
  await expect.poll(async () => (await players())[0]).toMatch(/^\w+ \d+$/)

  await two.context.close()
  await expect.poll(players, { timeout: 30_000 }).toHaveLength(1)
  expect([...stage.errors, ...one.errors]).toEqual([])
})

test.each([
  ['deep in a bar', '<div id="game"><div class="top"><p><button id="bSnd">Ton</button></p></div></div>'],
  ['nowhere', '<canvas></canvas>'],
])(
  "a host is heard in a game whose sound button is %s, and the player's first press fills the screen",
  async (_, game) => {
    const { context, page, errors } = await site.newDevice(television)
    const voiceScript = '<script src="/runtime/show-voice.js"></script>'
    const html = `<!doctype html><title>Show</title>${game}<p id="hostTxt"></p>
    ${voiceScript}${voiceScript}<script src="/runtime/gamekit.js"></script>`
    await context.route('**/show/', route =>
      route.fulfill({ contentType: 'text/html; charset=utf-8', body: html }),
    )
    await page.goto('/show/')
    const voice = page.getByRole('button', { name: 'Moderationsstimme' })
    await voice.click()
    expect([
      await voice.getAttribute('aria-pressed'),
      await page.evaluate('VelmoraShowVoice.isEnabled()'),
    ]).toEqual(['false', false])
    await page.evaluate(() => {
      LudovistaKit!.fullscreenOnInput()
      // as the controller layer does
      dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }))
    })
    await page.keyboard.press('ArrowUp')
    await page.waitForFunction(() => document.fullscreenElement)
    expect(errors).toEqual([])
  },
)

/** Three ways to lay a HUD over the picture. */
const layouts = {
  after: ['<style>#hud { position: absolute; top: 0; left: 0 }</style>', '', hud()],
  before: ['<style>#hud { position: fixed; top: 0; left: 0 }</style>', `${hud()}<main>`, '</main>'],
  grid: ['<style>body { display: grid } body > * { grid-area: 1 / 1 }</style>', '', hud()],
} as const

function hud(): string {
  return '<div id="hud" style="width: 20px; height: 20px; background: #f00"></div>'
}

/**
 * A game with a slow start: white, then black, then nothing, where the green page shows through; a red HUD
 * lies over its corner. Its last callback draws, and its clock runs evenly however busy the machine is.
 */
const picture = (layout: keyof typeof layouts) => `<!doctype html><meta charset="utf-8"><title>Bild</title>
  <style>body { margin: 0; background: #0f0 } canvas { display: block }</style>
  <script>
    const ask = requestAnimationFrame.bind(window)
    let time = 0
    window.requestAnimationFrame = callback => ask(() => callback((time += 16.7)))
  </script>
  <script src="/lib/sdxfx.js"></script>
  ${layouts[layout][0]}${layouts[layout][1]}<canvas width="320" height="200"></canvas>${layouts[layout][2]}
  <script>
    const gl = document.querySelector('canvas').getContext('webgl')
    let frames = 0
    function think() {
      requestAnimationFrame(think)
      requestAnimationFrame(draw)
    }
    function draw() {
      if (++frames < 50) return
      gl.disable(gl.SCISSOR_TEST)
      gl.clearColor(0, 0, 0, 0)
      gl.clear(gl.COLOR_BUFFER_BIT)
      gl.enable(gl.SCISSOR_TEST)
      for (const [x, grey] of [[0, 1], [100, 0]]) {
        gl.scissor(x, 0, 100, 200)
        gl.clearColor(grey, grey, grey, 1)
        gl.clear(gl.COLOR_BUFFER_BIT)
      }
    }
    think()
  </script>`

test('the overlay smooths the edges of a game and changes nothing else', async () => {
  const device = await site.newDevice({ viewport: { width: 320, height: 200 } })
  await device.context.route('**/bild.html*', route => {
    const layout = new URL(route.request().url()).searchParams.get('layout') as keyof typeof layouts
    return route.fulfill({ contentType: 'text/html; charset=utf-8', body: picture(layout) })
  })
  const pixels = async (page: Page) => {
    const { data, info } = await sharp(await page.screenshot())
      .removeAlpha()
      .raw()
      .toBuffer({ resolveWithObject: true })
    const at = (x: number, y: number) => [
      ...data.subarray((y * info.width + x) * 3, (y * info.width + x) * 3 + 3),
    ]
    return {
      hud: at(10, 10),
      white: at(60, 100),
      black: at(150, 100),
      through: at(260, 100),
      // sharp in the game
      smooth: at(99, 100)[0]! < 245 && at(100, 100)[0]! > 10,
    }
  }
  const drawn = { hud: [255, 0, 0], white: [255, 255, 255], black: [0, 0, 0], through: [0, 255, 0] }

  const page = await device.open('/bild.html?layout=after&fx=0')
  await expect.poll(() => pixels(page)).toEqual({ ...drawn, smooth: false })
  for (const layout of ['before', 'after', 'grid']) {
    await device.open(`/bild.html?layout=${layout}`)
    await expect.poll(() => pixels(page), { message: layout }).toEqual({ ...drawn, smooth: true })
  }
  expect(await page.evaluate(() => __sdxFx!.state)).toBe('an')

  // phones take the drawing contexts of pages in the background
  await page.evaluate(() => {
    const copy = document.querySelector<HTMLCanvasElement>('[aria-hidden]')!
    const taking = copy.getContext('webgl')!.getExtension('WEBGL_lose_context')!
    Object.assign(globalThis, { taking })
    taking.loseContext()
  })
  await expect.poll(() => pixels(page)).toEqual({ ...drawn, smooth: false })
  await page.evaluate('taking.restoreContext()')
  await expect.poll(() => pixels(page)).toEqual({ ...drawn, smooth: true })
})
