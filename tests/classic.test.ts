/** The classic edition, played in a browser as players do. */
import { createHash } from 'node:crypto'
import type { Page } from 'playwright-core'
import { beforeAll, expect, test } from 'vitest'
import type {} from '../cloud/shared/cloud-script.ts'
import { make } from '../pukari/classic/src/rules/creature.ts'
import { blankSave, type LegacySave } from '../pukari/classic/src/save/record.ts'
import { keys } from '../pukari/src/logic/save/keys.ts'
import { migrateV1 } from '../pukari/src/logic/save/legacy.ts'
import { hammer, middleOf } from '../pukari/tools/thumb.ts'
import { plugIn } from './pad.ts'
import { type Device, type Site, startSite } from './site.ts'

let site: Site
beforeAll(async () => {
  site = await startSite()
})

const SLOT = keys.legacy(1)

async function newDevice(save?: Partial<LegacySave>): Promise<Device> {
  const device = await site.newDevice({ viewport: { width: 320, height: 180 }, blind: true })
  if (!save) return device
  await store(await device.open('/anmelden.html'), save)
  return device
}

/** Puts a game of somebody who knows the professor into the slot. */
const store = (page: Page, save: Partial<LegacySave>) =>
  page.evaluate(
    ([key, text]) => localStorage.setItem(key!, text!),
    [SLOT, JSON.stringify({ ...blankSave(), metProfessor: true, ...save })],
  )

async function open(device: Device): Promise<Page> {
  const page = await device.open('/pukari/classic/')
  await page.waitForSelector('#boot.ready', { timeout: 60_000 })
  return page
}

/** Pressed on the page itself: a busy machine draws too seldom for a mouse that waits until all is still. */
const press = (page: Page, label: string) =>
  page
    .locator('#options button:enabled, #bootbuttons button', { hasText: label })
    .first()
    .dispatchEvent('click')

const heading = (page: Page) => page.textContent('#title')
/** What is saved: nothing, or a game. */
const stored = async (page: Page): Promise<LegacySave | null> =>
  JSON.parse((await page.evaluate(key => localStorage.getItem(key), SLOT)) ?? 'null')

/** Goes on at another place, as if the player had walked there. */
async function goTo(device: Device, x: number, z: number): Promise<Page> {
  await device.page.evaluate(
    ([key, place]) => {
      const save = JSON.parse(localStorage.getItem(key as string)!)
      localStorage.setItem(key as string, JSON.stringify({ ...save, ...(place as object) }))
    },
    [SLOT, { x, z }],
  )
  const page = await open(device)
  await page.locator('#continue').dispatchEvent('click')
  return page
}

/** Uses what is near, and waits until a dialog of that name shows. */
async function use(page: Page, action: string, dialog: string): Promise<void> {
  await expect.poll(() => page.textContent('#interact')).toContain(action)
  await page.keyboard.press('e')
  await expect.poll(() => heading(page)).toContain(dialog)
}

async function winBattle(page: Page): Promise<void> {
  for (let turn = 0; turn < 40; turn++) {
    await press(page, 'Kampf')
    await page.locator('#options button:enabled').first().dispatchEvent('click')
    if ((await heading(page)) === 'Gewonnen!') return
  }
  throw new Error(`The battle goes on: ${await page.textContent('#card')}`)
}

test('a new game begins with the professor and a ball, and is saved from its first creature on', async () => {
  const device = await newDevice()
  const page = await open(device)
  expect(await stored(page)).toBeNull()
  await press(page, 'Abenteuer beginnen')
  expect(await heading(page)).toBe('Kapitel 1 · Der Ruf der Lichter')
  // the button in focus takes the space bar
  await page.keyboard.press('Space')
  expect(await stored(page)).toBeNull()
  await use(page, 'Professor', 'Professor Ulme · Sonnenhain')
  // so that a game that is still on its way finds the place free
  expect(await stored(page)).toBeNull()

  await store(page, {})
  await goTo(device, 2.3, 15)
  await page.keyboard.press('Escape')
  await use(page, 'Ball wählen', 'Starter-Pukari: Samenling')
  await press(page, 'Ja, Samenling wählen')
  expect(await stored(page)).toMatchObject({
    team: [{ id: 'samenling', lv: 5, hp: 19 }],
    dex: { samenling: 2 },
  })
  expect(device.errors).toEqual([])
})

