import { readFile } from 'node:fs/promises'
import { join } from 'node:path'
import type { Page } from 'playwright-core'
import { beforeAll, expect, test } from 'vitest'
import { HASTE } from '../cloud/shared/haste.ts'
import { berlinDay } from '../cloud/velmora-board/format.ts'
import '../cloud/velmora-chat.ts'
import type {} from '../cloud/velmora-engage.ts'
import { hammer, middleOf } from '../pukari/tools/thumb.ts'
import type {} from '../runtime/gamepad.ts'
import { plugIn, ringed } from './pad.ts'
import { type Device, folder, type Site, startSite } from './site.ts'

let site: Site
beforeAll(async () => {
  site = await startSite()
})

const phone = { viewport: { width: 360, height: 640 } }

async function player(name: string): Promise<Device> {
  const device = await site.newDevice(phone)
  await device.signIn(name)
  return device
}

/** What the creature game would have saved. */
const save = (device: Device, highscore: number) =>
  device.context.addInitScript(score => {
    localStorage.setItem('ludovista.pukari.amberfold.v1.turm', JSON.stringify({ highscore: score }))
  }, highscore)

const rowsOf = (page: Page) => page.locator('#list > li').allInnerTexts()

const pages = {
  bug: 'Art des Fehlers',
  chat: 'Wähle deinen Chat-Namen',
  datenschutz: 'Wer verantwortlich ist',
  erfolge: 'Stufen freigeschaltet',
  heute: 'Tagesherausforderung',
  impressum: 'Angaben gemäß § 5 DDG',
  konto: 'Mein ludovista',
  'konto-loeschen': 'Das kann nicht rückgängig gemacht werden',
  profil: 'Noch nicht veröffentlicht',
  'radio-erfolge': 'von 53 Stufen',
  'radio-profil': 'Das zeige ich öffentlich',
  ranglisten: 'Bestwerte öffentlich zeigen',
}

test('every page fits a phone and knows who is there', async () => {
  const device = await player('Aylin')
  for (const [name, text] of Object.entries(pages)) {
    const page = await device.open(`/${name}.html?embed=1`)
    await page.getByText(text).first().waitFor()
    const shape = await page.evaluate(() => ({
      wide: document.documentElement.scrollWidth > innerWidth,
      back: document.querySelector('.back')!.checkVisibility(),
    }))
    expect({ name, ...shape }).toEqual({ name, wide: false, back: false })
  }
  expect(device.errors).toEqual([])
})

test('pages whose services a network keeps away say so, ask no player to sign in, and go on by themselves', async () => {
  const { context } = await player('Ida')
  const services = /\/(cms|firebasejs|radio|v1|\w+\.googleapis\.com)\//
  const body = '<!DOCTYPE html><title>Gesperrt</title>'
  await context.route(services, route => route.fulfill({ contentType: 'text/html', body }))
  const { datenschutz, impressum, ...ofPlayers } = pages
  const opened = await Promise.all(
    Object.entries(ofPlayers).map(async ([name, text]) => {
      const page = await context.newPage()
      await page.goto(`/${name}.html`)
      await page.getByText('Keine Verbindung. Wir versuchen es').waitFor()
      const invitations = page.getByText(/Mit Google|Melde dich|anmelden/).filter({ visible: true })
      expect(await invitations.allInnerTexts()).toEqual([])
      return { page, text }
    }),
  )
  await context.unroute(services)
  for (const { page, text } of opened) {
    await page.getByText(text).first().waitFor()
    await page.getByText('Keine Verbindung. Wir versuchen es').waitFor({ state: 'detached' })
  }
})

test('while scripts are on their way, nobody is asked to sign in again, and a missing one is told of', async () => {
  const { context } = await player('Ida')
  let lose = () => {}
  const lost = new Promise<void>(done => {
    lose = done
  })
  await context.route('**/cloud/velmora-chat.js', route => lost.then(() => route.abort()))
  const page = await context.newPage()
  await page.goto('/chat.html', { waitUntil: 'commit' })
  await page.getByRole('heading', { name: 'Chat' }).waitFor()
  expect(await page.locator('#gate').isVisible()).toBe(false)
  lose()
  await page.getByText('Der Chat ist gerade nicht verfügbar.').waitFor()
})

