/** The interface's core and the pause menu, on the page that shows screens without the game behind them. */
import type { Page } from 'playwright-core'
import { beforeAll, expect, test } from 'vitest'
import type { BattleScene } from '../pukari/src/game/battle-scene.ts'
import type { StandIn } from '../pukari/src/tools/screens/stand-in.ts'
import type { LiveScreen } from '../pukari/src/ui/live-screen.ts'
import { hammer, middleOf, type Place } from '../pukari/tools/thumb.ts'
import { type Device, frames, type Site, startSite } from './site.ts'

declare const __battle: BattleScene
declare const __pukari: StandIn

let site: Site

beforeAll(async () => {
  site = await startSite()
})

async function open(query: string): Promise<{ device: Device; page: Page }> {
  const device = await site.newDevice({ viewport: { width: 800, height: 400 }, blind: true })
  const page = await device.open(`/pukari/tools/screens.html?${query}`)
  await page.waitForFunction('globalThis.__ready')
  return { device, page }
}

async function openOnPhone(query: string): Promise<Page> {
  const phone = { viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true, blind: true }
  const page = await (await site.newDevice(phone)).open(`/pukari/tools/screens.html?${query}`)
  await page.waitForFunction('globalThis.__ready')
  return page
}

async function pressKey(page: Page, key: string): Promise<void> {
  await page.keyboard.press(key)
  await frames(page)
}

test('a browser that connects no devices says so, instead of blaming the internet', async () => {
  const device = await site.newDevice({ viewport: { width: 390, height: 844 } })
  await device.context.addInitScript('delete globalThis.RTCPeerConnection')
  const page = await device.open('/pukari/tools/screens.html?screen=online')
  await page.getByText('Dieser Browser kann sich nicht mit anderen Geräten verbinden.').waitFor()
  expect(await page.getByText('Raum eröffnen').count()).toBe(0)
  expect(device.errors).toEqual([])
})

const focused = (page: Page) => page.textContent('.focus')
const title = (page: Page) => page.textContent('.screen:last-of-type h2')
const tab = (page: Page) => page.textContent('.tab.active')

/** Each presses and lets go of one action of the game. */
const devices = {
  keyboard: async (page: Page) => {
    const keys = { confirm: 'e', back: 'Backspace', tabNext: ']', tabPrev: '[', right: 'ArrowRight' }
    return (action: keyof typeof keys) => pressKey(page, keys[action])
  },
  controller: async (page: Page) => {
    const buttons = { confirm: 1, back: 0, tabNext: 5, tabPrev: 4, right: 15 }
    await page.evaluate(() => {
      const pad = {
        id: 'Pad',
        index: 0,
        connected: true,
        mapping: 'standard',
        axes: [0, 0, 0, 0],
        buttons: Array.from({ length: 17 }, () => ({ pressed: false, touched: false, value: 0 })),
      }
      Object.assign(globalThis, { pad })
      navigator.getGamepads = () => [pad as unknown as Gamepad]
    })
    const hold = async (button: number, value: number) => {
      await page.evaluate(
        ([button, value]) => {
          const { pad } = globalThis as unknown as { pad: { buttons: object[] } }
          Object.assign(pad.buttons[button!]!, { pressed: value === 1, value })
        },
        [button, value],
      )
      await frames(page)
    }
    return async (action: keyof typeof buttons) => {
      await hold(buttons[action], 1)
      await hold(buttons[action], 0)
    }
  },
}