test('it starts on older phones, which round no corners and list controllers in their own way', async () => {
  const device = await newDevice()
  await device.context.addInitScript(() => {
    Reflect.deleteProperty(CanvasRenderingContext2D.prototype, 'roundRect')
    Object.assign(navigator, { getGamepads: () => ({ length: 0 }) })
  })
  await open(device)
  expect(device.errors).toEqual([])
})

test('the page asks for its own version of the game, not for one that the browser has kept', async () => {
  const served = async (file: string) => (await fetch(`${site.url}/pukari/classic/${file}`)).text()
  const digest = createHash('sha256')
    .update(await served('game.js'))
    .digest('hex')
  expect(await served('')).toContain(`game.js?v=${digest.slice(0, 8)}`)
})

test('a game played to the second seal goes on in the new edition', async () => {
  const device = await newDevice({
    team: [make('panzerlon', 40), make('form_0_1', 30)],
    x: -57,
    z: -45,
    puzzles: { 1: true },
    quests: { Moosbach: true },
  })
  await goTo(device, -57, -45)
  await use(device.page, 'Rätsel', 'Siegelrätsel · Moostal')
  await press(device.page, 'Stern')
  for (const [x, leader] of [
    [-51, 'Fels-Fiete'],
    [-17, 'Perla'],
  ] as const) {
    const page = await goTo(device, x, -49)
    await use(page, 'Arena', `Arena: ${leader}`)
    await press(page, 'Kämpfen')
    expect(await page.textContent('#card')).toContain('Arena-Herausforderung')
    await winBattle(page)
    await press(page, 'Weiter')
  }
  const save = await stored(device.page)
  expect(save).toMatchObject({ badges: 2, wins: 2, visited: { 'Fels-Fiete': true, Perla: true } })
  expect(migrateV1(save)).toMatchObject({
    badges: 2,
    coins: save!.coins,
    team: [{ id: 'panzerlon' }, { id: 'form_0_1' }],
    quests: { q0_mira: { done: true } },
    puzzles: { 'region:0': true, 'region:1': true },
  })
  expect(device.errors).toEqual([])
})

test('a device that only opens the page leaves the game of the other alone', async () => {
  const phone = await newDevice({ team: [make('glutdrach', 50)], badges: 9 })
  const desktop = await newDevice()
  const sync = (page: Page) => page.evaluate(() => VelmoraCloud!.sync(false, true))
  const badgesOn = async (page: Page) => (await stored(page).catch(() => null))?.badges
  await phone.signIn('Classic')
  await sync(await open(phone))
  // two pages that draw would slow each other down
  await phone.open('/anmelden.html')

  await desktop.signIn('Classic')
  const opened = await open(desktop)
  // the page may start again with what has arrived
  await expect.poll(() => badgesOn(opened), { timeout: 40_000 }).toBe(9)
  await expect
    .poll(() =>
      sync(opened).then(
        () => true,
        () => false,
      ),
    )
    .toBe(true)
  await desktop.open('/anmelden.html')

  const again = await open(phone)
  await sync(again)
  expect(await badgesOn(again)).toBe(9)
})

test('two steps on a new device take nothing from the game that is still on its way', async () => {
  const phone = await newDevice({ team: [make('glutdrach', 50)], badges: 9 })
  await phone.signIn('Mara')
  const sync = (page: Page) => page.evaluate(() => VelmoraCloud!.sync(false, true))
  await sync(await open(phone))
  await phone.context.close()

  const desktop = await newDevice()
  await desktop.signIn('Mara')
  let answer = () => {}
  const patience = new Promise<void>(done => {
    answer = done
  })
  await desktop.context.route('**/cms/api.php?action=saves_get*', route =>
    patience.then(() => route.continue()),
  )
  const page = await open(desktop)
  await press(page, 'Abenteuer beginnen')
  await press(page, 'Abenteuer beginnen')
  await page.keyboard.down('a')
  await page.waitForTimeout(3000)
  await page.keyboard.up('a')
  expect(await stored(page)).toBeNull()

  answer()
  await expect.poll(async () => (await stored(page))?.badges, { timeout: 40_000 }).toBe(9)
  await page.keyboard.down('d')
  await expect.poll(() => page.textContent('#badge'), { timeout: 40_000 }).toBe('✦ 9/16')
  await page.keyboard.up('d')
  expect((await stored(page))?.badges).toBe(9)
})

