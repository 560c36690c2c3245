/** The ring that takes a player on the sofa through pages without any support for controllers. */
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
    // the ring is where it belongs at once
    reducedMotion: 'reduce',
  })
  pad = await plugIn(context)
  return () => context.close()
})

const ringedId = async () => (await ringed(page))?.id

const clicked = () => page.evaluate('globalThis.clicked?.splice(0) ?? []')

/** Notes the ids of what is clicked. */
const noting = `<script>
  globalThis.clicked = []
  addEventListener('click', ({ target }) => clicked.push(target.closest('[id]')?.id))
</script>`

test('the first press only shows the ring, the next ones move it and press', async () => {
  page = await openPage(
    context,
    // as old games fit themselves to the screen
    `<style>body { zoom: 1.5 }</style><header><a id="out" href="/">Alle Spiele</a></header>
    <button id="google">Mit Google anmelden</button>
    <input id="name" /><button id="play">Spielen</button><button id="options">Optionen</button>${noting}`,
  )
  await pad.press(page, 'down')
  expect(await ringedId()).toBe('play')
  await pad.press(page, 'right', 'right', 'a')
  expect(await clicked()).toEqual(['options'])
  await pad.press(page, 'up', 'up')
  expect(await ringedId()).toBe('out')
})

test("a game's picture is no button, and stays in its place", async () => {
  page = await openPage(
    context,
    `<style>body { margin: 0; overflow: hidden } canvas { width: 800px; height: 1000px }</style>
    <div tabindex="0"><canvas tabindex="0"></canvas></div>${noting}
    <script>addEventListener('keydown', ({ code }) => clicked.push(code))</script>`,
  )
  await pad.press(page, 'down', 'a')
  expect(await clicked()).toEqual(['ArrowDown', 'Enter'])
  expect([await ringedId(), await page.evaluate('scrollY')]).toEqual([undefined, 0])
})

test('everything in sight can be reached, and nothing else', async () => {
  const rows = Array.from({ length: 9 }, (_, at) => `<button id="row${at}">Platz ${at + 1}</button>`).join('')
  page = await openPage(
    context,
    `<style>
      body { margin: 0 } main { height: 1500px }
      #list { height: 120px; width: 300px; overflow: auto } #list button { display: block; height: 40px }
      .card { cursor: pointer; width: 300px; height: 90px; margin: 10px; background: #eee }
      #faded { opacity: 0 } #dead { pointer-events: none } #veiled { position: absolute; z-index: -1; top: 0 }
      label > input { position: absolute; opacity: 0 } nav { position: fixed; bottom: 0; height: 50px; width: 100% }
    </style>
    <main>
      <div id="list">${rows}</div>
      <button id="faded">Weg</button><button id="dead">Bild</button><button id="off" disabled>Aus</button>
      <span data-pad-skip><button id="skipped">Nicht</button></span>
      <div class="card" id="card">Fenro <button id="delete">Löschen</button></div>
      <label id="sound"><input type="checkbox" /> Ton</label>
      <input type="range" id="volume" max="4" value="2" />
      <p style="margin-top: 800px"><button id="late">Ganz unten</button></p>
    </main>
    <nav><button id="home">Start</button><button id="help">Hilfe</button></nav>`,
  )
  const reached = new Set<string | undefined>()
  for (const [way, steps] of [['down', 17] as const, ['right', 1] as const, ['up', 17] as const]) {
    for (let step = 0; step < steps; step++) {
      await pad.press(page, way)
      reached.add(await ringedId())
    }
  }
  reached.delete(undefined)
  expect([...reached].sort()).toEqual(
    [
      ...Array.from({ length: 9 }, (_, at) => `row${at}`),
      ...['card', 'delete', 'sound', 'volume', 'late', 'home', 'help'],
    ].sort(),
  )
})

test('B presses the button that leads back, unless the page has closed the window itself', async () => {
  const win = `<div id="win" style="position: fixed; inset: 150px 200px; background: #ddd">
    <button id="reset">Einstellungen zurücksetzen</button><button id="back">Zurück</button></div>${noting}`
  page = await openPage(context, win)
  await pad.press(page, 'b')
  await expect.poll(clicked).toEqual(['back'])

  page = await openPage(
    context,
    `${win}<script>
      // games that read the controller themselves are a little later than the layer
      addEventListener('keydown', () => setTimeout(() => document.getElementById('win').remove(), 50))
    </script>`,
  )
  await pad.press(page, 'b')
  await page.waitForTimeout(300)
  expect(await clicked()).toEqual([])
})