test.each(Object.entries(devices))('A %s alone works the whole pause menu', async (_, connect) => {
  const { device, page } = await open('screen=menu')
  const press = await connect(page)

  for (const next of ['Pukaribuch', 'Tasche', 'Quests', 'Karte', 'Trainer', 'Optionen', 'System', 'Team']) {
    await press('tabNext')
    await expect.poll(() => tab(page)).toBe(next)
  }
  await press('tabPrev')
  await expect.poll(() => tab(page)).toBe('System')
  await press('tabNext')

  await press('right')
  await expect.poll(() => focused(page)).toContain('Zuckli')
  await press('confirm')
  await expect.poll(() => title(page)).toBe('Zuckli · Lv 19')
  await press('confirm')
  expect(await page.evaluate(() => __pukari.save.team.map(m => m.id).slice(0, 2))).toEqual([
    'blitzi',
    'glutdrach',
  ])

  await press('back')
  await expect.poll(() => title(page)).toBe('Menü')
  await expect.poll(() => page.textContent('.card')).toContain('Zuckli')
  await press('back')
  await expect.poll(() => page.locator('.screen').count()).toBe(0)
  expect(device.errors).toEqual([])
})

test('The quest book knows a girl by her title', async () => {
  const { page } = await open('screen=menu&tab=team')
  await page.evaluate(() => {
    Object.assign(__pukari.save, { league: 5 })
    __pukari.save.player.gender = 'w'
  })
  await page.click('.tab:has-text("Quests")')
  await expect.poll(() => page.textContent('.chapter')).toContain('Du bist Sternenmeisterin!')
})

test('A setting can be changed several times in a row', async () => {
  const { page } = await open('screen=menu&tab=options&only=1')
  await page.click('[data-key=musicVolume-more]')
  for (let i = 0; i < 5; i++) await pressKey(page, 'e')
  expect(await page.evaluate(() => __pukari.settings.get('musicVolume'))).toBe(1)
  expect(await page.evaluate(() => __pukari.settings.get('adaptive'))).toBe(true)
})

test('A question stands before the menu: the menu waits, only its ✕ still closes it', async () => {
  const { page } = await open('screen=menu')
  const answer = page.evaluate(() =>
    __pukari.ui.ask('Wirklich?', ['Ja', 'Nein'], { cancelIndex: 1, focus: 1 }),
  )
  await page.waitForSelector('.choice')
  expect(await page.textContent('#dialog .focus')).toBe('Nein')
  await page.evaluate(() => document.querySelector<HTMLElement>('.card')!.click())
  expect(await page.locator('.screen').count()).toBe(1)
  await page.evaluate(() => document.querySelector<HTMLElement>('.close')!.click())
  expect(await page.locator('.screen').count()).toBe(0)
  await pressKey(page, 'Backspace')
  expect(await answer).toBe(1)
})

test('A press that has a sound of its own gets no second one', async () => {
  const { page } = await open('screen=camp')
  const heard = await page.evaluateHandle(() => {
    const names: string[] = []
    const { audio } = __pukari
    const play = audio.sfx.bind(audio)
    audio.sfx = (name, options) => {
      names.push(name)
      play(name, options)
    }
    return names
  })
  await page.hover('[data-key=pet]')
  await pressKey(page, 'e')
  await page.hover('.card:not(.focus)')
  await pressKey(page, 'e')
  expect(await heard.jsonValue()).toEqual(['heal', 'confirm'])
})

test('Escape shows which answer it means before it gives it', async () => {
  const { page } = await open('screen=toast')
  const answer = page.evaluate(() => __pukari.ui.ask('Fangen?', ['Ja', 'Freilassen'], { cancelIndex: 1 }))
  await page.waitForSelector('.choice')
  await pressKey(page, 'Escape')
  expect(await focused(page)).toBe('Freilassen')
  await page.waitForTimeout(500)
  await pressKey(page, 'Escape')
  expect(await answer).toBe(1)
})

test('A line that is still typed is shown whole first, and what clears the screens answers a question', async () => {
  const { page } = await open('screen=toast')
  const told = page.evaluate(() =>
    __pukari.ui.say([
      { who: 'Ulme', text: 'Ein langer Satz, der seine Zeit braucht, bis er ganz da steht.' },
    ]),
  )
  await page.waitForSelector('#dialog')
  await pressKey(page, 'e')
  expect(await page.textContent('.dlg .text span')).toContain('ganz da steht.')
  expect(await page.locator('#dialog').count()).toBe(1)
  // anywhere, not only on the words
  await page.mouse.click(20, 20)
  expect(await told).toBe(0)

  const asked = page.evaluate(() => __pukari.ui.ask('Bleibst du?', ['Ja', 'Nein'], { cancelIndex: 1 }))
  await page.waitForSelector('#dialog')
  await page.evaluate(() => __pukari.ui.clear())
  expect(await asked).toBe(1)
})

