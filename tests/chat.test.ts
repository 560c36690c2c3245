/** The chat on phones: how it feels to write there, and what becomes of somebody who can't behave. */
import type { Page } from 'playwright-core'
import { beforeAll, expect, test } from 'vitest'
import '../cloud/velmora-chat.ts'
import type { ChatMessage } from '../cloud/velmora-chat/message.ts'
import { dayNum } from '../cloud/velmora-engage/days.ts'
import { dailyBody } from '../cloud/velmora-engage/records.ts'
import { type Device, type Site, startSite } from './site.ts'

let site: Site
beforeAll(async () => {
  site = await startSite()
})

const phone = { viewport: { width: 390, height: 844 } }

async function enter(name: string, nick: string): Promise<[Page, Device]> {
  const device = await site.newDevice(phone)
  await device.signIn(name)
  const page = await device.open('/chat.html')
  await page.getByLabel('Chat-Name').fill(nick)
  await page.getByRole('button', { name: 'Los geht’s' }).click()
  await page.getByText(/neueste Nachrichten|Noch nichts geschrieben/).waitFor()
  return [page, device]
}

const field = (page: Page) => page.getByLabel('Nachricht', { exact: true })

async function write(page: Page, text: string): Promise<void> {
  await field(page).fill(text)
  await page.getByRole('button', { name: 'Senden' }).click()
}

test('a message is there at once, and one that is refused comes back with the reason', async () => {
  const [page, { context }] = await enter('Aylin', 'Leuchtkäfer')
  let answer = (_: number) => {}
  await context.route('**/documents:commit', async route => {
    if (!route.request().postData()!.includes('chat_last')) return route.fallback()
    const status = await new Promise<number>(resolve => {
      answer = resolve
    })
    return status === 200 ? route.fallback() : route.fulfill({ status })
  })
  const waiting = page.locator('.messages .waiting')

  await write(page, 'Wer ist schon wach?')
  await waiting.getByText('Wer ist schon wach?').waitFor()
  await field(page).pressSequentially('Ich')
  answer(200)
  await expect.poll(() => waiting.count()).toBe(0)
  expect(await page.locator('.messages .own').count()).toBe(1)
  expect(await field(page).inputValue()).toBe('Ich')

  // as long as the page wants between two messages
  await page.waitForTimeout(2700)
  await write(page, 'Ich auch')
  await waiting.waitFor()
  await field(page).pressSequentially('noch')
  answer(503)
  const reason = page.getByText('Senden gerade nicht möglich.')
  await reason.waitFor()
  expect(await field(page).inputValue()).toBe('Ich auch noch')
  expect(await page.locator('.messages .own').count()).toBe(1)
  await page.waitForResponse(/chat\/lobby:runQuery/)
  expect(await reason.isVisible()).toBe(true)
  await field(page).press('Backspace')
  await expect.poll(() => reason.isVisible()).toBe(false)
})

test('whoever taps on without a line reads that it is lost, not that they are too fast', async () => {
  const [page, { context }] = await enter('Ida', 'Nachteule')
  await context.route('**/documents:commit', route => route.abort())
  const lost = page.getByText('Keine Verbindung.')
  await write(page, 'Seid ihr noch da?')
  await lost.waitFor()
  await page.getByRole('button', { name: 'Senden' }).click()
  await page.waitForTimeout(500)
  expect(await lost.isVisible()).toBe(true)
  expect(await field(page).inputValue()).toBe('Seid ihr noch da?')
})

/** Sends requests straight to the database. */
function stranger(name: string) {
  const { uid, idToken } = site.player(name)
  const FS = `${site.url}/v1/projects/ludovista-local/databases/(default)/documents/`
  const { commitUrl, reportBody, sendBody } = globalThis.VelmoraChat!
  async function commit(body: object): Promise<number> {
    const headers = { Authorization: `Bearer ${idToken}` }
    const answer = await fetch(commitUrl(FS), { method: 'POST', headers, body: JSON.stringify(body) })
    return answer.status
  }
  return {
    say(text: string) {
      const { id, body } = sendBody(FS, 'lobby', uid, name, text)
      const message = { id, u: uid, n: name, x: text, ts: '', t: 0 }
      return { message, sent: commit(body) }
    },
    enterDay: () => commit(dailyBody(FS, uid, dayNum(), name, 7, 'desc', 'pukari')),
    async isOnDayList() {
      const headers = { Authorization: `Bearer ${idToken}` }
      return (await fetch(`${FS}daily/${dayNum()}/e/${uid}`, { headers })).ok
    },
    report: (message: ChatMessage) => commit(reportBody(FS, 'lobby', message, uid)),
  }
}

test('what was written past our pages is starred, and a report that failed can be tried again', async () => {
  const [page, { context }] = await enter('Mara', 'Fuchsfell')
  expect(await stranger('Schattenwolf').say('Ruf mich an: 0170 1234567').sent).toBe(200)
  const entry = page.locator('.messages li', { hasText: 'Schattenwolf' })
  expect(await entry.locator('p').innerText()).toBe('***')

  await context.route('**/documents:commit', route => route.fulfill({ status: 503 }))
  const flag = entry.getByRole('button', { name: 'Nachricht melden' })
  const sure = page.getByRole('dialog').getByRole('button', { name: 'Melden' })
  await flag.click()
  await sure.click()
  await page.getByText('Melden gerade nicht möglich.').waitFor()
  await context.unroute('**/documents:commit')
  await flag.click()
  await sure.click()
  await page.getByText('Danke, die Nachricht wurde gemeldet.').waitFor()
  await expect.poll(() => flag.count()).toBe(0)
})