test.each(['ranglisten', 'erfolge'])('"%s" takes up the account of the page around it', async name => {
  const { open } = await site.newDevice(phone)
  const { portalToken } = site.player('Mara')
  const page = await open('/impressum.html')
  await page.evaluate(
    ([src, token]) => {
      addEventListener('message', ({ source, data }) => {
        const account = { type: 'velmora-account', token, user: { name: 'Mara' } }
        if (data.type === 'velmora-account-hello') (source as Window).postMessage(account, '*')
      })
      document.body.append(Object.assign(document.createElement('iframe'), { src }))
    },
    [`${name}.html?embed=1`, portalToken] as const,
  )
  await page.frameLocator('iframe').getByRole('button', { name: 'Abmelden' }).waitFor({ timeout: 10_000 })
})

test('players meet on the leaderboard, and leave it', async () => {
  const [mara, jonas] = [await player('Mara'), await player('Jonas')]
  await save(mara, 1200)
  await save(jonas, 987_654_321_012)
  const share = async (device: Device, nickname: string) => {
    const page = await device.open('/ranglisten.html?game=pukari')
    await page.getByLabel('Spitzname').fill(nickname)
    await page.getByLabel('Spitzname').press('Enter')
    await page.getByText('✓ Freigegeben.').waitFor()
    return page
  }
  const first = await share(mara, 'Fuchsfell')
  await expect.poll(() => rowsOf(first)).toEqual(['Fuchsfell\n1.200 Punkte'])
  const second = await share(jonas, 'Sternschnuppenjäger')
  await expect
    .poll(() => rowsOf(second))
    .toEqual(['Sternschnuppenjäger\n987.654.321.012 Punkte', 'Fuchsfell\n1.200 Punkte'])
  expect(await second.locator('#list .own').innerText()).toContain('Sternschnuppenjäger')
  const broken = await second
    .locator('#list .name')
    .first()
    .evaluate(name => {
      const word = document.createRange()
      word.selectNodeContents(name.firstChild!)
      return word.getClientRects().length > 1 || document.documentElement.scrollWidth > innerWidth
    })
  expect(broken).toBe(false)

  const withdraw = async () => {
    await second.getByRole('button', { name: 'Freigabe beenden' }).click()
    await second.getByRole('button', { name: 'Löschen', exact: true }).click()
  }
  await jonas.context.route('**/documents:commit', route => route.fulfill({ status: 503 }))
  await withdraw()
  await second.getByText('⚠ Nicht alle Einträge konnten gelöscht werden.').waitFor()
  // the way to take them back is still there another day
  await second.reload()
  await second.getByText('⚠ Noch nicht alle deine Einträge sind gelöscht.').waitFor()
  await jonas.context.unroute('**/documents:commit')
  await withdraw()
  await second.getByText('✓ Freigabe beendet, Einträge gelöscht.').waitFor()
  await expect.poll(() => rowsOf(second)).toEqual(['Fuchsfell\n1.200 Punkte'])
  expect([...mara.errors, ...jonas.errors]).toEqual([])
})

test('an achievement that the cloud adds leaves the others in the message', async () => {
  const device = await player('Nele')
  await save(device, 700)
  const page = await device.open('/erfolge.html')
  await page.getByText('● Mit Google verbunden').waitFor()
  const reached = async () => Number.parseInt(await page.locator('#ranknote').innerText(), 10)
  await expect.poll(async () => page.locator('.toast').innerText()).toContain('☁️')
  expect(await page.locator('.toast').innerText()).toContain(`${await reached()} neue Erfolge`)
})

