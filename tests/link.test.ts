/** Two devices find each other through the cloud and talk over a real peer connection. */
import type { BrowserContext, Page } from 'playwright-core'
import { build, type Rollup } from 'vite'
import { beforeAll, expect, test } from 'vitest'
import type {} from '../cloud/fire-peer.ts'
import type { Link, LinkMessage } from '../pukari/src/core/net.ts'
import { type Site, startSite } from './site.ts'

declare const kit: typeof import('../pukari/src/core/net.ts')
declare let link: Link
declare const heard: LinkMessage[]

let site: Site
let script: string
beforeAll(async () => {
  site = await startSite()
  const [bundle] = (await build({
    configFile: false,
    logLevel: 'warn',
    build: { write: false, lib: { entry: 'pukari/src/core/net.ts', formats: ['iife'], name: 'kit' } },
  })) as Rollup.RollupOutput[]
  script = bundle!.output[0].code
})

/** A device's page with the page global `link`, and `heard`, the messages that it got. */
async function openDevice(query = ''): Promise<Page> {
  const { context, open } = await site.newDevice()
  await context.route('**/probe.html*', route =>
    route.fulfill({
      contentType: 'text/html; charset=utf-8',
      body: `<!doctype html><script src="/cloud/fire-peer.js"></script><script>${script}</script>
        <script>
          const heard = []
          let link = new kit.Link()
          link.on(message => { heard.push(message) })
        </script>`,
    }),
  )
  await serveBroker(context)
  return open(`/probe.html${query}`)
}

/** Where each device's page waits for messages of the fallback library's public broker. */
const atBroker = new Map<string, (message: object) => void>()

/** Answers in the broker's place, which brings together whom the cloud can't. */
async function serveBroker(context: BrowserContext): Promise<void> {
  await context.route(/^https:\/\/0\.peerjs\.com\//, route =>
    route.fulfill({ body: crypto.randomUUID(), headers: { 'Access-Control-Allow-Origin': '*' } }),
  )
  await context.routeWebSocket(/^wss:\/\/0\.peerjs\.com\//, socket => {
    const src = new URL(socket.url()).searchParams.get('id')!
    const send = (message: object) => socket.send(JSON.stringify(message))
    if (atBroker.has(src)) return send({ type: 'ID-TAKEN' })
    atBroker.set(src, send)
    socket.onClose(() => atBroker.delete(src))
    socket.onMessage(text => {
      const message = JSON.parse(String(text))
      if (!message.dst) return
      const receive = atBroker.get(message.dst)
      if (receive) receive({ ...message, src })
      else if (message.type === 'OFFER') send({ type: 'EXPIRE', src: message.dst })
    })
    send({ type: 'OPEN' })
  })
}

const host = (page: Page) => page.evaluate(() => link.host(() => link.send({ t: 'welcome' })))
const hostAt = (page: Page, id: string) => page.evaluate(id => link.hostAt(id, () => {}), id)
const join = (page: Page, code: string) => page.evaluate(code => link.join(code), code)
const next = (page: Page, type: string) => page.evaluate(type => link.recv(type), type)
const end = (page: Page) => expect.poll(() => page.evaluate(() => link.reason), { timeout: 30_000 })
const via = (page: Page) => page.evaluate(() => (link.peer as InstanceType<NonNullable<typeof Peer>>).via)

test('two devices talk until one leaves, and a third one is turned away', async () => {
  const [one, two, three] = await Promise.all([openDevice(), openDevice(), openDevice()])
  const code = await host(one)
  await join(two, code)
  expect(await next(two, 'welcome')).toEqual({ t: 'welcome' })
  expect([await via(one), await via(two)]).toEqual(['firebase', 'firebase'])

  await join(three, code)
  await end(three).toBe('full')

  // longer than a data channel takes in one go
  const text = 'Würfelqualle 🪼, '.repeat(30_000)
  await two.evaluate(text => {
    link.send({ t: 'story', text })
    link.send({ t: 'after' })
  }, text)
  const story = await next(one, 'story')
  expect(story!.text === text).toBe(true)
  expect(await one.evaluate(() => heard.map(({ t }) => t))).toEqual(['story', 'after'])

  await two.evaluate(() => link.close())
  await end(one).toBe('bye')
  expect(await two.evaluate(() => heard.at(-1))).toEqual({ t: 'closed', reason: 'bye-self' })
  const left = () => two.evaluate(code => FirePeer!.firebase.get(`p2p/pukari-${code}`), code)
  await expect.poll(left).toBeNull()
})

test('an id belongs to one device, also after a reload, until it lets go', async () => {
  const [one, two] = await Promise.all([openDevice(), openDevice()])
  const id = 'pukari-wonder-v1-3'
  const uid = (page: Page) => page.evaluate(() => FirePeer!.firebase.uid())
  expect(await hostAt(one, id)).toBe('ok')
  expect(await hostAt(two, id)).toBe('taken')

  const before = await uid(one)
  await one.reload()
  expect(await uid(one)).toBe(before)
  expect(await uid(two)).not.toBe(before)
  expect(await hostAt(one, id)).toBe('ok')
  expect(await hostAt(two, id)).toBe('taken')

  // its claim is still under way when it is given up
  await one.evaluate(id => {
    link.reset()
    const claim = link.hostAt(id, () => {})
    setTimeout(() => link.end(), 5)
    return claim
  }, id)
  await expect.poll(() => hostAt(two, id)).toBe('ok')
})

test('a code that the cloud does not know is looked up with the fallback library', async () => {
  const [old, modern] = await Promise.all([openDevice('?p2p=peerjs'), openDevice()])
  await expect(join(modern, 'NADA2')).rejects.toThrow('nocode')

  const code = await host(old)
  expect(await via(old)).toBe('peerjs')
  await join(modern, code)
  expect(await via(modern)).toBe('firebase')
  expect(await next(modern, 'welcome')).toEqual({ t: 'welcome' })
  await modern.goto('about:blank')
  await end(old).toBe('lost')
})
