/**
 * An impatient thumb on the community pages: presses each of their buttons once, and five times in a hurry, and compares
 * what the services and the device hold then. It takes minutes, so it runs by hand: `npx vitest run --project=hammer`,
 * with `-t chat` for some of the pages.
 */
import { cpSync, existsSync, mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, describe, expect, test } from 'vitest'
import '../cloud/velmora-bug.ts'
import '../cloud/velmora-chat.ts'
import '../cloud/velmora-engage.ts'
import { hammer } from '../pukari/tools/thumb.ts'
import { type Player, type Site, startSite } from './site.ts'

const TAPS = 5
/** Milliseconds from one tap to the next. */
const PAUSE = 250
/** Milliseconds without a request after which a page has done what it was asked to. */
const CALM = 1200
/** Devices at the same time. */
const HANDS = 3

/** A page, who is signed in, and the button that opens a question. */
type Scene = readonly [path: string, who: string, after?: string]

const scenes: readonly Scene[] = [
  ['bug.html', 'Mara'],
  ['bug.html', 'Betrieb'],
  ['bug.html', 'Betrieb', '✓ erledigt'],
  ['chat.html', 'Mara'],
  ['chat.html', 'Mara', 'Nachricht melden'],
  ['chat.html', 'Betrieb'],
  ['erfolge.html', 'Mara'],
  ['heute.html', 'Mara'],
  ['konto.html', ''],
  ['konto.html', 'Mara'],
  ['profil.html', 'Mara'],
  ['profil.html', 'Mara', 'Profil entfernen'],
  ['profil.html', 'Mara', 'Entfernen'],
  ['profil.html?u=Jonas', 'Mara'],
  ['radio-profil.html', 'Mara'],
  ['ranglisten.html', ''],
  ['ranglisten.html', 'Mara'],
  // he is on the boards already
  ['ranglisten.html', 'Jonas'],
]

/** The services as every visit finds them: everybody has written, complained and invited Mara, who follows them all. */
const data = mkdtempSync(join(tmpdir(), 'hammer-'))
const players = new Map<string, Player>()

beforeAll(async () => {
  const site = await startSite({ folder: data })
  for (const name of ['Mara', 'Jonas', 'Aylin', 'Nele', 'Betrieb']) players.set(name, site.player(name))
  for (const name of players.keys()) await settleIn(site, name)
  await site.stop()
})
afterAll(() => rmSync(data, { recursive: true }))

async function settleIn({ url }: Site, name: string): Promise<void> {
  const FS = `${url}/v1/projects/ludovista-local/databases/(default)/documents/`
  const { commitUrl, friendBody, inviteBody, profileBody } = globalThis.VelmoraEngage!
  const { reportBody, sendBody } = globalThis.VelmoraChat!
  const { uid, idToken } = players.get(name)!
  const { uid: mara } = players.get('Mara')!
  const { id, body } = sendBody(FS, 'lobby', uid, name, `Hallo, ich bin ${name}`)
  const fault = { game: '', kind: 'bug', text: `Bei ${name} klemmt es`, info: '', page: '' }
  const bodies = [
    profileBody(FS, uid, { n: name }),
    body,
    reportBody(FS, 'lobby', { id, u: uid, n: name, x: '', ts: '', t: 0 }, uid, false),
    globalThis.VelmoraBug!.sendBody(FS, uid, fault),
    ...(uid === mara
      ? Array.from(players, ([friend, other]) => friendBody(FS, uid, other.uid, friend))
      : [inviteBody(FS, uid, name, mara, 'pukari')]),
  ]
  for (const body of bodies) {
    const headers = { Authorization: `Bearer ${idToken}` }
    const answer = await fetch(commitUrl(FS), { method: 'POST', headers, body: JSON.stringify(body) })
    if (!answer.ok) throw new Error(await answer.text())
  }
}