test('what cannot be undone begins on the harmless answer', async () => {
  const device = await player('Nele')
  const pad = await plugIn(device.context)
  const page = await device.open('/ranglisten.html')
  await page.evaluate(() => VelmoraBoard!.saveProfile(true, 'Nachteule'))
  await page.reload()
  const end = page.getByRole('button', { name: 'Freigabe beenden' })
  const question = page.getByRole('dialog')

  await end.press('Enter')
  await question.waitFor()
  await page.keyboard.press('Enter')
  await question.waitFor({ state: 'detached' })

  // the ring follows into the question
  await pad.press(page, 'up')
  await end.evaluate(button => LudovistaPad!.focus(button))
  await pad.press(page, 'a')
  await question.waitFor()
  await expect.poll(() => ringed(page)).toMatchObject({ words: 'Abbrechen' })
  await pad.press(page, 'a')
  await question.waitFor({ state: 'detached' })
  await page.getByText('Freigegeben als „Nachteule“').waitFor()
})

test('a friend is found, invited, and forgotten with the account', async () => {
  const [aylin, jonas] = [await player('Aylin'), await player('Jonas')]
  const hers = await aylin.open('/profil.html')
  await hers.getByLabel('Spitzname').fill('Leuchtkäfer')
  await hers.getByLabel('Lieblingsspiel 1').selectOption('pukari')
  await hers.getByRole('button', { name: 'Profil veröffentlichen' }).click()
  await hers.getByText('Profil veröffentlicht ✓').waitFor()
  const link = new URL(await hers.getByLabel('Dein Profil-Link').inputValue())

  const his = await jonas.open(`/profil.html${link.search}`)
  await his.getByText('Lieblingsspiele: ✨ PUKARI').waitFor()
  await his.getByRole('button', { name: 'Als Freund hinzufügen' }).click()
  await his.locator('#friends', { hasText: 'Leuchtkäfer' }).waitFor()
  await his.getByRole('button', { name: 'Zum Spielen einladen' }).click()
  await his.locator('#otherChoice select').selectOption('pukari')
  await his.getByRole('button', { name: 'Zum Spielen einladen' }).click()
  await his.getByText('📨 Einladung an Leuchtkäfer gesendet.').waitFor()

  await aylin.open('/profil.html')
  await hers.getByText('lädt dich zu ✨ PUKARI ein').waitFor()
  await hers.getByRole('button', { name: 'Verwerfen' }).click()
  await hers.getByRole('dialog').getByRole('button', { name: 'Verwerfen' }).click()
  await hers.getByText('Keine Einladungen.').waitFor()

  // what she says and enters elsewhere bears her name, too
  const seen = (page: Page) =>
    page.evaluate(async () => {
      const { FS, account } = VelmoraCloud!
      const { dailyListUrl, dailyQuery, parseDocs } = VelmoraEngage!
      const headers = { Authorization: `Bearer ${(await account())!.token}` }
      const questions = [
        [VelmoraChat!.roomQueryUrl(FS, 'tipps'), VelmoraChat!.listQuery('')],
        [dailyListUrl(FS, 20250101), dailyQuery('desc')],
      ] as const
      const answers = questions.map(async ([url, query]) => {
        const answer = await fetch(url, { method: 'POST', headers, body: JSON.stringify(query) })
        return parseDocs(await answer.json()).length
      })
      return Promise.all(answers)
    })
  await hers.evaluate(async () => {
    const { FS, account } = VelmoraCloud!
    const { uid, token } = (await account())!
    const { commitUrl, dailyBody } = VelmoraEngage!
    const bodies = [
      VelmoraChat!.sendBody(FS, 'tipps', uid, 'Leuchtkäfer', 'Hallo').body,
      dailyBody(FS, uid, 20250101, 'Leuchtkäfer', 5, 'desc', 'tanzboden'),
    ]
    const headers = { Authorization: `Bearer ${token}` }
    for (const body of bodies)
      await fetch(commitUrl(FS), { method: 'POST', headers, body: JSON.stringify(body) })
    VelmoraAch!.markChallenge(20250101)
  })
  expect(await seen(his)).toEqual([1, 1])

  await aylin.open('/konto-loeschen.html')
  const game = await aylin.context.newPage()
  await game.goto('/impressum.html')
  await game.evaluate(async () => {
    const engineFiles = Object.assign(globalThis, { opened: indexedDB.open('/userfs') }).opened
    await new Promise(done => engineFiles.addEventListener('success', done))
  })
  await hers.getByLabel('Zum Bestätigen tippe').fill(' löschen ')
  await hers.getByRole('button', { name: 'Konto endgültig löschen' }).click()
  await hers.getByText('Dein Konto ist gelöscht.').waitFor()
  expect(await hers.locator('#steps').innerText()).toContain('✓ Firebase-Anmeldung gelöscht')
  await hers.getByText('Ein Spiel ist noch offen.').waitFor()
  await game.close()
  await expect.poll(() => hers.evaluate(() => indexedDB.databases())).toEqual([])

  await jonas.open(`/profil.html${link.search}`)
  await his.getByText('Profil nicht gefunden').waitFor()
  expect(await seen(his)).toEqual([0, 0])
})