test('of two tabs neither writes over what the other one has played', async () => {
  const device = await newDevice({ team: [make('quappi', 9), make('felsling', 9), make('glutdrach', 9)] })
  const lead = async (page: Page, name: string) => {
    await page.locator('#continue').dispatchEvent('click')
    await page.locator('#team').dispatchEvent('click')
    await press(page, `${name} führen`)
  }
  const first = await open(device)
  const second = await device.context.newPage()
  await second.goto('/pukari/classic/')
  await second.waitForSelector('#boot.ready', { timeout: 60_000 })
  const leader = async () => (await stored(first))?.team[0]?.id

  await lead(second, 'Felsling')
  await lead(first, 'Glutdrach')
  await expect.poll(() => heading(first)).toBe('Anderswo weitergespielt')
  expect(await leader()).toBe('felsling')
  await press(first, 'Hier weiterspielen')
  expect(await leader()).toBe('glutdrach')
})

test('pressing once too often begins no new game', async () => {
  const device = await newDevice({ team: [make('glutdrach', 50)], badges: 9 })
  const page = await open(device)
  await page.focus('#newgame')
  for (const question of ['Neues Abenteuer?', 'Pukari · Pause']) {
    await page.keyboard.press('Enter')
    expect(await heading(page)).toBe(question)
  }
  // here the yes comes right under the thumb, which taps for longer than anybody needs to read
  await page.setViewportSize({ width: 320, height: 520 })
  await open(device)
  await hammer(page, await middleOf(page, '#newgame'), 11)
  expect(await heading(page)).toBe('Neues Abenteuer?')
  expect((await stored(page))?.badges).toBe(9)
})

test('a hurried thumb fights on, but wastes no potion and leaves no result unread', async () => {
  const page = await goTo(await newDevice({ team: [make('panzerlon', 60)] }), -8, 33)
  await page.setViewportSize({ width: 390, height: 664 })
  await use(page, 'Trainer', 'Trainerin Jule')
  await press(page, 'Herausforderung annehmen')
  await hammer(page, await middleOf(page, '#options button:nth-child(2)'), 4)
  expect(await heading(page)).toBe('Fangbeutel')
  await press(page, 'Zurück')
  await hammer(page, await middleOf(page, '#options button'), 6)
  expect(await heading(page)).toBe('Gewonnen!')
})

test('a hurried thumb raises a number step by step, but takes one creature at a time', async () => {
  const twins = () => [make('quappi', 9), make('quappi', 9)]
  const page = await goTo(await newDevice({ team: twins(), box: twins() }), 0, 6)
  await page.setViewportSize({ width: 390, height: 664 })
  await page.keyboard.press('Escape')
  await press(page, 'Steuerung')
  await hammer(page, await middleOf(page, 'button:text("Joystickgröße: 126px")'), 3)
  expect(await page.textContent('#options')).toContain('Joystickgröße: 168px')
  await page.keyboard.press('Escape')
  await page.locator('#team').dispatchEvent('click')
  await press(page, 'Lager verwalten')
  await hammer(page, await middleOf(page, 'button:text("Aufnehmen: Quappi")'), 3)
  expect(await page.locator('button', { hasText: 'Aufnehmen' }).count()).toBe(1)
})