test('A code is typed with a controller’s keyboard, and cut at its length', async () => {
  const { page } = await open('screen=toast')
  const code = page.evaluate(() => __pukari.ui.textEntry({ value: ' AB', max: 5, digits: true }))
  for (const key of ['7', 'C', 'D']) await page.click(`.keyboard button:text-is("${key}")`)
  await page.click('.keyboard .done')
  expect(await code).toBe('AB7C')
})

test('The collection gets its figure back after an entry has closed', async () => {
  const { page } = await open('screen=menu&tab=dex')
  await page.click('.cell.caught')
  await page.waitForSelector('#dexview canvas')
  await pressKey(page, 'Backspace')
  await page.waitForSelector('#dexbig canvas')
  expect(await title(page)).toBe('Menü')
})

test('A creature that is shown leaps for joy when told to, also when its model has come late', async () => {
  const { page } = await open('screen=index&figures')
  const actions = await page.evaluate(async () => {
    const { preview } = __pukari
    preview.attach(document.body)
    const seen = []
    for (const id of ['samenling', 'hutzel']) {
      const creature = preview.showCreature(id)
      await creature.ready
      creature.play('happy', 1)
      preview.update(0.05)
      seen.push(creature.action)
    }
    return seen
  })
  expect(actions).toEqual(['happy', 'happy'])
})

test('The arrow keys also reach what can only be read', async () => {
  const { page } = await open('screen=dexentry')
  const last = page.locator('.entry > :last-child')
  const isInView = () => last.evaluate(text => text.getBoundingClientRect().bottom < innerHeight - 40)
  expect(await isInView()).toBe(false)
  for (let i = 0; i < 4; i++) await pressKey(page, 'ArrowDown')
  expect(await isInView()).toBe(true)
})

test('The bag keeps its place when the last piece of an item is used', async () => {
  const { page } = await open('screen=menu&tab=bag')
  const next = await page.evaluate(() => {
    const { bag, team } = __pukari.save
    bag['trank'] = 1
    team[0]!.hp = 1
    return document.querySelector('[data-key=trank] + .row')!.textContent
  })
  await page.click('[data-key=trank]')
  await page.click('.small .card')
  await expect.poll(() => focused(page)).toBe(next)
})

test('Whoever grew up in the Pension may evolve when fetched, and is in the save before anybody asks', async () => {
  const page = await openOnPhone('screen=daycare')
  await page.evaluate(() => {
    const { save, ui } = __pukari
    const m = Object.assign(save.team.pop()!, { id: 'glutzahn', lv: 70 })
    save.daycare.mons = [{ m, steps: 90, startLv: 69 }]
    ;(ui.top as LiveScreen).redraw()
    __pukari.processGrowth = async ({ uid }, growth) => {
      const stored = __pukari.store.load(1).save!.team.some(one => one.uid === uid)
      document.title = `${stored} ${JSON.stringify(growth)}`
    }
  })
  await page.tap('.mon')
  await page.tap('.choice')
  await expect.poll(() => page.title()).toMatch(/^true .*"type":"evolve"/)
})

test('on the way up through the shop, what is bought can be seen', async () => {
  const { page } = await open('screen=shop')
  const seen = () =>
    page.evaluate(() => {
      const focus = document.querySelector('.focus')!
      const { left, top, width, height } = focus.getBoundingClientRect()
      return focus.contains(document.elementFromPoint(left + width / 2, top + height / 4))
    })
  await pressKey(page, 'ArrowDown')
  for (let i = 0; i < 12; i++) await pressKey(page, 'ArrowDown')
  expect(await focused(page)).toBe('×1')
  for (let i = 0; i < 12; i++) {
    await pressKey(page, 'ArrowUp')
    expect([i, await focused(page), await seen()]).toEqual([i, '×1', true])
  }
})