test('an impatient thumb leaves a question unanswered, and goes back one page at a time', async () => {
  const device = await site.newDevice({ ...phone, hasTouch: true })
  await device.signIn('Mara')
  const page = await device.open('/profil.html')
  await page.getByLabel('Spitzname').fill('Fuchsfell')
  await page.getByRole('button', { name: 'Profil veröffentlichen' }).click()
  const remove = page.getByRole('button', { name: 'Profil entfernen' })
  await remove.click()
  // the answer comes up right under the thumb
  const answer = await middleOf(page, 'dialog .danger')
  await page.getByRole('button', { name: 'Abbrechen' }).click()
  await remove.evaluate((button, y) => {
    const { top, height } = button.getBoundingClientRect()
    scrollBy(0, top + height / 2 - y)
  }, answer.y)
  // a page that has just come takes no taps yet, and a fast machine gets here within that time
  await page.waitForTimeout(HASTE)
  await hammer(page, answer)
  await page.getByRole('button', { name: 'Abbrechen' }).click()
  expect(await remove.isVisible()).toBe(true)

  // on a slow line the page is still there for the next tap
  await page.evaluate(() => {
    history.back = () => {
      document.title += '←'
    }
  })
  await hammer(page, await middleOf(page, '.top .back'))
  expect(await page.title()).toMatch(/[^←]←$/)
})

test('a ban is told wherever others would see what the player does, and so is its end', async () => {
  const device = await player('Wolf')
  await device.context.addInitScript(() => {
    // one of them is the game of the day
    for (const game of ['gluehwuermchen', 'tanzboden'])
      localStorage.setItem(`${game}.stand`, JSON.stringify({ best: 5 }))
  })
  const page = await device.open('/profil.html')
  const press = (name: string) => page.getByRole('button', { name }).click()
  await page.getByLabel('Spitzname').fill('Wolf')
  await page.evaluate(async () => {
    await VelmoraBoard!.saveProfile(true, 'Wolf')
    await VelmoraBoard!.submitGame('tanzboden', VelmoraBoard!.localPairs(['tanzboden.']))
  })
  const { uid } = site.player('Wolf')
  const FS = `${site.url}/v1/projects/ludovista-local/databases/(default)/documents/`
  const headers = { Authorization: `Bearer ${site.player('Betrieb').idToken}` }
  const remove = async (path: string) =>
    expect((await fetch(FS + path, { method: 'DELETE', headers })).ok, path).toBe(true)
  const body = JSON.stringify(VelmoraChat!.banBody(FS, uid))
  await fetch(VelmoraChat!.commitUrl(FS), { method: 'POST', headers, body })
  await remove(`boards/tanzboden/e/${uid}`)
  const told = page.getByText('Du wurdest vom Chat ausgeschlossen.')

  await press('Profil veröffentlichen')
  await told.waitFor()
  await device.open('/heute.html')
  await press('Für heute eintragen')
  await told.waitFor()
  expect(await page.locator('#days').innerText()).toBe('0')
  await device.open('/ranglisten.html')
  await told.waitFor()
  await press('Spitzname ändern')
  await page.getByLabel('Neuer Spitzname').fill('Schaf')
  await press('Übernehmen')
  await page.getByRole('dialog').waitFor({ state: 'detached' })
  await told.waitFor()
  await page.getByText('Freigegeben als „Wolf“').waitFor()

  await device.open('/chat.html')
  await page.getByLabel('Chat-Name').fill('Wolf')
  await press('Los geht’s')
  await page.getByText(/neueste Nachrichten|Noch nichts geschrieben/).waitFor()
  const message = page.getByLabel('Nachricht', { exact: true })
  await message.fill('Hört ihr mich?')
  await message.press('Enter')
  await told.waitFor()
  await remove(`chat_ban/${uid}`)
  await message.press('Enter')
  await page.locator('.own:not(.waiting)', { hasText: 'Hört ihr mich?' }).waitFor()
  await device.open('/ranglisten.html?game=tanzboden')
  await expect.poll(() => rowsOf(page)).toEqual([expect.stringContaining('Wolf')])
  // the next one is over before he comes back
  for (const board of ['gluehwuermchen', 'tanzboden']) await remove(`boards/${board}/e/${uid}`)
  await page.reload()
  await expect.poll(() => rowsOf(page)).toEqual([expect.stringContaining('Wolf')])
})

