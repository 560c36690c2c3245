/** An evening on the sofa, with nothing but a controller: from the start page into the chat, and on to a game. */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { type Pad, plugIn, ringed } from './pad.ts'
import { frames, startSite } from './site.ts'

/** Goes one way until the ring is where the player wants it. */
async function walkTo(page: Page, pad: Pad, way: 'up' | 'down', name: string): Promise<void> {
  const seen: string[] = []
  while (!seen.at(-1)?.startsWith(name)) {
    if (seen.length > 25) throw new Error(`No way ${way} to "${name}", only: ${seen.join(', ')}`)
    await pad.press(page, way)
    seen.push((await ringed(page))?.words ?? '')
  }
}

/** Milliseconds after a press in which a field may still bring its keyboard by itself. */
const UNASKED = 3000

async function openKeyboard(page: Page, pad: Pad): Promise<void> {
  await page.getByLabel('Chat-Name').waitFor()
  await page.waitForTimeout(UNASKED + 500)
  const keyboard = page.getByText('✓ Fertig')
  if (!(await keyboard.isVisible())) await pad.press(page, 'a')
  await keyboard.waitFor()
}

/** Presses what leads to another page or closes this one, which may be gone before the press has ended. */
const leave = (page: Page, pad: Pad): Promise<void> => pad.press(page, 'a').catch(() => {})

test('a player signs in, joins the chat, takes another name and goes on to a game by controller alone', async () => {
  const site = await startSite()
  const device = await site.newDevice({ viewport: { width: 960, height: 540 }, reducedMotion: 'reduce' })
  const pad = await plugIn(device.context)
  const page = await device.open('/')
  await walkTo(page, pad, 'down', '💬 Chat')
  await leave(page, pad)
  await page.getByRole('button', { name: 'Mit Google speichern' }).waitFor()
  await walkTo(page, pad, 'down', '👤')
  await walkTo(page, pad, 'up', 'Spielstand mit')
  await walkTo(page, pad, 'up', 'Mit Google speichern')

  const chooser = device.context.waitForEvent('page')
  await pad.press(page, 'a')
  const accounts = await chooser
  await accounts.waitForLoadState()
  await walkTo(accounts, pad, 'down', 'Mara')
  const closed = accounts.waitForEvent('close')
  await leave(accounts, pad)
  await closed

  await openKeyboard(page, pad)
  await pad.press(page, 'a', 'a', 'start')
  await page.getByText('Du schreibst als „ss“.').waitFor()
  await walkTo(page, pad, 'down', 'Namen ändern')
  await pad.press(page, 'a')
  await openKeyboard(page, pad)
  await pad.press(page, 'right', 'a', 'start')
  await page.getByText('Du schreibst als „ssd“.').waitFor()

  await walkTo(page, pad, 'up', '← Spiele')
  await leave(page, pad)
  await page.waitForURL(`${site.url}/`)
  await page.getByText('Jetzt in Google speichern').waitFor()
  await walkTo(page, pad, 'down', '🌟 Glühwürmchen')
  await leave(page, pad)
  await page.getByRole('button', { name: 'Gute Nacht!' }).waitFor()
  // it stands there before anybody hears a press
  await page.waitForLoadState()
  await frames(page)
  await pad.press(page, 'a')
  await page.waitForFunction(() => document.body.dataset['turn'] !== undefined)
  expect(device.errors).toEqual([])
}, 240_000)

test('where the press of a controller opens no window, a telephone signs the television in', async () => {
  const site = await startSite()
  const television = await site.newDevice({ viewport: { width: 960, height: 540 }, reducedMotion: 'reduce' })
  await television.context.addInitScript(() => {
    // as browsers do, unless a test runs the script
    globalThis.open = () => null
  })
  const pad = await plugIn(television.context)
  const page = await television.open('/konto.html')
  await page.getByRole('button', { name: 'Mit Google speichern' }).waitFor()
  await walkTo(page, pad, 'up', 'Mit Google speichern')
  await pad.press(page, 'a')
  await page.locator('.velmora-code img').waitFor()
  const link = await page.evaluate(() => VelmoraCloud!.pairInfo()!.link)

  const phone = await site.newDevice({
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
  })
  await phone.signIn('Mara')
  await phone.open(link)
  await phone.page.getByRole('button', { name: 'Mit Google anmelden' }).tap()
  await phone.page.getByText('Fertig!').waitFor()
  await page.getByText('● Mit Google verbunden – in allen Spielen').waitFor()
  expect(await page.locator('.velmora-code').count()).toBe(0)
  expect([...television.errors, ...phone.errors]).toEqual([])
}, 120_000)