test('A thumb that hurries a talk leaves the question behind it unanswered, until it has seen it', async () => {
  const page = await openOnPhone('screen=toast')
  const ask = (...lines: string[]) =>
    page.evaluate(lines => {
      document.title = 'open'
      __pukari.ui.ask(lines, ['Ja', 'Nein']).then(answer => (document.title = `Antwort ${answer}`))
    }, lines)
  await ask('Soll es gehen?')
  const yes = await middleOf(page, '.choice')
  await page.touchscreen.tap(yes.x, yes.y)
  await expect.poll(() => page.title()).toBe('Antwort 0')

  await ask('Ein langer Weg liegt hinter dir.', 'Soll es gehen?')
  await hammer(page, yes, 8)
  expect(await page.locator('.choice').count()).toBe(2)
  expect(await page.title()).toBe('open')
  await page.waitForTimeout(500)
  await page.touchscreen.tap(yes.x, yes.y)
  await expect.poll(() => page.title()).toBe('Antwort 0')
})

/** The phone is too busy to answer before the last of these taps. */
async function tapWhileBusy(page: Page, places: readonly Place[]): Promise<void> {
  const browser = await page.context().newCDPSession(page)
  const busy = page.evaluate(() => {
    for (const end = performance.now() + 1000; performance.now() < end; );
  })
  const touches = places
    .flatMap(place => [[place], []])
    .map(touchPoints =>
      browser.send('Input.dispatchTouchEvent', {
        type: touchPoints.length > 0 ? 'touchStart' : 'touchEnd',
        touchPoints,
      }),
    )
  await Promise.all([busy, ...touches])
  await frames(page)
}

test('Taps that a busy phone hears all at once leave alone what the first of them brings', async () => {
  const page = await openOnPhone('screen=toast')
  await page.evaluate(() => {
    const ask = () => __pukari.ui.ask('Soll es gehen?', ['Ja', 'Nein'])
    void ask().then(() => ask().then(() => (document.title = 'unread')))
  })
  const yes = await middleOf(page, '.choice')
  await tapWhileBusy(page, [yes, yes, yes])
  expect(await page.locator('.choice').count()).toBe(2)
  expect(await page.title()).not.toBe('unread')
})

test('Whoever types on while the phone is busy loses no letter, nor the tick beside a label', async () => {
  const page = await openOnPhone('screen=toast')
  await page.evaluate(() => {
    void __pukari.ui.textEntry()
    const label = document.createElement('label')
    label.innerHTML = 'Merken<input type="checkbox" style="margin-left: 120px">'
    document.querySelector('.text-entry')!.append(label)
  })
  const places: Place[] = []
  for (const letter of 'LEONIE') places.push(await middleOf(page, `.keyboard button:text-is("${letter}")`))
  const { x, y } = (await page.locator('label').boundingBox())!
  await tapWhileBusy(page, [...places, { x: x + 10, y: y + 10 }])
  expect(await page.inputValue('.text-field')).toBe('LEONIE')
  expect(await page.isChecked('[type=checkbox]')).toBe(true)
})

test('What can’t be taken back is answered by no thumb that never rests, nor by two in turns', async () => {
  const page = await openOnPhone('screen=toast')
  const ask = () =>
    page.evaluate(() => {
      document.title = 'open'
      __pukari.ui
        .ask(['Hm.', 'Platz 1 löschen?'], ['Abbrechen', 'Löschen'], { cancelIndex: 0 })
        .then(answer => (document.title = `Antwort ${answer}`))
    })
  await ask()
  await page.tap('.dlg')
  await page.tap('.dlg')
  const remove = await middleOf(page, '.choice:last-child')
  await page.evaluate(() => __pukari.ui.clear())

  await ask()
  await hammer(page, remove, 12)
  expect(await page.title()).toBe('open')
  await page.evaluate(() => __pukari.ui.clear())

  await ask()
  const left = { ...remove, x: remove.x - 40 }
  await hammer(page, [left, { ...remove, x: remove.x + 40 }], 12)
  expect(await page.title()).toBe('open')
  await page.waitForTimeout(500)
  await page.touchscreen.tap(left.x, left.y)
  await expect.poll(() => page.title()).toBe('Antwort 1')
})