test("today's challenge takes no result of another day", async () => {
  const device = await player('Mara')
  // as if these games had a new puzzle each day
  await device.context.route('**/velmora-board.js*', async route => {
    const script = await (await route.fetch()).text()
    const daily = `for (const [board] of Object.values(VelmoraBoard.REG)) board.fmt = 'daily'`
    await route.fulfill({ contentType: 'text/javascript', body: `${script};${daily}` })
  })
  const page = await device.open('/heute.html')
  const bestOf = async (day: number) => {
    await page.evaluate(
      best => {
        for (const game of ['gluehwuermchen', 'tanzboden'])
          localStorage.setItem(`${game}.stand`, JSON.stringify({ best }))
      },
      day * 100_000 + 7,
    )
    await page.reload()
    await page.getByText('Noch niemand eingetragen').waitFor()
    return page.locator('#best').innerText()
  }
  expect(await bestOf(berlinDay() - 3)).toBe('–')
  expect(await page.locator('#enter').isVisible()).toBe(false)
  expect(await bestOf(berlinDay())).toBe('7 Punkte')
  expect(await page.locator('#enter').isVisible()).toBe(true)
})

test("the day's list has each player once, and nobody for a day that is yet to come", async () => {
  const device = await player('Nora')
  const page = await device.open('/heute.html')
  await page.evaluate(async () => {
    for (const game of ['gluehwuermchen', 'tanzboden'])
      localStorage.setItem(`${game}.stand`, JSON.stringify({ best: 5 }))
    await VelmoraBoard!.saveProfile(true, 'Nora')
  })
  const enter = async () => {
    await page.reload()
    await page.getByRole('button', { name: 'Für heute eintragen' }).click()
  }
  const days = () => page.locator('#days').innerText()
  await enter()
  await expect.poll(days).toBe('1')
  await page.getByText('✓ Heute eingetragen').waitFor()
  // her sister plays on the same device
  await device.signIn('Mara')
  await page.reload()
  await page.getByRole('button', { name: 'Für heute eintragen' }).waitFor()
  await device.signIn('Nora')
  // as on a device that has not heard of it; done elsewhere, since this page may still be noting it
  await device.open('/anmelden.html')
  await page.evaluate(() => localStorage.removeItem('velmora-ach'))
  await device.open('/heute.html')
  await enter()
  await page.getByText('Du stehst heute schon mit einem besseren oder gleichen Wert in der Liste.').waitFor()
  expect(await days()).toBe('1')
  await page.clock.install({ time: Date.now() + 7 * 86_400_000 })
  await enter()
  await page.getByText('Eintragen gerade nicht möglich.').waitFor()
  expect(await days()).toBe('1')
})