test('whoever was hidden can be shown again, at once and another day', async () => {
  const [page] = await enter('Nele', 'Nachteule')
  expect(await stranger('Rabe').say('Kra!').sent).toBe(200)
  const entry = page.locator('.messages li', { hasText: 'Kra!' })
  const back = page.getByRole('button', { name: 'Wieder zeigen' })
  const hide = () => entry.getByRole('button', { name: 'Spieler ausblenden' }).click()

  await hide()
  await entry.waitFor({ state: 'hidden' })
  await back.click()
  await entry.waitFor()

  await hide()
  await page.reload()
  await page.getByRole('button', { name: 'Ausgeblendete Spieler (1)' }).click()
  await page.getByRole('dialog').getByText('Rabe').waitFor()
  expect(await entry.isVisible()).toBe(false)
  await back.click()
  await page.getByRole('button', { name: 'Schließen' }).click()
  await entry.waitFor()
})

test('the operator goes from a report to its message and its author, who is out of the chat then', async () => {
  const wolf = stranger('Wolf')
  const { message, sent } = wolf.say('Schreib mir, ich habe ein Geschenk für dich')
  expect(await sent).toBe(200)
  expect(await stranger('Jonas').report(message)).toBe(200)

  expect(await wolf.enterDay()).toBe(200)

  const operator = await site.newDevice(phone)
  await operator.signIn('Betrieb')
  const desk = await operator.open('/bug.html')
  await desk.getByRole('button', { name: 'Chat-Meldungen' }).click()
  const report = desk.locator('article', { hasText: 'ein Geschenk für dich' })
  await report.getByRole('button', { name: 'Nachricht löschen' }).click()
  await desk.getByRole('button', { name: 'Löschen', exact: true }).click()
  await report.getByText('Von „Wolf“, gelöscht.').waitFor()
  await report.getByRole('button', { name: 'Spieler sperren' }).click()
  await desk.getByRole('button', { name: 'Ausschließen' }).click()
  await desk.getByText('⛔ Gesperrt.').waitFor()
  expect(await wolf.isOnDayList()).toBe(false)
  await report.getByRole('button', { name: '✓ erledigt' }).click()
  await desk.getByRole('button', { name: 'Erledigt', exact: true }).click()
  await expect.poll(() => report.count()).toBe(0)

  const [his] = await enter('Wolf', 'Engelchen')
  expect(await his.locator('main').innerText()).not.toContain('Geschenk')
  await write(his, 'Da bin ich wieder')
  await his.getByText('Du wurdest vom Chat ausgeschlossen.').waitFor()
  expect(await wolf.say('Da bin ich wieder').sent).toBe(403)

  // nor does a new account help
  await his.goto(`${site.url}/konto-loeschen.html`)
  await his.getByText('bleibt deine Firebase-Anmeldung bestehen').waitFor()
  await his.getByLabel('Zum Bestätigen tippe').fill('Löschen')
  await his.getByRole('button', { name: 'Konto endgültig löschen' }).click()
  await his.getByText('Dein Konto ist gelöscht.').waitFor()
  expect(await stranger('Wolf').say('Da bin ich wieder').sent).toBe(403)
})

test.each([3, -3])('a clock that is %i days off hides neither players nor new filter words', async days => {
  const device = await site.newDevice(phone)
  const { uid } = await device.signIn('Mara')
  await device.context.addInitScript(
    ([key, off]) => {
      localStorage.setItem(key, 'Fuchsfell')
      localStorage.setItem('ludovista-words', JSON.stringify({ t: Date.now(), o: {} }))
      const { now } = Date
      Date.now = () => now() + off
      addEventListener('clock-set', () => Object.assign(Date, { now }))
    },
    [`velmora-chat-nick:${uid}`, days * 86_400_000] as const,
  )
  const words = device.page.waitForRequest('**/config/words')
  const page = await device.open('/chat.html')
  const present = page.getByText(/[1-9] im Chat/)
  await present.waitFor()
  await words
  // set right while the page is open
  await page.evaluate(() => dispatchEvent(new Event('clock-set')))
  const lookAgain = () =>
    Promise.all([
      page.waitForResponse(/documents:runQuery/),
      page.evaluate(() => document.dispatchEvent(new Event('visibilitychange'))),
    ])
  await lookAgain()
  await lookAgain()
  await present.waitFor()
})

test('nobody reads the chat without an account', async () => {
  const visitor = await site.newDevice(phone)
  await (await visitor.open('/chat.html')).getByText('Chatte mit anderen Spielern').waitFor()
  const refused = await fetch(
    `${site.url}/v1/projects/ludovista-local/databases/(default)/documents/chat/lobby:runQuery`,
    { method: 'POST', body: JSON.stringify({ structuredQuery: { from: [{ collectionId: 'm' }] } }) },
  )
  expect(refused.ok).toBe(false)
})