test('Whoever closes one screen after the other in a hurry is understood', async () => {
  const page = await openOnPhone('screen=menu&tab=team')
  const depth = () => page.evaluate(() => __pukari.ui.stack.length)
  await page.tap('.panel .focusable:not(.tab)')
  await expect.poll(depth).toBe(2)
  const { x, y } = await middleOf(page, '.screen:last-of-type .close')
  // just below it, which browsers let pass
  await hammer(page, { x, y: y + 20 }, 2)
  expect(await depth()).toBe(0)
})

test('A key or a controller’s button that hurries a talk answers no question either', async () => {
  const { page } = await open('screen=toast')
  await page.evaluate(() => {
    document.title = 'open'
    __pukari.ui
      .ask(['Ein langer Weg liegt hinter dir.', 'Soll es gehen?'], ['Ja', 'Nein'], { cancelIndex: 1 })
      .then(answer => (document.title = `Antwort ${answer}`))
  })
  const press = (action: 'confirm' | 'back', milliseconds: number) =>
    page.evaluate(
      async ([action, milliseconds]) => {
        const now = performance.now() + milliseconds
        performance.now = () => now
        __pukari.input.tap(action)
        for (let i = 0; i < 2; i++) await new Promise(requestAnimationFrame)
      },
      [action, milliseconds] as const,
    )
  for (let i = 0; i < 3; i++) {
    await press('confirm', 200)
    await press('back', 200)
  }
  expect(await page.title()).toBe('open')
  await press('confirm', 500)
  expect(await page.title()).toBe('Antwort 0')
})

test('An impatient thumb buys with every tap, but sells only the ware that it saw', async () => {
  const page = await openOnPhone('screen=shop')
  const owned = () => page.evaluate(() => [__pukari.save.bag['pukariball'], __pukari.save.bag['heilball']])
  await hammer(page, await middleOf(page, '[data-key=pukariball-1]'))
  expect(await owned()).toEqual([6, 2])
  await page.tap('[data-key=Verkaufen]')
  await hammer(page, await middleOf(page, '[data-key=pukariball]'), 9)
  expect(await owned()).toEqual([undefined, 2])
})

/** Fingers as they come and go; those that are named in an end leave. */
async function touching(page: Page) {
  const browser = await page.context().newCDPSession(page)
  let timestamp = Date.now() / 1000
  return async (type: 'touchStart' | 'touchEnd', ...touchPoints: (Place & { id: number })[]) => {
    // short taps also on a slow machine
    timestamp += 0.1
    await browser.send('Input.dispatchTouchEvent', { type, touchPoints, timestamp })
    await frames(page)
  }
}

test('A hand that taps with two fingers buys once, and a thumb on a button of the world silences no other', async () => {
  const shop = await openOnPhone('screen=shop')
  const { x, y } = await middleOf(shop, '[data-key=pukariball-1]')
  const buy = await touching(shop)
  await buy('touchStart', { x: x - 9, y, id: 1 }, { x: x + 9, y, id: 2 })
  await buy('touchEnd')
  const owned = () => shop.evaluate(() => __pukari.save.bag['pukariball'])
  await expect.poll(owned).toBe(2)

  const world = await openOnPhone('screen=hud')
  const run = { ...(await middleOf(world, '.tbtn[aria-label=Rennen]')), id: 1 }
  const touch = await touching(world)
  await touch('touchStart', run)
  await world.evaluate(() => void __pukari.ui.ask('Hallo?', ['Ja']).then(() => (document.title = 'Ja')))
  const yes = { ...(await middleOf(world, '.choice')), id: 2 }
  await touch('touchStart', run, yes)
  await touch('touchEnd', yes)
  await expect.poll(() => world.title()).toBe('Ja')
  expect(await owned()).toBe(2)
})