/** What is there after `act`: the open windows, the device's storage, the services' data. */
async function visit([path, who, after]: Scene, height: number, act: (page: Page) => Promise<void>) {
  const folder = mkdtempSync(join(tmpdir(), 'hammer-'))
  cpSync(data, folder, { recursive: true })
  const site = await startSite({ folder })
  const device = await site.newDevice({ viewport: { width: 390, height }, hasTouch: true, isMobile: true })
  if (who) await device.signIn(who)
  const page = await device.open('/impressum.html')
  await page.evaluate(uid => {
    localStorage.setItem(`velmora-chat-nick:${uid}`, 'Fuchsfell')
    // one of them is the game of the day
    for (const game of ['gluehwuermchen', 'tanzboden'])
      localStorage.setItem(`${game}.stand`, JSON.stringify({ best: 7 }))
  }, players.get(who)?.uid)
  if (who === 'Jonas') {
    await device.open('/ranglisten.html')
    await page.getByLabel('Spitzname').fill('Fuchsfell')
    await page.getByRole('button', { name: 'Bestwerte öffentlich zeigen' }).click()
    await page.getByText('✓ Freigegeben.').waitFor()
  }
  await device.open(`/${path.replace('Jonas', players.get('Jonas')!.uid)}`)
  await calm(page)
  if (after) await page.getByRole('button', { name: after, exact: true }).first().click()
  await act(page)
  await calm(page)

  const windows = device.context.pages().map(window => ['window', new URL(window.url()).pathname])
  // wherever it has gone to
  await device.open('/impressum.html')
  const stored = await page.evaluate(() => Object.entries(localStorage))
  await device.context.close()
  await site.stop()
  const tables = ['accounts', 'documents', 'saves']
    .map(name => join(folder, `${name}.json`))
    .filter(existsSync)
  const rows = tables.flatMap(file => JSON.parse(readFileSync(file, 'utf8')) as [string, unknown][])
  rmSync(folder, { recursive: true })
  return [...windows, ...stored, ...rows].map(([key, value]) => timeless(`${key} ${JSON.stringify(value)}`))
}

async function calm(page: Page): Promise<void> {
  let last = performance.now()
  const stir = () => {
    last = performance.now()
  }
  page.on('request', stir).on('response', stir)
  while (performance.now() - last < CALM) await page.waitForTimeout(100)
  page.off('request', stir).off('response', stir)
}

/** Without what is new each time. */
const timeless = (text: string): string =>
  text
    .replace(/^(velmora-cloud-rt|velmora-rating-token|firebase:\S+) .*/, '$1')
    .replace(/\d{4}-\d\d-\d\dT[\d:.]+Z|\d{13}/g, 'TIME')
    .replace(/\b([a-z\d]{20}|[a-f\d]{24})\b/g, 'ID')

const buttonsOn = (page: Page) =>
  page
    .locator('body:not(:has(dialog[open])), dialog[open]')
    .locator(':is(button:enabled, a[href], summary):visible')

/** Places among the page's buttons, by their words: of those that say the same the first will do. */
async function buttonsOf(scene: Scene, height: number): Promise<[string, number][]> {
  let words: string[] = []
  await visit(scene, height, async page => {
    words = await buttonsOn(page).evaluateAll(all =>
      all.map(({ ariaLabel, textContent }) => ariaLabel?.replace(/^Avatar .*/, 'Avatar') ?? textContent!),
    )
  })
  return Array.from(new Set(words), name => [name, words.indexOf(name)])
}

const press = (scene: Scene, height: number, place: number, times: number): Promise<string[]> =>
  visit(scene, height, async page => {
    const button = buttonsOn(page).nth(place)
    await button.scrollIntoViewIfNeeded()
    const box = (await button.boundingBox())!
    const finger = { x: box.x + box.width / 2, y: box.y + box.height / 2 }
    await hammer(page, finger, times, () => page.waitForTimeout(PAUSE))
    await page.waitForTimeout((TAPS - times) * PAUSE)
  })

async function differences(scene: Scene, height: number, place: number): Promise<string[]> {
  const once = await press(scene, height, place, 1)
  const often = await press(scene, height, place, TAPS)
  return [
    ...once.filter(line => !often.includes(line)).map(line => `- ${line}`),
    ...often.filter(line => !once.includes(line)).map(line => `+ ${line}`),
  ]
}

// the lower one has the bars of its browser
describe.each([844, 664])('on a phone of %i pixels', height => {
  test.each(scenes.map(scene => [scene.join(' '), scene] as const))('%s', async (_, scene) => {
    const queue = await buttonsOf(scene, height)
    const found: Record<string, string[]> = {}
    async function work(): Promise<void> {
      for (let next = queue.shift(); next; next = queue.shift()) {
        const [name, place] = next
        const first = await differences(scene, height, place)
        // a busy machine has a slow thumb, and what chance has done doesn't come again
        const again = first.length > 0 ? await differences(scene, height, place) : []
        const lasting = first.filter(line => again.includes(line))
        if (lasting.length > 0) found[name] = lasting
      }
    }
    await Promise.all(Array.from({ length: HANDS }, work))
    expect(found).toEqual({})
  })
})