test('in a window that has opened, its main button is selected', async () => {
  page = await openPage(
    context,
    `<button id="open" onclick="win.showModal()">Shop</button>
    <dialog id="win"><button id="no">Abbrechen</button><button id="buy">Kaufen</button>
    <button id="on" onclick="win.close()">Weiter</button></dialog>${noting}`,
  )
  await pad.press(page, 'down', 'a')
  await expect.poll(ringedId).toBe('on')
  await pad.press(page, 'a')
  expect(await clicked()).toEqual(['open', 'on'])
})

test('the ring comes back from a window that closes', async () => {
  page = await openPage(
    context,
    `<button id="first">Spielen</button><button id="rename" onclick="win.showModal()">Namen ändern</button>
    <dialog id="win"><input autofocus id="name" value="Mara" />
    <button id="no" onclick="win.close()">Abbrechen</button></dialog>${noting}`,
  )
  for (const way of [['right', 'a'], ['b']] as const) {
    await pad.press(page, 'down', 'right', 'a')
    await expect.poll(ringedId).toBe('name')
    await pad.press(page, ...way)
    await expect.poll(ringedId).toBe('rename')
  }
})

test('up and down leave out no entry of a list, on whichever side its buttons are', async () => {
  const entries = ['start', 'start', 'end', 'end', 'start', 'end'].map(
    (side, at) =>
      `<li style="align-self: flex-${side}"><p>Hallo!</p><button id="entry${at}">Melden</button></li>`,
  )
  page = await openPage(
    context,
    `<button id="room">Raum</button>
    <ol style="display: flex; flex-direction: column; height: 200px; overflow: auto">${entries.join('')}</ol>
    <button id="send">Senden</button>`,
  )
  await page.evaluate(() => document.querySelector('ol')!.scrollTo(0, 900))
  const way: unknown[] = []
  await page.evaluate(() => LudovistaPad!.focus(document.getElementById('send')))
  for (let step = 0; step < 7; step++) {
    await pad.press(page, 'up')
    way.push(await ringedId())
  }
  expect(way).toEqual(['entry5', 'entry4', 'entry3', 'entry2', 'entry1', 'entry0', 'room'])
})

test('the ring stays on its target when the stick and the cross are used together', async () => {
  page = await openPage(context, '<button id="play">Spielen</button><button id="options">Optionen</button>')
  await pad.tilt(page, 0, 1)
  await pad.press(page, 'down')
  expect(await ringedId()).toBe('play')
})

test('sliders and lists change where they stand', async () => {
  page = await openPage(
    context,
    `<input type="range" id="volume" max="10" value="5" /><br />
    <input type="range" max="10" step="any" value="5" /><br />
    <select id="size"><option>S</option><option disabled>M</option><option>L</option></select>
    <script>
      const changes = []
      addEventListener('change', ({ target }) => changes.push(target.value))
    </script>`,
  )
  await pad.press(page, 'down', 'right', 'left', 'left', 'down', 'right', 'down', 'a', 'a')
  expect(await page.evaluate('changes')).toEqual(['6', '5', '4', '5.5', 'L', 'S'])
})

test('the right stick scrolls what the ring is in, and turns the wheel where a game scrolls itself', async () => {
  page = await openPage(
    context,
    `<style>html, div { scroll-behavior: smooth } div { height: 200px; overflow: auto } p { height: 900px }</style>
    <div id="list"><button>Erster</button><p></p></div><p></p>
    <script>
      let wheel = 0
      addEventListener('wheel', ({ deltaY }) => { wheel += deltaY })
    </script>`,
  )
  const places = () => page.evaluate('[document.getElementById("list").scrollTop, scrollY, wheel]')
  await pad.press(page, 'down')
  await pad.tilt(page, 0, 0, 0, 1)
  await expect.poll(places).toEqual([expect.any(Number), 0, expect.any(Number)])
  await page.waitForFunction('wheel > 100')
  await pad.tilt(page)
  const [list, rest] = (await places()) as number[]
  expect([list, rest]).toEqual([await page.evaluate('list.scrollHeight - list.clientHeight'), 0])
})