test('A second thumb that hurries a battle on flees only when it has seen the menu', async () => {
  const page = await openOnPhone('screen=battle&menu')
  const rest = { x: 100, y: 300, id: 1 }
  const flee = { ...(await middleOf(page, '.bact.run')), id: 2 }
  const touch = await touching(page)
  await touch('touchStart', rest)
  // the tap before was for the log, just now
  await page.evaluate(() => (__battle.tapped = Infinity))
  await touch('touchStart', rest, flee)
  await touch('touchEnd', flee)
  expect(await page.locator('.bact.run').count()).toBe(1)
  await page.waitForTimeout(500)
  await touch('touchStart', rest, flee)
  await touch('touchEnd', flee)
  await expect.poll(() => page.locator('.bact.run').count()).toBe(0)
})

test('Who taps twice on the bag in a battle sees what is in it', async () => {
  const page = await openOnPhone('screen=battle&menu')
  const bag = { ...(await middleOf(page, '.bact.bag')), id: 1 }
  const touch = await touching(page)
  for (let taps = 0; taps < 2; taps++) {
    await touch('touchStart', bag)
    await touch('touchEnd')
  }
  expect(await page.locator('.backbtn').count()).toBe(1)
})

test('A finger whose screen the other one has closed presses nothing there', async () => {
  const page = await openOnPhone('screen=menu&tab=team')
  const companion = () => page.evaluate(() => __pukari.save.companion)
  const before = await companion()
  await page.tap('.panel .focusable:not(.tab)')
  const close = { ...(await middleOf(page, '.screen:last-of-type .close')), id: 1 }
  const follow = { ...(await middleOf(page, '[data-key=companion]')), id: 2 }
  const touch = await touching(page)
  await touch('touchStart', close)
  await touch('touchStart', close, follow)
  await touch('touchEnd', close)
  await touch('touchEnd', follow)
  expect(await title(page)).toBe('Menü')
  expect(await companion()).toBe(before)
})

test('Two thumbs type a name, each before the other has left', async () => {
  const page = await openOnPhone('screen=text')
  const touch = await touching(page)
  let last: (Place & { id: number }) | undefined
  for (const [i, letter] of [...'Fuchs'].entries()) {
    const next = { ...(await middleOf(page, `.keyboard button:text-is("${letter}")`)), id: i % 2 }
    await touch('touchStart', ...(last ? [last] : []), next)
    if (last) await touch('touchEnd', last)
    last = next
  }
  await touch('touchEnd')
  expect(await page.inputValue('.text-field')).toBe('Fuchs')
})

test('Whoever has tapped their way to a name can type it on a keyboard', async () => {
  const page = await openOnPhone('screen=text')
  await page.tap('.keyboard button:text-is("S")')
  await page.keyboard.press('ArrowLeft')
  await page.keyboard.type('Wade')
  expect(await page.inputValue('.text-field')).toBe('SWade')
  await page.keyboard.press('Backspace')
  await page.keyboard.press('Enter')
  expect(await page.locator('.text-entry').count()).toBe(0)
})

test('A click beside the field leaves the keyboard to the name, and Escape drops it', async () => {
  const { page } = await open('screen=toast')
  const name = page.evaluate(() => __pukari.ui.textEntry({ title: 'Spitzname' }))
  await page.waitForSelector('.text-field:focus')
  await page.keyboard.type('Mo')
  await page.click('.text-entry h2')
  await page.keyboard.press('Tab')
  await page.keyboard.type('ps')
  expect(await page.inputValue('.text-field')).toBe('Mops')
  await pressKey(page, 'Escape')
  expect(await name).toBe(null)
})