test('an imported file brings a game, and no markup', async () => {
  const page = await goTo(await newDevice({ team: [make('quappi', 9)] }), 0, 6)
  await page.keyboard.press('Escape')
  expect(await page.locator('#options button').count()).toBe(16)
  const picker = page.waitForEvent('filechooser')
  await press(page, 'Spielstand importieren')
  const state = { ...blankSave(), team: [make('felsling', 9)], league: '<img src=x onerror="hacked=1">' }
  const file = { format: 'pukari-save', version: 1, created: '', state }
  await (await picker).setFiles({
    name: 'pukari-spielstand.json',
    mimeType: 'application/json',
    buffer: Buffer.from(JSON.stringify(file)),
  })
  await expect.poll(() => page.textContent('#message')).toBe('Spielstand erfolgreich wiederhergestellt.')
  expect((await stored(page))?.team[0]?.id).toBe('felsling')
  await page.keyboard.press('Escape')
  await press(page, 'Reiseführer')
  expect(await page.textContent('#desc')).toContain('Sternenliga: 0/5')
  expect(await page.locator('#desc img').count()).toBe(0)
})

test('the land is drawn in few steps, and fifty turns of a battle leave nothing behind', async () => {
  const device = await newDevice({ team: [make('panzerlon', 60), make('felsling', 60)] })
  await device.context.addInitScript(() => {
    const counts = { draws: 0, buffers: 0 }
    const gl = WebGL2RenderingContext.prototype as unknown as Record<string, (...rest: unknown[]) => unknown>
    const count = (name: string, what: keyof typeof counts, by: number) => {
      const original = gl[name]!
      gl[name] = function (...rest) {
        counts[what] += by
        return original.apply(this, rest)
      }
    }
    for (const name of ['drawElements', 'drawArrays', 'drawElementsInstanced', 'drawArraysInstanced']) {
      count(name, 'draws', 1)
    }
    count('createBuffer', 'buffers', 1)
    count('deleteBuffer', 'buffers', -1)
    Object.assign(globalThis, { counts })
  })
  const page = await goTo(device, -8, 33)
  const frame = () =>
    page.evaluate(async () => {
      const { counts } = globalThis as unknown as { counts: { draws: number; buffers: number } }
      await new Promise(requestAnimationFrame)
      const before = counts.draws
      await new Promise(requestAnimationFrame)
      return { draws: counts.draws - before, buffers: counts.buffers }
    })
  await frame()
  expect((await frame()).draws).toBeLessThanOrEqual(150)

  await use(page, 'Trainer', 'Trainerin Jule')
  await press(page, 'Herausforderung annehmen')
  const swap = (turns: number) =>
    page.evaluate(async left => {
      const option = (label: string) =>
        [...document.querySelectorAll<HTMLButtonElement>('#options button:enabled')].find(button =>
          button.textContent.includes(label),
        )!
      while (left-- > 0) {
        option('Pukaris').click()
        option('KP').click()
        await new Promise(requestAnimationFrame)
      }
    }, turns)
  await swap(2)
  const { buffers } = await frame()
  await swap(50)
  expect(await heading(page)).toBe('Wilde Begegnung')
  expect((await frame()).buffers).toBe(buffers)
})

test('a controller leads into the game and through its menus', async () => {
  const device = await newDevice({ team: [make('quappi', 9), make('felsling', 9)] })
  const pad = await plugIn(device.context)
  const page = await open(device)
  await pad.press(page, 'start')
  await pad.press(page, 'y')
  expect(await heading(page)).toBe('Dein Pukari-Team')
  await pad.press(page, 'down', 'a')
  expect((await stored(page))?.team[0]?.id).toBe('felsling')
  await pad.tilt(page, 1, 0, 0, 0)
  await expect.poll(async () => (await stored(page))!.x, { timeout: 40_000 }).toBeGreaterThan(3)
})

test('a page without its 3D library says so', async () => {
  const device = await newDevice()
  await device.context.route('**/lib/three.js', route => route.abort())
  const page = await device.open('/pukari/classic/')
  await expect.poll(() => heading(page)).toBe('Die 3D-Welt konnte nicht geladen werden')
  expect(await page.textContent('#desc')).toContain('Die 3D-Bibliothek dieser Seite konnte nicht')
  expect(await page.locator('#options button').isVisible()).toBe(true)
})