test('whoever wants to delete an account with an ended sign-in can sign in anew', async () => {
  const device = await player('Mara')
  let asked = 0
  await device.context.route('**/securetoken*/**', route => {
    asked++
    return route.fulfill({ status: 400, json: { error: { message: 'TOKEN_EXPIRED' } } })
  })
  const page = await device.open('/konto-loeschen.html')
  const again = page.locator('#ended').getByRole('button', { name: 'Mit Google anmelden' })
  await again.waitFor()
  const before = asked
  await page.waitForTimeout(3000)
  expect(asked).toBe(before)

  await device.context.unroute('**/securetoken*/**')
  const opened = device.context.waitForEvent('page')
  await again.click()
  await (await opened).getByRole('button', { name: 'Mara' }).click()
  await page.getByText('Angemeldet als Mara').waitFor()
  expect(await page.getByLabel('Zum Bestätigen tippe').isVisible()).toBe(true)
})

test('a name that was written past our pages is starred wherever it stands', async () => {
  const device = await player('Aylin')
  const page = await device.open('/heute.html')
  await page.locator('#play').waitFor()
  // as the page would, but for the name
  const written = await page.evaluate(async () => {
    const { FS, account } = VelmoraCloud!
    const { uid, token } = (await account())!
    const { commitUrl, dailyBody, dayNum } = VelmoraEngage!
    const send = async (address: string, method: string, body: object) => {
      const headers = { Authorization: `Bearer ${token}` }
      return (await fetch(address, { method, headers, body: JSON.stringify(body) })).status
    }
    await VelmoraBoard!.saveProfile(true, 'Leuchtkäfer')
    const fields = {
      n: { stringValue: 'Du Idiot' },
      s: { doubleValue: 7 },
      o: { stringValue: 'desc' },
      t: { integerValue: '1' },
    }
    return [
      await send(`${FS}boards/tanzboden/e/${uid}`, 'PATCH', { fields }),
      await send(
        commitUrl(FS),
        'POST',
        dailyBody(FS, uid, dayNum(), 'Ruf 0170 1234567', 7, 'desc', 'pukari'),
      ),
    ]
  })
  expect(written).toEqual([200, 200])
  await page.reload()
  await expect.poll(async () => (await rowsOf(page))[0]).toMatch(/^\*\*\*\n/)
  await device.open('/ranglisten.html?game=tanzboden')
  await expect.poll(async () => (await rowsOf(page))[0]).toMatch(/^Du \*{5}\n/)
  await page.getByRole('button', { name: 'Spitzname ändern' }).click()
  await page.getByLabel('Neuer Spitzname').fill('Idiot')
  await page.getByRole('button', { name: 'Übernehmen' }).click()
  await page.getByText('⚠ Bitte bleib freundlich').waitFor()
})

test('what is typed into a radio profile at once is still there when the player is known', async () => {
  const device = await player('Mara')
  const page = await device.open('/radio-profil.html')
  await page.locator('#sdp-nick').fill('Fuchsfell')
  await page.waitForFunction(() => VelmoraCloud!.user()?.displayName)
  // longer than the page takes to look again
  await page.waitForTimeout(1000)
  expect(await page.locator('#sdp-nick').inputValue()).toBe('Fuchsfell')
})

test.each([
  ['ach', 'DEFS'],
  ['bug', 'KINDS'],
  ['chat', 'ROOMS'],
  ['chatfilter', 'check'],
  ['engage', 'dailyPick'],
  ['gameach', 'REG'],
])('velmora-%s also runs as a module without a page', async (name, member) => {
  const module = { exports: {} }
  new Function('module', await readFile(join(folder, `cloud/velmora-${name}.js`), 'utf8'))(module)
  expect(module.exports).toHaveProperty(member)
})
