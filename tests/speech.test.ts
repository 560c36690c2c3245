import type { Frame } from 'playwright-core'
import { beforeAll, expect, test } from 'vitest'
import { type Device, type Site, startSite } from './site.ts'

let site: Site
beforeAll(async () => {
  site = await startSite()
})

const script = '<script src="/cloud/velmora-cloud.js"></script>'

/** A page of somebody else that speaks for the games in its frame and writes down what they ask for. */
const portal = (frame: string) => `
  <script>
    const asked = []
    addEventListener('message', ({ data, source }) => {
      if (data.type !== 'lx-tts') return
      if (data.op === 'hello') source.postMessage({ type: 'lx-tts', op: 'host' }, '*')
      else asked.push(data)
    })
    const tell = (id, kind) => frames[0].postMessage({ type: 'lx-tts', op: 'ev', id, kind }, '*')
  </script>
  <iframe src="${frame}"></iframe>`

/** Opens pages that exist for this test only; the first one is shown. */
async function openPages(device: Device, pages: Record<string, string>) {
  for (const [address, body] of Object.entries(pages)) {
    await device.context.route(address, route =>
      route.fulfill({ contentType: 'text/html; charset=utf-8', body: `<!doctype html>${body}` }),
    )
  }
  return device.open(Object.keys(pages)[0]!)
}

/** Says something there; the frame's `heard` then lists what became of it. */
const say = (frame: Frame, text: string) =>
  frame.evaluate(line => {
    const utterance = new SpeechSynthesisUtterance(line)
    const heard: string[] = []
    utterance.onstart = ({ type }) => heard.push(type)
    utterance.onend = ({ type }) => heard.push(type)
    utterance.onerror = ({ type, error }) => heard.push(`${type} ${error}`)
    Object.assign(globalThis, { heard })
    speechSynthesis.speak(utterance)
  }, text)

const heard = (frame: Frame) => frame.evaluate(() => (globalThis as unknown as { heard: string[] }).heard)
const speaking = (frame: Frame) => frame.evaluate(() => speechSynthesis.speaking)

test('a game two frames deep speaks through the strange page around it', async () => {
  const device = await site.newDevice()
  const strange = site.url.replace('localhost', '127.0.0.1')
  const page = await openPages(device, {
    [`${strange}/portal`]: portal(`${site.url}/shelf`),
    [`${site.url}/shelf`]: `${script}<iframe src="/game"></iframe>`,
    [`${site.url}/game`]: script,
  })
  const game = page.frames().find(frame => frame.url().endsWith('/game'))!
  const asked = () => page.evaluate('asked') as Promise<{ op: string; id: string; text: string }[]>
  const relayed = () => game.evaluate(() => Object.hasOwn(speechSynthesis, 'speaking'))
  await expect.poll(relayed).toBe(true)

  await say(game, 'Willkommen!')
  expect(await speaking(game)).toBe(true)
  await expect.poll(asked).toMatchObject([{ op: 'speak', text: 'Willkommen!', rate: 1, volume: 1 }])
  await page.evaluate('tell(asked[0].id, "start"); tell(asked[0].id, "end")')
  await expect.poll(() => heard(game)).toEqual(['start', 'end'])
  expect(await speaking(game)).toBe(false)

  await say(game, 'Nicht so wichtig')
  await game.evaluate(() => speechSynthesis.cancel())
  expect(await heard(game)).toEqual(['error canceled'])
  await expect.poll(async () => (await asked()).map(({ op }) => op)).toEqual(['speak', 'speak', 'cancel'])

  await say(game, 'Und dann')
  await expect.poll(async () => (await asked()).length).toBe(4)
  await page.frames()[1]!.evaluate(() => document.querySelector('iframe')!.remove())
  await expect.poll(async () => (await asked()).at(-1)?.op).toBe('cancel')
  expect(device.errors).toEqual([])
})

test('a page speaks for frames of its own site only', async () => {
  const device = await site.newDevice()
  const strange = site.url.replace('localhost', '127.0.0.1')
  const greeting = `<script>
    const answers = []
    addEventListener('message', ({ data }) => answers.push(data.op))
    onload = () => parent.postMessage({ type: 'lx-tts', op: 'hello' }, '*')
  </script>`
  const page = await openPages(device, {
    [`${site.url}/shelf`]: `${script}<iframe src="${strange}/stranger"></iframe><iframe src="/own"></iframe>`,
    [`${strange}/stranger`]: greeting,
    [`${site.url}/own`]: greeting,
  })
  const [, stranger, own] = page.frames()
  await expect.poll(() => own!.evaluate('answers')).toEqual(['host'])
  expect(await stranger!.evaluate('answers')).toEqual([])
})

test.each([
  ['taken off the page', 'frame.remove()'],
  ['left for another page', 'frame.src = "/pages/style.css"'],
])('a game that is %s while it speaks falls silent', async (_, leave) => {
  const device = await site.newDevice()
  const page = await openPages(device, {
    // its engine never comes to the end of a line
    [`${site.url}/shelf`]: `<script>
        const asked = []
        speechSynthesis.speak = () => asked.push('speak')
        speechSynthesis.cancel = () => asked.push('cancel')
      </script>${script}<iframe src="${site.url}/game"></iframe>`,
    [`${site.url}/game`]: '',
  })
  const asked = () => page.evaluate('asked')
  await page.frames()[1]!.evaluate(() => {
    const say = (message: object) => parent.postMessage({ type: 'lx-tts', ...message }, '*')
    say({ op: 'speak', id: 'u1', text: 'Es war einmal' })
    addEventListener('pagehide', () => say({ op: 'cancel' }))
  })
  await expect.poll(asked).toEqual(['speak'])
  await page.evaluate(`{ const frame = document.querySelector('iframe'); ${leave} }`)
  await expect.poll(asked).toEqual(['speak', 'cancel'])
})
