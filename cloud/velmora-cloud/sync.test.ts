import { beforeEach, describe, expect, test, vi } from 'vitest'
import { createRng } from '../../pukari/src/core/rng.ts'
import type { AccountDocument, CloudUser } from '../shared/account.ts'
import { createDevice } from './device.ts'
import { openDeviceStore } from './device-store.ts'
import type { EngineFiles } from './engine-files.ts'
import { contents, fakePortal, fakeStorage } from './fakes.ts'
import { withSoundTimes } from './file-times.ts'
import { readTag } from './options.ts'
import { openOwners } from './owners.ts'
import { createRestoring } from './restore.ts'
import { createSignIn } from './sign-in.ts'
import { openStamps } from './stamps.ts'
import { changeSignIn, createState } from './state.ts'
import { hookStorage } from './storage-hook.ts'
import { createSync } from './sync.ts'
import { stampUnwatched } from './unwatched.ts'

const closeNotice = vi.hoisted(() => vi.fn())
const showReloadNotice = vi.hoisted(() => vi.fn((_takeOver: () => Promise<void>) => closeNotice))
vi.mock('./notice.ts', () => ({ showReloadNotice }))
vi.mock('./question.ts', () => ({ agreed: async () => true }))

const attributes: Record<string, string> = { 'data-game': 'probe', 'data-prefix': 'p.' }
const options = readTag({
  src: 'https://site.test/cloud/velmora-cloud.js',
  getAttribute: name => attributes[name] ?? null,
})
const player = (uid: string): CloudUser => ({
  uid,
  displayName: uid,
  email: '',
  photoURL: '',
  getIdToken: async () => uid,
})
const withPortalToken = (name: string): CloudUser => ({ ...player(name), uid: 'own', own: true })
const withCloudIdentity = (name: string): CloudUser => ({ ...player(name), uid: 'of the cloud' })

let portal: ReturnType<typeof fakePortal>
beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'], now: 10_000_000 })
  vi.stubGlobal('document', { visibilityState: 'visible' })
  portal = fakePortal()
  showReloadNotice.mockClear()
  closeNotice.mockClear()
})

const noFiles: EngineFiles = {
  idbRead: async () => null,
  signature: async () => null,
  idbWrite: async () => {},
}

/** A page with the game on it; `storage` outlives it, as in a browser. */
function openPage(storage: Storage, { files = noFiles, uid = 'mara' as string | null } = {}) {
  const store = openDeviceStore(storage)
  const stamps = openStamps(store, 'probe')
  const state = createState({ ...options, files: files === noFiles ? null : { database: '', starts: [] } })
  state.identity = uid === null ? null : player(uid)
  const identities = {
    wanted: () => state.identity !== null,
    holds: () => true,
    loadSdk: async () => state.identity,
    refreshToken: () => state.identity?.uid ?? null,
  } as Parameters<typeof createSync>[1]
  const leaving = {
    afterLoading: vi.fn(() => 'stay' as 'stay' | 'ask' | 'reload'),
    announce: vi.fn(),
    leave: vi.fn(),
  }
  const soundFiles = withSoundTimes(files, store, 'probe')
  const owners = openOwners(store, options.game, key => key.startsWith('p.') || files !== noFiles)
  const device = createDevice(store, stamps, soundFiles, key => key.startsWith('p.'), state.behind, owners)
  const sync = createSync(state, identities, device, owners, leaving)
  hookStorage(storage, {
    mirrored: key => key.startsWith('p.'),
    closed: () => state.leaving,
    read: device.read,
    written: device.written,
  })
  const restoring = createRestoring(state, identities, device, owners, sync, leaving)
  const { refresh } = createSignIn(
    state,
    store,
    identities,
    sync,
    false,
    async () => {},
    async () => {},
  )
  return { state, device, sync, leaving, restoring, refresh }
}

const saves = (...entries: (readonly [key: string, v: string | null, t: number])[]): AccountDocument =>
  Object.fromEntries(entries.map(([key, v, t]) => [key, { v, t }]))

/** What the cloud keeps, but for the account's mark. */
const values = async (name = 'probe', uid = 'mara') => {
  const { 'velmora-cloud-owner': _, ...document } = await portal.get(uid, name)
  return Object.fromEntries(Object.entries(document).map(([key, { v }]) => [key, v]))
}

const later = (ms = 1000) => vi.setSystemTime(Date.now() + ms)

describe('two devices', () => {
  test('the newer save of each slot wins, and what a first pass replaces is kept', async () => {
    portal.put('mara', 'probe', saves(['p.1', 'cloud', 9_000_000], ['p.2', 'cloud', 1000], ['other', 'x', 5]))
    const storage = fakeStorage({ 'p.1': 'old, never stamped' })
    const page = openPage(storage)
    storage.setItem('p.2', 'played')
    await page.sync.sync()
    expect(storage.getItem('p.1')).toBe('cloud')
    expect(storage.getItem('other')).toBeNull()
    expect(await values()).toEqual({ 'p.1': 'cloud', 'p.2': 'played', other: 'x' })
    expect(await values('probe__alt')).toEqual({ 'p.1': 'old, never stamped', 'p.2': 'cloud' })
  })

  test('a deleted save is deleted everywhere', async () => {
    const [phone, desktop] = [fakeStorage(), fakeStorage()]
    const [onPhone, onDesktop] = [openPage(phone), openPage(desktop)]
    phone.setItem('p.1', 'played')
    await onPhone.sync.sync()
    await onDesktop.sync.sync()
    later()
    phone.removeItem('p.1')
    await onPhone.sync.sync()
    await onDesktop.sync.sync(false, true)
    expect(desktop.getItem('p.1')).toBeNull()
  })

  test.each([
    ['first', 'desktop', 'phone'],
    ['last', 'phone', 'desktop'],
  ])(
    'both played on at once: the later save goes on, also if it is sent %s, the other becomes the backup',
    async (_, last, former) => {
      const devices = { phone: fakeStorage(), desktop: fakeStorage() }
      const [onPhone, onDesktop] = [openPage(devices.phone), openPage(devices.desktop)]
      await onPhone.sync.sync()
      await onDesktop.sync.sync()
      for (const device of [former, last]) {
        devices[device as keyof typeof devices].setItem('p.1', device)
        later()
      }
      await onDesktop.sync.sync()
      // its copy of the cloud is older than the desktop's write, so the portal refuses it
      await onPhone.sync.sync()
      expect(onPhone.state.lastError).toBe('')
      expect(devices.phone.getItem('p.1')).toBe(last)
      expect(await values('probe__alt')).toEqual({ 'p.1': former })
    },
  )

  test('of two games that were begun without a line on devices in use, the later one goes on', async () => {
    portal.put('mara', 'probe', saves(['p.1', 'played', 5]))
    const [phone, tablet] = [fakeStorage(), fakeStorage()]
    for (const storage of [phone, tablet]) await openPage(storage).sync.sync()
    const pages = [tablet, phone].map(storage => openPage(storage))
    tablet.setItem('p.2', 'tablet')
    later()
    phone.setItem('p.2', 'phone')
    for (const { sync } of pages) await sync.sync()
    expect(await values()).toEqual({ 'p.1': 'played', 'p.2': 'phone' })
    expect(await values('probe__alt')).toEqual({ 'p.2': 'tablet' })
  })

  test('a game that goes on with what came to an empty place puts nothing aside', async () => {
    portal.put('mara', 'probe', saves(['p.1', 'far ahead', 5]))
    const storage = fakeStorage()
    const page = openPage(storage)
    await page.sync.sync()
    storage.setItem('p.1', `${storage.getItem('p.1')}, and a step`)
    await page.sync.sync()
    expect(await values()).toEqual({ 'p.1': 'far ahead, and a step' })
    expect(await values('probe__alt')).toEqual({})
  })

  test.each([
    ['never read leaves that one in the backup', 'old, and a step', 'far ahead'],
    ['goes on with puts nothing aside', 'far ahead, and a step', undefined],
  ])('a game that saves over a newer state which it %s', async (_, next, backup) => {
    const storage = fakeStorage({ 'p.1': 'old' })
    const page = openPage(storage)
    await page.sync.sync()
    portal.put('mara', 'probe', saves(['p.1', 'far ahead', Date.now() + 5]))
    await page.sync.sync(false, true)
    expect(storage.getItem('p.1')).toBe('far ahead')
    if (!backup) page.device.taken('p.1')
    later()
    storage.setItem('p.1', next)
    await page.sync.sync()
    expect(await values()).toEqual({ 'p.1': next })
    expect(await values('probe__alt')).toEqual(backup ? { 'p.1': backup } : {})
  })
})

/** One after the other: on which device, who (null: nobody is signed in), and what they save there (null: they delete). */
type Evenings = [
  'phone' | 'tablet',
  who: string | null,
  save?: string | null,
  how?: 'without a line' | 'while the page closes',
][]

const weeks = 'weeks of play'.repeat(9)
const more = `${weeks} and a step`
const others = "somebody else's weeks".repeat(9)

test.each<[string, Evenings, mara: string | null, backup: string | undefined, jonas?: string]>([
  [
    'A sibling signs in where another child has played since: both keep their game',
    [
      ['phone', 'mara', weeks],
      ['tablet', 'jonas', others],
      ['tablet', 'mara'],
      ['phone', 'mara'],
    ],
    weeks,
    undefined,
    others,
  ],
  [
    'A sibling deletes the game of another child, who finds it again',
    [
      ['tablet', 'mara', weeks],
      ['tablet', 'jonas', null],
      ['tablet', 'mara'],
    ],
    weeks,
    undefined,
  ],
  [
    'Without signing in, somebody deletes the game of a child, who finds it again',
    [
      ['tablet', 'mara', weeks],
      ['tablet', null, null],
      ['tablet', 'mara'],
    ],
    weeks,
    undefined,
  ],
  [
    'Without signing in, somebody begins another game in its place',
    [
      ['tablet', 'mara', weeks],
      ['tablet', null, 'tried'],
      ['tablet', 'mara'],
    ],
    weeks,
    'tried',
  ],
  [
    'Without signing in, somebody begins another game in its place, and plays it for long',
    [
      ['tablet', 'mara', weeks],
      ['tablet', null, 'tried'],
      ['tablet', null, others],
      ['tablet', 'mara'],
    ],
    weeks,
    others,
  ],
  [
    'Without signing in, somebody begins another game in its place, and plays for much longer than that one',
    [
      ['tablet', 'mara', 'an evening'],
      ['tablet', null, null],
      ['tablet', null, weeks],
      ['tablet', 'mara'],
    ],
    weeks,
    'an evening',
  ],
  [
    'Without signing in, a child goes on with the own game',
    [
      ['tablet', 'mara', weeks],
      ['tablet', null, more],
      ['tablet', 'mara'],
    ],
    more,
    undefined,
  ],
  [
    "Without signing in, a child has a look at a sibling's game, and then signs in",
    [
      ['phone', 'mara', weeks],
      ['tablet', 'jonas', others],
      ['tablet', null, `${others}!`],
      ['tablet', 'mara'],
    ],
    weeks,
    undefined,
    others,
  ],
  [
    'Without signing in, somebody goes on from an early state of the own game',
    [
      ['tablet', 'mara', 'tried'],
      ['phone', 'mara', weeks],
      ['tablet', null, 'tried!'],
      ['tablet', 'mara'],
    ],
    weeks,
    'tried!',
  ],
  [
    'The same, and a sibling has signed in there before the child does',
    [
      ['phone', 'jonas', others],
      ['tablet', 'mara', 'tried'],
      ['phone', 'mara', weeks],
      ['tablet', null, 'tried!'],
      ['tablet', 'jonas'],
      ['tablet', 'mara'],
    ],
    weeks,
    'tried!',
    others,
  ],
  [
    'A child begins anew without a line, and a sibling signs in, who has not played for long either',
    [
      ['phone', 'mara', 'tried'],
      ['tablet', 'jonas', others],
      ['tablet', 'jonas', 'anew', 'without a line'],
      ['tablet', 'mara'],
    ],
    'tried',
    undefined,
    others,
  ],
  [
    'A child begins anew on the phone after a sibling has signed in where the long game lay',
    [
      ['phone', 'jonas', others],
      ['tablet', 'mara', weeks],
      ['tablet', 'jonas'],
      ['phone', 'mara', 'anew'],
      ['tablet', 'mara'],
    ],
    'anew',
    undefined,
    others,
  ],
  [
    'Ten minutes on a new tablet, and only then a sign-in',
    [
      ['phone', 'mara', weeks],
      ['tablet', null, 'tried'],
      ['tablet', 'mara'],
      ['phone', 'mara'],
    ],
    weeks,
    'tried',
  ],
  [
    'A child has signed out and plays a new game on the phone, while the tablet still holds the long one',
    [
      ['tablet', 'mara', 'tried'],
      ['tablet', 'mara', weeks, 'while the page closes'],
      ['tablet', null],
      ['phone', 'mara', 'anew'],
      ['tablet', 'mara'],
    ],
    'anew',
    undefined,
  ],
  [
    'Without signing in, somebody plays for minutes where a child had deleted the own game',
    [
      ['tablet', 'mara', 'tried'],
      ['tablet', 'mara', null],
      ['phone', null, 'level 3'],
      ['phone', 'mara'],
    ],
    'level 3',
    undefined,
  ],
  [
    'Where a child has deleted the own game, a sibling begins another one, before the first answer of the cloud',
    [
      ['tablet', 'mara', weeks],
      ['tablet', 'mara', null],
      ['tablet', 'jonas', others, 'without a line'],
      ['tablet', 'jonas'],
      ['tablet', 'mara'],
    ],
    null,
    undefined,
    others,
  ],
  [
    'A game whose saves are always of one length, begun on a new tablet before the first answer of the cloud',
    [
      ['phone', 'mara', weeks],
      ['tablet', 'mara', weeks.toUpperCase(), 'without a line'],
      ['tablet', 'mara'],
    ],
    weeks,
    weeks.toUpperCase(),
  ],
  [
    'Ten minutes on a new tablet, signed in, but the first answer of the cloud comes only later',
    [
      ['phone', 'mara', weeks],
      ['tablet', 'mara', 'tried', 'without a line'],
      ['tablet', 'mara'],
      ['phone', 'mara'],
    ],
    weeks,
    'tried',
  ],
  [
    'The other way round: weeks without a sign-in, and ten minutes with one',
    [
      ['phone', null, weeks],
      ['tablet', 'mara', 'tried'],
      ['phone', 'mara'],
      ['tablet', 'mara'],
    ],
    weeks,
    'tried',
  ],
  [
    'Two games that are alike: that of the account goes on, whoever has tried the other one',
    [
      ['phone', 'mara', weeks],
      ['tablet', null, more],
      ['tablet', 'mara'],
      ['phone', 'mara'],
    ],
    weeks,
    more,
  ],
  [
    'After such a mishap, both devices are used in turn',
    [
      ['phone', 'mara', weeks],
      ['tablet', null, 'tried'],
      ['tablet', 'mara', `${weeks}, Monday`],
      ['phone', 'mara', `${weeks}, Tuesday`, 'while the page closes'],
      // more writes than an account's document remembers devices
      ...'123456789'.split('').map((at): Evenings[number] => ['tablet', 'mara', `${weeks}, Wednesday ${at}`]),
      ['tablet', 'mara', `${weeks}, Wednesday`, 'while the page closes'],
      ['phone', 'mara', `${weeks}, Thursday`],
      ['phone', 'mara', `${weeks}, Friday`, 'without a line'],
      ['phone', 'mara'],
      ['tablet', 'mara', `${weeks}, Saturday`],
    ],
    `${weeks}, Saturday`,
    'tried',
  ],
  [
    'Somebody begins anew, and that goes for all own devices',
    [
      ['phone', 'mara', weeks],
      ['tablet', 'mara'],
      ['tablet', 'mara', 'anew'],
      ['phone', 'mara'],
    ],
    'anew',
    undefined,
  ],
  [
    'The last steps of a child without a line stay with the game, although it joins the new account of a sibling',
    [
      ['tablet', 'mara', weeks],
      ['tablet', 'mara', more, 'without a line'],
      ['tablet', 'jonas'],
      ['tablet', 'mara'],
    ],
    more,
    undefined,
    more,
  ],
  [
    'The last steps of a child without a line outlast the evening of a sibling',
    [
      ['tablet', 'mara', weeks],
      ['phone', 'jonas', others],
      ['tablet', 'mara', more, 'without a line'],
      ['tablet', 'jonas', `${others}!`],
      ['tablet', 'mara'],
    ],
    more,
    undefined,
    `${others}!`,
  ],
])('%s', async (_, evenings, mara, backup, jonas) => {
  const devices = { phone: fakeStorage(), tablet: fakeStorage() }
  for (const [device, uid, save, how] of evenings) {
    portal.before = async () => (how === 'without a line' ? 503 : undefined)
    const open = () => {
      const storage = fakeStorage(contents(devices[device]))
      devices[device] = storage
      const page = openPage(storage, { uid })
      page.leaving.afterLoading.mockReturnValue('reload')
      return { storage, ...page }
    }
    let page = open()
    await page.sync.sync()
    if (page.state.leaving) {
      page = open()
      await page.sync.sync()
    }
    later()
    if (save === null) page.storage.removeItem('p.1')
    else if (save) page.storage.setItem('p.1', save)
    portal.unheard = how === 'while the page closes'
    const pass = page.sync.sync(true)
    if (portal.unheard) await vi.advanceTimersByTimeAsync(1)
    else await pass
    portal.unheard = false
    later()
  }
  const [last] = evenings.at(-1)!
  expect(devices[last].getItem('p.1')).toBe(mara)
  expect(await values()).toEqual({ 'p.1': mara })
  expect(await values('probe__alt')).toEqual(backup ? { 'p.1': backup } : {})
  if (jonas) expect(await values('probe', 'jonas')).toEqual({ 'p.1': jonas })
})

describe('those who play without an account', () => {
  let storage: Storage
  /** Opens the game, as often as it begins anew; answers what the player finds there, and then plays without a line. */
  const evening = async (uid: string | null, save?: string, { room = Number.POSITIVE_INFINITY } = {}) => {
    for (let page = 1; ; page++) {
      storage = fakeStorage(contents(storage), room)
      const { state, sync } = openPage(storage, { uid })
      await sync.sync()
      if (state.leaving && page < 3) continue
      expect(state.leaving).toBe(false)
      const found = storage.getItem('p.1')
      later()
      if (save) storage.setItem('p.1', save)
      portal.before = async () => 503
      await sync.sync()
      portal.before = async () => undefined
      return found
    }
  }
  beforeEach(() => {
    storage = fakeStorage()
    portal.put('jonas', 'probe', saves(['p.1', others, 5]))
  })

  test('find their game again when a sibling has signed out, who loses nothing either', async () => {
    expect(await evening(null, weeks)).toBeNull()
    expect(await evening('jonas', `${others}!`)).toBe(others)
    expect(await evening(null, more)).toBe(weeks)
    expect(await evening('jonas')).toBe(`${others}!`)
    expect(await evening(null)).toBe(more)
  })

  test('find it at once when a sibling signs out on the title, who signs in again and misses nothing', async () => {
    await evening(null, weeks)
    await evening('jonas', `${others}!`)
    storage = fakeStorage(contents(storage))
    const { state, sync } = openPage(storage, { uid: 'jonas' })
    await sync.sync()
    await sync.giveBack()
    expect(state.leaving).toBe(false)
    // the line is gone, and nobody has had these steps
    portal.before = async () => 503
    storage.setItem('p.1', `${others}!!`)
    await sync.sync()
    portal.before = async () => undefined
    changeSignIn(state, null)
    await sync.giveBack()
    expect(state.leaving).toBe(true)
    expect(storage.getItem('p.1')).toBe(weeks)
    expect(await evening('jonas')).toBe(`${others}!!`)
    expect(await evening(null)).toBe(weeks)
  })

  test('find it also if the cloud script was missing when they began', async () => {
    storage.setItem('p.1', weeks)
    stampUnwatched(storage, 'probe', 'p.1')
    expect(await evening(null)).toBe(weeks)
    expect(await evening('jonas')).toBe(others)
    expect(await evening(null)).toBe(weeks)
  })

  test("leave the sibling's only older state alone as soon as it is known that they come back", async () => {
    const inBackup = async () => (await values('probe__alt', 'jonas'))['p.1']
    const months = weeks.repeat(3)
    await evening(null, weeks)
    await evening('jonas')
    // should it have been the same child all along
    expect(await inBackup()).toBe(weeks)
    portal.put('jonas', 'probe__alt', saves(['p.1', 'that Jonas may miss', 5]))
    await evening(null, months)
    await evening('jonas')
    expect(await inBackup()).toBe('that Jonas may miss')
    expect(await evening(null)).toBe(months)
    // without room to wait here, it has no other place
    await evening('jonas', undefined, { room: months.length + 9 })
    expect(await inBackup()).toBe(months)
  })

  test("leave the sibling's game alone where another one's lies since it made way for theirs", async () => {
    const months = weeks.repeat(9)
    portal.put('mara', 'probe', saves(['p.1', months, 5]))
    portal.put('jonas', 'probe', saves(['p.2', others, 5]))
    await evening('mara')
    storage = fakeStorage(contents(storage))
    const { sync } = openPage(storage, { uid: null })
    await sync.sync()
    later()
    storage.setItem('p.2', months)
    storage.setItem('p.1', 'tried')
    await sync.sync()
    await evening('jonas')
    expect(storage.getItem('p.2')).toBe(others)
    expect((await values('probe', 'jonas'))['p.2']).toBe(others)
    expect(await evening('mara')).toBe(months)
  })

  test("leave the sibling no second copy of a game that had made way for theirs, not even after another device's evening", async () => {
    for (const months of [weeks.repeat(9), `${weeks.repeat(9)}!`]) {
      portal.put('mara', 'probe', saves(['p.1', weeks.repeat(9), 5]))
      storage = fakeStorage()
      await evening('mara')
      storage = fakeStorage(contents(storage))
      const { sync } = openPage(storage, { uid: null })
      await sync.sync()
      later()
      storage.setItem('p.3', storage.getItem('p.1')!)
      storage.setItem('p.1', 'tried')
      await sync.sync()
      portal.put('mara', 'probe', saves(['p.1', months, Date.now() + 5]))
      expect(await evening('mara')).toBe(months)
      expect(await values()).toEqual({ 'p.1': months })
      expect(await evening(null)).toBe('tried')
      expect(storage.getItem('p.3')).toBeNull()
    }
  })

  test('keep it to themselves however long they play, and so does the sibling', async () => {
    await evening(null, weeks)
    await evening('jonas')
    await evening(null, weeks.repeat(9))
    expect(await evening('jonas')).toBe(others)
    expect(await evening(null)).toBe(weeks.repeat(9))
  })

  test("keep it also if it was begun in the place of a sibling's game before the last update of the site", async () => {
    await evening('jonas')
    await evening(null, 'tried')
    await evening(null, weeks)
    // whose game it had replaced
    const notes = storage.getItem('velmora-cloud-owner:probe')!
    const [mark] = (await portal.get('jonas', 'probe'))['velmora-cloud-owner']!.v!.split(' ')
    storage.setItem('velmora-cloud-owner:probe', notes.replace('"owner":""', `"owner":"${mark}"`))
    expect(await evening('jonas')).toBe(others)
    expect(await evening(null)).toBe(weeks)
  })

  test('begin anew for good, also if a sibling once signed in for a moment on a bad line', async () => {
    await evening(null, weeks)
    const { sync } = openPage(storage, { uid: 'jonas' })
    portal.before = async (_, game) => (game === 'probe__alt' ? 503 : undefined)
    await sync.sync()
    portal.before = async () => undefined
    await evening(null, more)
    await evening(null, 'anew')
    expect(await evening(null)).toBe('anew')
  })

  test('find all of their slots again, whichever was begun later on the page on which the sibling has signed out', async () => {
    portal.put('jonas', 'probe', saves(['p.1', others, 5], ['p.2', others, 5]))
    await evening(null, weeks)
    await evening('jonas')
    storage = fakeStorage(contents(storage))
    const { state, sync } = openPage(storage, { uid: 'jonas' })
    await sync.sync()
    changeSignIn(state, null)
    for (const save of ['tried', more]) {
      storage.setItem('p.2', save)
      await sync.sync()
    }
    expect(await evening('jonas')).toBe(others)
    expect(await evening(null)).toBe(weeks)
    expect(storage.getItem('p.2')).toBe(more)
  })

  test.each([
    ['begins anew in its place', 'tried'],
    ['deletes it', null],
  ])('find it again if somebody whose account had none goes on with it and then %s', async (_, save) => {
    await evening(null, weeks)
    expect(await evening('mara')).toBe(weeks)
    // which is all right as long as they play it together
    expect(await evening(null, more)).toBe(weeks)
    expect(await evening('mara')).toBe(more)
    const { sync } = openPage(storage, { uid: 'mara' })
    await sync.sync()
    if (save) storage.setItem('p.1', save)
    else storage.removeItem('p.1')
    await sync.sync()
    expect(await evening(null)).toBe(more)
    expect(await evening('mara')).toBe(save)
  })

  test('find again the one of two slots that the new account of a sibling has deleted', async () => {
    storage.setItem('p.2', others)
    await evening(null, weeks)
    await evening('mara')
    storage = fakeStorage(contents(storage))
    const { sync } = openPage(storage, { uid: 'mara' })
    await sync.sync()
    storage.removeItem('p.1')
    await sync.sync()
    expect(await evening(null)).toBe(weeks)
    expect(storage.getItem('p.2')).toBe(others)
  })

  test('find what they have begun since their game went on in an account', async () => {
    await evening(null, weeks)
    await evening('mara')
    expect(await evening(null, 'tried')).toBe(weeks)
    expect(await evening('mara')).toBe(weeks)
    expect(await evening(null)).toBe('tried')
  })

  test('find what an account has begun beside their game, too', async () => {
    await evening(null, weeks)
    await evening('mara')
    const { sync } = openPage(storage, { uid: 'mara' })
    await sync.sync()
    storage.setItem('p.2', more)
    storage.setItem('p.1', 'anew')
    await sync.sync()
    expect(await evening(null)).toBe('anew')
    expect(storage.getItem('p.2')).toBe(more)
  })

  test('find all of their game and nothing of a sibling who has more slots, whose game goes into no other account', async () => {
    portal.put('jonas', 'probe', saves(['p.1', others, 5], ['p.2', others, 5]))
    portal.put('lena', 'probe', saves(['p.1', more, 5]))
    await evening(null, weeks)
    await evening('jonas')
    expect(await evening(null)).toBe(weeks)
    expect.soft(storage.getItem('p.2')).toBeNull()
    expect(await evening('lena')).toBe(more)
    expect.soft(await values('probe', 'lena')).toEqual({ 'p.1': more })
    await evening('jonas')
    expect(contents(storage)).toMatchObject({ 'p.1': others, 'p.2': others })
  })

  test('find it also after the evening of a third child, if it has gone on in the new account of a sibling', async () => {
    await evening(null, weeks)
    expect(await evening('mara')).toBe(weeks)
    expect(await evening('jonas')).toBe(others)
    expect(await evening(null, more)).toBe(weeks)
    expect(await evening('jonas')).toBe(others)
    expect(await evening(null)).toBe(more)
    expect(await evening('mara')).toBe(more)
  })

  test('play on with the newest state, also if another device has given that account a new mark', async () => {
    await evening(null, weeks)
    await evening('mara')
    const mark = { 'velmora-cloud-owner': { v: 'new', t: 1 } }
    portal.put('mara', 'probe', { ...(await portal.get('mara', 'probe')), ...mark })
    expect(await evening('mara', more)).toBe(weeks)
    expect(await evening(null)).toBe(more)
  })

  test('find it after a third child, too, where the new account has moved it to make room for another one', async () => {
    await evening(null, weeks)
    await evening('mara')
    const { sync } = openPage(storage, { uid: 'mara' })
    await sync.sync()
    storage.setItem('p.3', weeks)
    storage.setItem('p.1', 'tried')
    await sync.sync()
    expect(await evening('jonas')).toBe(others)
    expect(await evening(null)).toBe('tried')
    expect(storage.getItem('p.3')).toBe(weeks)
  })

  test.each([
    ['an hour', 1500],
    ['months', 9000],
  ])(
    'see the game of %s that has come to a device on which they had only chosen settings',
    async (_, length) => {
      const [played, loud, muted] = [weeks.padEnd(length), 'loud'.padEnd(900), 'muted'.padEnd(900)]
      portal.put('jonas', 'probe', saves(['p.1', played, 5], ['p.2', others, 5], ['p.settings', loud, 5]))
      storage.setItem('p.settings', muted)
      await evening(null)
      expect(await evening('jonas')).toBe(played)
      expect(await evening(null)).toBe(played)
      expect(contents(storage)).toMatchObject({ 'p.2': others, 'p.settings': muted })
      expect(await evening('jonas')).toBe(played)
      expect(storage.getItem('p.settings')).toBe(loud)
    },
  )

  test('go on in the slot that they played last, also if their account had ten minutes in another one', async () => {
    portal.put('jonas', 'probe', saves(['p.3', 'ten minutes', 5], ['p.selected', '3', 5]))
    storage.setItem('p.selected', '1')
    await evening(null, weeks)
    expect(await evening('jonas')).toBe(weeks)
    expect(await values('probe', 'jonas')).toEqual({ 'p.1': weeks, 'p.3': 'ten minutes', 'p.selected': '1' })
  })

  test('take along into their account what they have begun beside its game while they were signed out', async () => {
    const hours = others.repeat(15)
    portal.put('jonas', 'probe', saves(['p.1', hours, 5], ['p.2', null, 5]))
    await evening('jonas')
    storage.setItem('p.2', weeks)
    expect(await evening(null)).toBe(hours)
    await evening('jonas')
    expect(await values('probe', 'jonas')).toEqual({ 'p.1': hours, 'p.2': weeks })
  })

  test('keep it, however long, when a sibling signs in who has played for two hours elsewhere and keeps these', async () => {
    const [hours, months] = [others.repeat(15), weeks.repeat(50)]
    portal.put('jonas', 'probe', saves(['p.1', hours, 5], ['p.2', 'a milestone', 5]))
    for (const key of ['p.2', 'p.3']) storage.setItem(key, months)
    await evening(null, months)
    expect(await evening('jonas')).toBe(hours)
    expect(await values('probe', 'jonas')).toEqual({ 'p.1': hours, 'p.2': 'a milestone' })
    // should it have been the same child all along
    expect(await values('probe__alt', 'jonas')).toEqual({ 'p.1': months, 'p.2': months, 'p.3': months })
    expect(await evening(null)).toBe(months)
    portal.put('jonas', 'probe__alt', saves(['p.1', 'that Jonas may miss', 5]))
    await evening('jonas')
    expect(await values('probe__alt', 'jonas')).toEqual({ 'p.1': 'that Jonas may miss' })
  })

  test.each([
    ['', [player('mara')]],
    [", also with the portal's sign-in alone", [withPortalToken('mara')]],
    [', whose cloud identity came later', [withPortalToken('mara'), withCloudIdentity('mara')]],
  ])('keep what is left of a deleted account when a sibling signs in%s', async (_, identities) => {
    for (const identity of identities) {
      const page = openPage(storage)
      page.state.identity = identity
      storage.setItem('p.1', weeks)
      await page.sync.sync()
    }
    portal.forget('mara', 'probe')
    openOwners(openDeviceStore(storage), 'probe', () => true).forget([identities.at(-1)!.uid, 'mara'])
    expect(await evening('jonas')).toBe(others)
    expect(await evening(null)).toBe(weeks)
  })

  test('go on with the longer of two games of theirs', async () => {
    await evening(null, 'tried')
    await evening('jonas')
    storage = fakeStorage(contents(storage))
    const { state, sync } = openPage(storage, { uid: 'jonas' })
    await sync.sync()
    changeSignIn(state, null)
    for (const save of ['anew', weeks]) {
      storage.setItem('p.1', save)
      await sync.sync()
    }
    expect(await evening(null)).toBe(weeks)
  })

  test('go on with the newest state of a game that has gone on in an account', async () => {
    portal.put('jonas', 'probe', saves(['p.1', 'tried', 5]))
    await evening(null, weeks)
    expect(await evening('jonas', more)).toBe(weeks)
    expect(await evening(null)).toBe(more)
  })

  test('find it also if the sibling has deleted the own game there', async () => {
    await evening(null, weeks)
    await evening('jonas')
    storage = fakeStorage(contents(storage))
    const { sync } = openPage(storage, { uid: 'jonas' })
    await sync.sync()
    storage.removeItem('p.1')
    await sync.sync()
    expect(await evening(null)).toBe(weeks)
  })

  test('find it also where the sibling was the first to play', async () => {
    await evening('jonas')
    expect(await evening(null, 'tried')).toBe(others)
    await evening(null, weeks)
    expect(await evening('jonas')).toBe(others)
    expect(await evening(null)).toBe(weeks)
  })

  test.each([
    'comes back to that page an hour later',
    'opens another one',
    'sees the sibling sign in again',
    'sees a sibling sign in who has no game yet',
  ])(
    'find it also if something else was begun on the page on which the sibling has signed out: somebody %s',
    async next => {
      await evening(null, weeks)
      await evening('jonas')
      storage = fakeStorage(contents(storage))
      const { state, sync } = openPage(storage, { uid: 'jonas' })
      await sync.sync()
      changeSignIn(state, null)
      storage.setItem('p.1', 'tried')
      await sync.sync()
      if (next.startsWith('comes')) {
        // a sign-in window takes the sibling away from the page, too, and needs to find it again
        for (const away of [60_000, 900_000]) {
          expect(state.leaving).toBe(false)
          for (const visibilityState of ['hidden', 'hidden', 'visible']) {
            Object.assign(document, { visibilityState })
            await sync.sync()
            if (visibilityState === 'hidden') later(away / 2)
          }
        }
        expect(state.leaving).toBe(true)
      }
      if (next.startsWith('sees the')) expect(await evening('jonas')).toBe(others)
      if (next.startsWith('sees a')) expect(await evening('mara')).toBe('tried')
      expect(await evening(null)).toBe(weeks)
      expect(await evening('jonas')).toBe(others)
    },
  )

  test.each([
    ["the sibling's last steps beside it", 350],
    ['their own', 110],
  ])('wait for it as long as the device has no room for %s', async (_, room) => {
    await evening(null, weeks)
    await evening('jonas', `${others}!`)
    expect(await evening(null, undefined, { room })).toBe(`${others}!`)
    expect(await evening('jonas')).toBe(`${others}!`)
    expect(await evening(null)).toBe(weeks)
  })

  test('wait for it as long as nobody knows whose game lies there', async () => {
    await evening(null, weeks)
    await evening('jonas', `${others}!`)
    // what a device without room for its notes keeps of them
    storage.setItem('velmora-cloud-owner:probe', '{}')
    expect(await evening(null)).toBe(`${others}!`)
    expect(await evening('jonas')).toBe(`${others}!`)
    expect(await evening(null)).toBe(weeks)
  })

  test('go on with the game of a player who has signed out where they had none', async () => {
    const { sync } = openPage(storage, { uid: 'jonas' })
    // before the first answer
    portal.before = async () => 503
    await sync.sync()
    storage.setItem('p.1', 'tried')
    await sync.sync()
    portal.before = async () => undefined
    expect(await evening('jonas')).toBe(others)
    expect(await evening(null, `${others}!`)).toBe(others)
    expect(await evening('jonas')).toBe(`${others}!`)
  })
})

test('a slot that a sibling has left, or emptied without a line, belongs to whoever plays there next', async () => {
  portal.put('jonas', 'probe', saves(['p.1', others, 5]))
  portal.put('mara', 'probe', saves(['p.2', weeks, 5]))
  for (const emptied of [true, false]) {
    let storage = fakeStorage()
    const former = openPage(storage)
    await former.sync.sync()
    portal.before = async () => 503
    if (emptied) storage.removeItem('p.2')
    await former.sync.sync()
    portal.before = async () => undefined
    for (const save of [null, 'begun', 'played on']) {
      storage = fakeStorage(contents(storage))
      // as a game writes with `localStorage.level = 7`
      const unheard = openDeviceStore(storage)
      const { sync, state } = openPage(storage, { uid: 'jonas' })
      await sync.sync()
      if (save) unheard.set('p.2', save)
      await sync.sync()
      expect(state.leaving).toBe(!emptied && !save)
      if (save) expect(await values('probe', 'jonas')).toEqual({ 'p.1': others, 'p.2': save })
    }
    portal.forget('jonas', 'probe')
    portal.put('jonas', 'probe', saves(['p.1', others, 5]))
  }
})

test('in any family, each child finds exactly the own slots on the shared tablet and on the phone', async () => {
  for (let seed = 1; seed <= 100; seed++) {
    const { int, pick } = createRng(`family ${seed}`)
    portal = fakePortal()
    let games = 0
    const begin = (player: string) => `${player}'s ${++games}. game `.padEnd(900, '.')
    const devices = { phone: fakeStorage(), tablet: fakeStorage() }
    /** By player; Ida has no account. */
    const slots: Record<string, Record<string, string>> = { ida: {}, jonas: {}, lena: {}, mara: {} }
    for (const player of ['jonas', 'lena', 'mara']) {
      for (const slot of ['p.1', pick(['p.1', 'p.2', 'p.3'])])
        slots[player]![slot] = begin(player).repeat(int(3, 9))
      portal.put(
        player,
        'probe',
        saves(...Object.entries(slots[player]!).map(([slot, v]) => [slot, v, 5] as const)),
      )
    }
    const evenings: string[] = []
    for (let evening = 0; evening < 12; evening++) {
      const player = evening ? pick(['ida', 'ida', 'jonas', 'lena', 'mara']) : 'ida'
      const device = player === 'ida' ? 'tablet' : pick(['phone', 'tablet'] as const)
      evenings.push(`${player} on the ${device}`)
      let page: ReturnType<typeof openPage>
      let storage: Storage
      do {
        storage = devices[device] = fakeStorage(contents(devices[device]))
        page = openPage(storage, { uid: player === 'ida' ? null : player })
        page.leaving.afterLoading.mockReturnValue('reload')
        await page.sync.sync()
      } while (page.state.leaving)
      const own = slots[player]!
      const found = Object.entries(contents(storage)).filter(([key]) => key.startsWith('p.'))
      expect(Object.fromEntries(found), `${seed}: ${evenings.join(', ')}`).toEqual(own)
      const slot = evening ? pick(['p.1', ...Object.keys(own), 'p.2']) : 'p.1'
      own[slot] ??= begin(player)
      for (const step of ['!', '?'.repeat(int(1, 9000))]) {
        later()
        storage.setItem(slot, own[slot])
        await page.sync.sync(true)
        own[slot] += step
      }
      later()
      storage.setItem(slot, own[slot])
      await page.sync.sync(true)
    }
  }
})

test.each([
  ['begins anew before somebody signs in there who has begun another one in another tab', 'jonas', 1],
  ['goes on if the same child signs in again who plays in another tab, too', 'mara', 0],
])("a page that still runs a child's game %s", async (_, uid, times) => {
  const storage = fakeStorage({ 'p.1': weeks })
  const { state, sync, leaving } = openPage(storage)
  await sync.sync()
  changeSignIn(state, null)
  later()
  const otherTab = openDeviceStore(storage)
  otherTab.set('p.1', 'begun there')
  openStamps(otherTab, 'probe').touch('p.1')
  changeSignIn(state, player(uid))
  await sync.sync()
  expect(leaving.leave).toHaveBeenCalledTimes(times)
  storage.setItem('p.1', more)
  expect(storage.getItem('p.1')).toBe(times ? 'begun there' : more)
})

test("what was sent for a child as the page closed doesn't count as a sibling's who sends something there next", async () => {
  portal.put('mara', 'probe', saves(['p.1', weeks, 5]))
  let storage = fakeStorage()
  const open = (uid: string) => {
    storage = fakeStorage(contents(storage))
    return openPage(storage, { uid })
  }
  await open('jonas').sync.sync()
  for (const [uid, key, save] of [
    ['jonas', 'p.1', others],
    ['mara', 'p.2', 'tried'],
  ] as const) {
    const { sync } = open(uid)
    storage.setItem(key, save)
    portal.unheard = true
    sync.sync(true)
    await vi.advanceTimersByTimeAsync(1)
    portal.unheard = false
    later()
  }
  await open('mara').sync.sync()
  expect(storage.getItem('p.1')).toBe(weeks)
  expect(await values()).toEqual({ 'p.1': weeks, 'p.2': 'tried' })
  expect(await values('probe', 'jonas')).toEqual({ 'p.1': others })
})

test('a child who plays something else is asked before a game comes back that a guest has deleted', async () => {
  let storage = fakeStorage({ 'p.1': weeks })
  const open = (uid: string | null) => {
    storage = fakeStorage(contents(storage))
    return openPage(storage, { uid })
  }
  await open('mara').sync.sync()
  const guest = open(null)
  storage.removeItem('p.1')
  await guest.sync.sync()
  const { sync, leaving } = open('mara')
  leaving.afterLoading.mockReturnValue('ask')
  await sync.sync()
  expect(showReloadNotice).toHaveBeenCalledOnce()
  expect(leaving.leave).not.toHaveBeenCalled()
})

test('an edition of a game that knows fewer keys takes none of the others for a game that has vanished', async () => {
  const storage = fakeStorage({ 'p.1': weeks, 'p.2': weeks })
  await openPage(storage).sync.sync()
  const known = (key: string) => key === 'p.1'
  const owners = openOwners(openDeviceStore(storage), 'probe', known)
  const notes = () => storage.getItem('velmora-cloud-owner:probe')
  const before = notes()
  owners.begin(saves(['p.1', weeks, 5]))
  owners.watchGuests(saves(['p.1', weeks, 5]))
  expect(notes()).toBe(before)
})

test('a page needs no new beginning where two accounts hold the same game', async () => {
  let storage = fakeStorage({ 'p.1': weeks })
  for (const uid of ['mara', 'jonas', 'mara']) {
    storage = fakeStorage(contents(storage))
    const { sync, leaving } = openPage(storage, { uid })
    await sync.sync()
    expect(leaving.leave).not.toHaveBeenCalled()
  }
})

test('a minute on a new phone, before the cloud script comes, replaces no weeks', async () => {
  portal.put('mara', 'probe', saves(['p.1', weeks, 5]))
  const storage = fakeStorage({ 'p.1': 'tried' })
  stampUnwatched(storage, 'probe', 'p.1')
  await openPage(storage).sync.sync()
  expect(await values()).toEqual({ 'p.1': weeks })
  expect(await values('probe__alt')).toEqual({ 'p.1': 'tried' })
})

test('a game begun without an account replaces no weeks that came to the open page and that nobody has read there', async () => {
  portal.put('mara', 'probe', saves(['p.1', weeks, 5]))
  const storage = fakeStorage()
  const { state, sync } = openPage(storage)
  await sync.sync()
  changeSignIn(state, null)
  later()
  storage.setItem('p.1', others)
  await sync.sync()
  changeSignIn(state, player('mara'))
  await sync.sync()
  expect(await values()).toEqual({ 'p.1': weeks })
  expect(await values('probe__alt')).toEqual({ 'p.1': others })
})

test('of two small games one goes on as a whole, never the level of one with the score of the other', async () => {
  portal.put('mara', 'probe', saves(['p.level', '3', 5], ['p.score', '20', 5]))
  const storage = fakeStorage()
  const guest = openPage(storage, { uid: null })
  await guest.sync.sync()
  storage.setItem('p.level', '149')
  storage.setItem('p.score', '1486')
  await guest.sync.sync()
  later()
  await openPage(fakeStorage(contents(storage))).sync.sync()
  expect(await values()).toEqual({ 'p.level': '3', 'p.score': '20' })
  expect(await values('probe__alt')).toEqual({ 'p.level': '149', 'p.score': '1486' })
})

test('somebody begins another game right after a child has signed out, who signs in again a minute later', async () => {
  const storage = fakeStorage({ 'p.1': weeks })
  const { state, sync } = openPage(storage)
  await sync.sync()
  changeSignIn(state, null)
  later()
  storage.setItem('p.1', 'tried')
  sync.queue()
  await vi.advanceTimersByTimeAsync(60_000)
  changeSignIn(state, player('mara'))
  await sync.sync()
  expect(await values()).toEqual({ 'p.1': weeks })
  expect(await values('probe__alt')).toEqual({ 'p.1': 'tried' })
})

test.each([
  ['is theirs', 'mara', more, more],
  ['gives way to nothing that a guest has tried since', null, 'anew', weeks],
])(
  "a guest's long game that went on in the account of a child %s, also if its first page closed at once",
  async (_, uid, save, goesOn) => {
    let storage = fakeStorage({ 'p.1': 'tried' })
    const open = (uid: string | null) => {
      storage = fakeStorage(contents(storage))
      return openPage(storage, { uid })
    }
    await open('mara').sync.sync()
    later()
    const guest = open(null)
    for (const save of ['', weeks]) {
      storage.setItem('p.1', save)
      await guest.sync.sync()
    }
    portal.before = async (action, game) => {
      portal.unheard = action === 'saves_put' && game === 'probe'
      return undefined
    }
    open('mara').sync.sync(true)
    await vi.advanceTimersByTimeAsync(1)
    portal.before = async () => undefined
    portal.unheard = false
    expect(await values()).toEqual({ 'p.1': weeks })
    later()
    const { sync } = open(uid)
    storage.setItem('p.1', save)
    await sync.sync()
    await open('mara').sync.sync()
    expect(storage.getItem('p.1')).toBe(goesOn)
    expect(await values()).toEqual({ 'p.1': goesOn })
  },
)

test.each([
  ['owner', '{"keys":{"p.1":null}}'],
  ['owner', '{"keys":{"p.1":{"owner":5}},"receipt":{}}'],
  ['left', '{"MARK":null}'],
  ['left', '{"MARK":{"p.1":{"v":5}}}'],
])('damaged notes stop no saving: %s %s', async (name, notes) => {
  const storage = fakeStorage({ 'p.1': 'a' })
  await openPage(storage).sync.sync()
  const mark = (await portal.get('mara', 'probe'))['velmora-cloud-owner']!.v!.split(' ')[0]!
  storage.setItem(`velmora-cloud-${name}:probe`, notes.replace('MARK', mark))
  later()
  for (const uid of ['mara', 'jonas']) {
    const page = openPage(storage, { uid })
    storage.setItem('p.1', `${uid} plays`)
    await page.sync.sync()
    expect([page.state.lastError, await values('probe', uid)]).toEqual(['', { 'p.1': `${uid} plays` }])
  }
})

test.each([
  ['', player, player],
  [", also with the portal's sign-in alone", withPortalToken, withPortalToken],
  [', also with another identity than at first', withCloudIdentity, withPortalToken],
])(
  'a player whose saves were deleted from the cloud is still the same on all devices%s',
  async (_, first, known) => {
    const [phone, tablet] = [fakeStorage(), fakeStorage()]
    const open = (storage: Storage, identity = known) => {
      const page = openPage(storage)
      page.state.identity = identity('mara')
      return page
    }
    phone.setItem('p.1', weeks)
    await open(phone, first).sync.sync()
    for (const storage of [tablet, phone]) await open(storage).sync.sync()
    later()
    const page = open(phone)
    phone.setItem('p.1', more)
    await page.sync.sync()
    portal.forget('mara', 'probe')
    for (const storage of [tablet, phone]) await open(storage).sync.sync()
    expect(await values()).toEqual({ 'p.1': more })
  },
)

test('a player whose cloud identity comes after a save that never arrived is still the same', async () => {
  portal.put('mara', 'probe', saves(['p.1', weeks, 5]))
  const storage = fakeStorage({ 'p.1': weeks })
  const { state, sync } = openPage(storage)
  storage.setItem('p.1', more)
  state.identity = withPortalToken('mara')
  portal.before = async (action, game) => (action === 'saves_put' && game === 'probe' ? 503 : undefined)
  await sync.sync()
  portal.before = async () => undefined
  state.identity = withCloudIdentity('mara')
  await sync.sync()
  expect(storage.getItem('p.1')).toBe(more)
  expect(await values()).toEqual({ 'p.1': more })
})

test.each([
  ['', []],
  [', also after a sibling has signed in', ['jonas']],
])(
  'what never arrived is still the own game where another device was the first to save for the account%s',
  async (_, siblings) => {
    const open = (storage: Storage, identity: CloudUser) => {
      const page = openPage(storage)
      page.state.identity = identity
      return page.sync
    }
    const known = withCloudIdentity('mara')
    const [phone, tablet] = [fakeStorage(), fakeStorage()]
    const onPhone = open(phone, known)
    phone.setItem('p.1', 'phone')
    portal.before = async action => (action === 'saves_put' ? new Promise(() => {}) : undefined)
    onPhone.sync()
    await vi.advanceTimersByTimeAsync(1)
    portal.before = async () => undefined
    later()
    const onTablet = open(tablet, withPortalToken('mara'))
    tablet.setItem('p.1', 'tablet')
    await onTablet.sync()
    const phoneLater = fakeStorage(contents(phone))
    for (const name of siblings) {
      portal.put(name, 'probe', saves(['p.1', others, 5]))
      await open(phoneLater, player(name)).sync()
    }
    await open(phoneLater, known).sync()
    expect(await values()).toEqual({ 'p.1': 'tablet' })
    expect(await values('probe__alt')).toEqual({ 'p.1': 'phone' })
  },
)

test.each([
  ['the first page closed before its first save', 503, undefined],
  ['the device has no room for notes', undefined, 60],
])('a child who has signed out goes on with the own game, although %s', async (_, status, room) => {
  portal.put('mara', 'probe', saves(['p.1', 'Monday', 5]))
  const onPhone = openPage(fakeStorage())
  onPhone.state.identity = withCloudIdentity('mara')
  await onPhone.sync.sync()
  let storage = fakeStorage({ 'p.1': 'Tuesday' }, room)
  portal.before = async action => (action === 'saves_put' ? status : undefined)
  await openPage(storage).sync.sync()
  portal.before = async () => undefined
  storage = fakeStorage(contents(storage), room)
  const { state, sync } = openPage(storage, { uid: null })
  await sync.sync()
  later()
  storage.setItem('p.1', 'Wednesday')
  await sync.sync()
  changeSignIn(state, player('mara'))
  await sync.sync()
  expect(await values()).toEqual({ 'p.1': 'Wednesday' })
})

test('a portal account that joins the sign-in leaves the backup alone', async () => {
  portal.put('mara', 'probe', saves(['p.1', 'far ahead', 5]))
  const storage = fakeStorage()
  const page = openPage(storage)
  storage.setItem('p.1', 'new game')
  await page.sync.sync()
  later()
  storage.setItem('p.1', 'new game, a step on')
  await page.refresh()
  expect(await values()).toEqual({ 'p.1': 'new game, a step on' })
  expect(await values('probe__alt')).toEqual({ 'p.1': 'far ahead' })
})

describe('while a pass waits for the network', () => {
  test('what the game saves stays and goes out with the next pass', async () => {
    portal.put('mara', 'probe', saves(['p.1', 'cloud', 9_000_000]))
    const storage = fakeStorage({ 'p.1': 'old' })
    const page = openPage(storage)
    portal.before = async (_, game) => {
      if (game === 'probe__alt') storage.setItem('p.1', 'just saved')
      return undefined
    }
    await page.sync.sync()
    expect(storage.getItem('p.1')).toBe('just saved')
    await page.sync.sync()
    expect(await values()).toEqual({ 'p.1': 'just saved' })
    expect(await values('probe__alt')).toEqual({ 'p.1': 'cloud' })
  })

  test.each([
    ['that a closing page could still send waits for others', 100, 'v1'],
    ['too large for that is sent soon', 100_000, 'v2'],
  ])('a save %s', async (_, length, sent) => {
    const storage = fakeStorage()
    const { sync } = openPage(storage)
    const text = (start: string) =>
      start + Array.from({ length }, (_, i) => Math.sin(i).toString(36)[6]).join('')
    storage.setItem('p.1', text('v1'))
    await sync.sync()
    storage.setItem('p.1', text('v2'))
    sync.queue()
    await vi.advanceTimersByTimeAsync(40_000)
    // packing takes time of its own
    await vi.waitFor(async () =>
      expect((await portal.get('mara', 'probe'))['p.1']?.v?.slice(0, 2)).toBe(sent),
    )
  })

  test('a game that saves every second is sent all the same', async () => {
    const storage = fakeStorage()
    const { sync } = openPage(storage)
    await sync.sync()
    for (let second = 0; second < 150; second++) {
      storage.setItem('p.1', String(second))
      sync.queue()
      await vi.advanceTimersByTimeAsync(1000)
    }
    expect(Number((await values())['p.1'])).toBeGreaterThan(100)
  })

  test.each([
    ['saves_get', undefined],
    ['saves_put', undefined],
    ['saves_put', 500],
  ])('a change of accounts during %s mixes nothing (%s)', async (during, status) => {
    portal.put('mara', 'probe', saves(['p.1', "Mara's", 9_000_000]))
    const storage = fakeStorage({ 'p.2': 'of this device' })
    const page = openPage(storage)
    portal.before = async action => {
      if (action !== during || page.state.identity?.uid !== 'mara') return undefined
      changeSignIn(page.state, player('jonas'))
      return status
    }
    await page.sync.sync()
    expect(storage.getItem('p.1')).toBeNull()
    expect(await values('probe', 'jonas')).toEqual({ 'p.2': 'of this device' })
    expect(page.state.first).toBe(false)
  })

  test('a pass that is asked for by a page about to go follows without a pause', async () => {
    const storage = fakeStorage({ 'p.1': 'a' })
    const page = openPage(storage)
    portal.before = async action => {
      if (action !== 'saves_put' || storage.getItem('p.1') === 'b') return undefined
      storage.setItem('p.1', 'b')
      page.sync.sync(true)
      return undefined
    }
    await page.sync.sync()
    expect(await values()).toEqual({ 'p.1': 'b' })
  })
})

describe('when something fails', () => {
  test('without its backup a first pass replaces nothing, until the third try', async () => {
    portal.put('mara', 'probe', saves(['p.1', 'cloud', 9_000_000]))
    portal.before = async (_, game) => (game === 'probe__alt' ? 500 : undefined)
    const storage = fakeStorage({ 'p.1': 'old' })
    const page = openPage(storage)
    for (const expected of ['old', 'old', 'cloud']) {
      await page.sync.sync()
      expect(storage.getItem('p.1')).toBe(expected)
      expect(page.state.lastError.startsWith('Sicherung des älteren Standes')).toBe(expected === 'old')
    }
  })

  test('a page that was opened without a network still makes a first pass', async () => {
    portal.put('mara', 'probe', saves(['p.1', 'cloud', 9_000_000]))
    portal.before = async () => 503
    const storage = fakeStorage({ 'p.1': 'old' })
    const page = openPage(storage)
    await page.sync.sync()
    expect(page.state.lastError).toBe('Laden 503')
    portal.before = async () => undefined
    await page.sync.sync()
    expect(page.leaving.afterLoading).toHaveBeenCalled()
    expect(await values('probe__alt')).toEqual({ 'p.1': 'old' })
  })

  test('a write that failed changes nothing about what is known of the cloud', async () => {
    const storage = fakeStorage({ 'p.1': 'a' })
    const page = openPage(storage)
    await page.sync.sync()
    portal.put('mara', 'probe', saves(['p.1', 'a', 1], ['p.2', 'of another device', 2]))
    storage.setItem('p.1', 'b')
    portal.before = async action => (action === 'saves_put' ? 500 : undefined)
    await page.sync.sync(false, true)
    expect(page.state.lastError).toBe('Speichern 500')
    portal.before = async () => undefined
    await page.sync.sync()
    expect(await values()).toEqual({ 'p.1': 'b', 'p.2': 'of another device' })
  })

  test("the page with which a network's filter answers is neither a save nor the word that one has arrived", async () => {
    const storage = fakeStorage({ 'p.1': 'a' })
    const { sync, state } = openPage(storage)
    const portals = fetch
    const filtered = async () => new Response('\n<!DOCTYPE html><title>Gesperrt</title>')
    for (const [answer, error, inCloud] of [
      [filtered, 'Keine Verbindung', {}],
      [portals, '', { 'p.1': 'a' }],
      [filtered, 'Keine Verbindung', { 'p.1': 'a' }],
      [portals, '', { 'p.1': 'a, and a step' }],
    ] as const) {
      vi.stubGlobal('fetch', answer)
      await sync.sync()
      expect([state.lastError, await values()]).toEqual([error, inCloud])
      if (answer === portals) storage.setItem('p.1', 'a, and a step')
      later()
    }
  })

  test('a pass is tried again by itself, ever more rarely', async () => {
    portal.before = async () => 503
    const page = openPage(fakeStorage({ 'p.1': 'a' }))
    await page.sync.sync()
    // what another device has saved has to come before the game goes on here for long
    await vi.advanceTimersByTimeAsync(5_000)
    expect(portal.asked.length).toBe(2)
    await vi.advanceTimersByTimeAsync(10 * 3_600_000)
    expect(portal.asked.length).toBeLessThan(30)
    portal.before = async () => undefined
    await vi.advanceTimersByTimeAsync(3_600_000)
    expect(page.state.lastError).toBe('')
    expect(await values()).toEqual({ 'p.1': 'a' })
  })

  test('a portal that refuses every write is not asked without end', async () => {
    const page = openPage(fakeStorage({ 'p.1': 'a' }))
    portal.before = async action => (action === 'saves_put' ? 409 : undefined)
    await page.sync.sync()
    expect(page.state.lastError).toBe('Speichern 409')
    expect(portal.asked.length).toBeLessThan(20)
  })

  test('a large save that the portal refuses is not sent more often than a small one', async () => {
    const storage = fakeStorage()
    const { sync } = openPage(storage)
    const text = Array.from({ length: 100_000 }, (_, i) => Math.sin(i).toString(36)[6]).join('')
    storage.setItem('p.1', text)
    await sync.sync()
    portal.before = async action => (action === 'saves_put' ? 500 : undefined)
    storage.setItem('p.1', `2${text}`)
    await sync.sync()
    portal.asked.length = 0
    sync.queue()
    await vi.advanceTimersByTimeAsync(100_000)
    // after a pass that may be under way
    await sync.alone(async () => {})
    expect(portal.asked).toEqual([])
  })

  test('a newer save that finds no room here stays in the cloud, whatever is played on', async () => {
    const farAhead = 'far ahead '.repeat(50)
    portal.put('mara', 'probe', saves(['p.1', farAhead, 9_000_000], ['p.2', 'cloud', 9_000_000]))
    const storage = fakeStorage({ 'p.1': 'old' }, 300)
    for (const step of ['a step', 'another step']) {
      const { sync, state } = openPage(storage)
      await sync.sync()
      later()
      storage.setItem('p.1', step)
      await sync.sync()
      expect(state.lastError).toBe('Der Speicher dieses Geräts ist voll')
      expect(await values()).toEqual({ 'p.1': farAhead, 'p.2': 'cloud' })
      expect(await values('probe__alt')).toEqual({ 'p.1': step })
    }
    expect(storage.getItem('p.2')).toBe('cloud')
  })

  test.each([
    ['', 300],
    [', and neither do the notes of whose it is', 60],
  ])("a player whose own game finds no room takes nothing of a sibling's%s", async (_, room) => {
    const farAhead = 'far ahead '.repeat(50)
    portal.put('mara', 'probe', saves(['p.1', farAhead, 5]))
    const storage = fakeStorage({ 'p.1': "Jonas's" }, room)
    await openPage(storage, { uid: 'jonas' }).sync.sync()
    const { sync, state, leaving } = openPage(storage)
    for (const save of ["Jonas's", "Jonas's, and a step"]) {
      later()
      storage.setItem('p.1', save)
      await sync.sync()
      expect(state.lastError).toBe('Der Speicher dieses Geräts ist voll')
      expect(storage.getItem('p.1')).toBe(save)
      expect(await values()).toEqual({ 'p.1': farAhead })
    }
    expect(leaving.leave).not.toHaveBeenCalled()
  })

  test("a sibling's game stays whole where the player's own finds room only in part", async () => {
    portal.put('mara', 'probe', saves(['p.1', 'far ahead', 5], ['p.2', weeks.repeat(9), 5]))
    const lying = { 'p.1': "Jonas's", 'p.2': others }
    const storage = fakeStorage(lying, 300)
    await openPage(storage, { uid: 'jonas' }).sync.sync()
    await openPage(storage).sync.sync()
    expect(contents(storage)).toMatchObject(lying)
  })

  test("a sibling's last steps that find no room to wait here become the older state of the next player", async () => {
    const steps = weeks.repeat(4)
    portal.put('mara', 'probe', saves(['p.1', others, 5]))
    const storage = fakeStorage({ 'p.1': weeks }, steps.length)
    await openPage(storage, { uid: 'jonas' }).sync.sync()
    later()
    openPage(storage, { uid: 'jonas' })
    storage.setItem('p.1', steps)
    await openPage(storage).sync.sync()
    expect(storage.getItem('p.1')).toBe(others)
    expect(await values('probe__alt')).toEqual({ 'p.1': steps })
  })

  test.each([
    ['another tab has found room for that one', 'mara'],
    ['somebody else has signed in', 'jonas'],
  ])('what gave way to a newer save without room here is sent again once %s', async (_, uid) => {
    portal.put('mara', 'probe', saves(['p.1', 'far ahead '.repeat(50), 9_000_000]))
    const storage = fakeStorage({ 'p.1': 'old' }, 300)
    const otherTab = openDeviceStore(storage)
    const { sync, state } = openPage(storage)
    await sync.sync()
    if (uid === 'mara') {
      portal.put('mara', 'probe', saves(['p.1', 'shorter', 9_500_000]))
      otherTab.set('p.1', 'shorter')
      openStamps(otherTab, 'probe').adopt([['p.1', 9_500_000]])
    } else {
      changeSignIn(state, player(uid))
    }
    await sync.sync()
    storage.setItem('p.1', 'a step')
    await sync.sync()
    expect(await values('probe', uid)).toEqual({ 'p.1': 'a step' })
  })

  test("an engine's files that can't be read are neither replaced nor forgotten", async () => {
    portal.put('mara', 'probe', saves(['idb:/userfs/save', 'AAAA', 9_000_000]))
    const idbWrite = vi.fn(async () => {})
    const storage = fakeStorage({ 'p.1': 'a' })
    const page = openPage(storage, { files: { ...noFiles, idbWrite } })
    await page.sync.sync()
    expect(idbWrite).not.toHaveBeenCalled()
    expect(await values()).toEqual({ 'idb:/userfs/save': 'AAAA', 'p.1': 'a' })
  })
})

describe("an engine's files", () => {
  const key = 'idb:/userfs/save'

  function openDisk(more = 0) {
    let held: AccountDocument = {}
    const beside = Object.fromEntries(
      Array.from({ length: more }, (_, i) => [key + i, { v: 'DDDD', t: 1000 }]),
    )
    const files: EngineFiles = {
      ...noFiles,
      idbRead: async () => held,
      async idbWrite(entries) {
        held = { ...held, ...entries }
      },
    }
    const write = (v: string, t = Date.now()) => {
      held = { ...saves([key, v, t]), ...beside }
    }
    const erase = () => {
      held = {}
    }
    const everywhere = async () => [held[key]?.v, (await values())[key]]
    return { files, write, erase, everywhere }
  }

  test.each([
    ['a year', 31_536_000_000, 60_000, 0],
    ['ten minutes, which are over when it is looked for', 600_000, 3_600_000, 0],
    ['ten minutes, in a game with hundreds of files', 600_000, 60_000, 300],
  ])('what is written after a clock was ahead by %s is newer all the same', async (_, ahead, pause, more) => {
    portal.put('mara', 'probe', saves([key, 'AAAA', Date.now() + ahead]))
    const storage = fakeStorage()
    const { files, write, everywhere } = openDisk(more)
    for (const v of ['BBBB', 'CCCC']) {
      const { sync } = openPage(storage, { files })
      await sync.sync()
      later()
      write(`${v}seen`)
      await sync.sync()
      expect(await everywhere()).toEqual([`${v}seen`, `${v}seen`])
      later()
      write(v)
      // nobody looks before the page is gone
      later(pause)
      await openPage(storage, { files }).sync.sync()
      expect(await everywhere()).toEqual([v, v])
    }
  })

  test('a device without room for notes keeps them in mind', async () => {
    const { files, write, everywhere } = openDisk()
    write('AAAA')
    const { sync } = openPage(fakeStorage({}, 100), { files })
    await sync.sync()
    portal.put('mara', 'probe', saves([key, 'BBBB', Date.now() + 600_000]))
    await sync.sync(false, true)
    later()
    write('CCCC')
    await sync.sync()
    expect(await everywhere()).toEqual(['CCCC', 'CCCC'])
  })

  test("what another tab's engine has saved goes into the backup when this one saves over it", async () => {
    const storage = fakeStorage()
    const { files, write, everywhere } = openDisk()
    write('AAAA')
    const [older, newer] = [openPage(storage, { files }), openPage(storage, { files })]
    await older.sync.sync()
    later()
    write('BBBB')
    await newer.sync.sync()
    // its player comes back to it
    await older.sync.sync(false, true)
    later()
    write('CCCC')
    await older.sync.sync()
    expect(await everywhere()).toEqual(['CCCC', 'CCCC'])
    expect(await values('probe__alt')).toEqual({ [key]: 'BBBB' })
  })

  test('give way to those of the player who signs in, however old these are', async () => {
    portal.put('mara', 'probe', saves([key, 'AAAA', 5]))
    const storage = fakeStorage()
    const { files, write, everywhere } = openDisk()
    write('BBBB')
    await openPage(storage, { files, uid: 'jonas' }).sync.sync()
    later()
    const idbWrite = vi.spyOn(files, 'idbWrite')
    const { sync, leaving } = openPage(storage, { files })
    await sync.sync()
    expect(await everywhere()).toEqual(['AAAA', 'AAAA'])
    // the engine still runs, and would put its own back
    expect(idbWrite.mock.lastCall![2]).toBe(true)
    expect(leaving.leave).toHaveBeenCalledOnce()
    expect(await values('probe', 'jonas')).toEqual({ [key]: 'BBBB' })
    expect(await values('probe__alt')).toEqual({})
  })

  test('of a guest give way to those of the child who signs in on the same page', async () => {
    const storage = fakeStorage()
    const { files, write, everywhere } = openDisk()
    write(weeks)
    const { state, sync } = openPage(storage, { files })
    await sync.sync()
    changeSignIn(state, null)
    await sync.sync()
    later()
    write('tried')
    changeSignIn(state, player('mara'))
    await sync.sync()
    expect(await everywhere()).toEqual([weeks, weeks])
    expect(await values('probe__alt')).toEqual({ [key]: 'tried' })
  })

  test('of a guest leave those of the child in the backup if they are always of one length', async () => {
    const storage = fakeStorage()
    const { files, write, everywhere } = openDisk()
    write('AAAA')
    await openPage(storage, { files }).sync.sync()
    later()
    write('BBBB')
    await openPage(storage, { files, uid: null }).sync.sync()
    await openPage(storage, { files }).sync.sync()
    expect(await everywhere()).toEqual(['BBBB', 'BBBB'])
    expect(await values('probe__alt')).toEqual({ [key]: 'AAAA' })
  })

  test("of a guest that go on in a child's account are left alone while the engine runs", async () => {
    portal.put('mara', 'probe', saves([key, 'AAAA', 5]))
    const storage = fakeStorage()
    const { files, write, everywhere } = openDisk()
    await openPage(storage, { files, uid: null }).sync.sync()
    write(weeks)
    later()
    const idbWrite = vi.spyOn(files, 'idbWrite')
    await openPage(storage, { files }).sync.sync()
    expect(await everywhere()).toEqual([weeks, weeks])
    expect(idbWrite).not.toHaveBeenCalled()
  })

  test('of those who play without an account come back when a sibling has signed out', async () => {
    portal.put('jonas', 'probe', saves([key, 'AAAA', 5]))
    const storage = fakeStorage()
    const { files, write, everywhere } = openDisk()
    const open = async (uid: string | null) => {
      for (let page = openPage(storage, { files, uid }); ; page = openPage(storage, { files, uid })) {
        await page.sync.sync()
        later()
        if (!page.state.leaving) return (await everywhere())[0]
      }
    }
    await open(null)
    write('BBBB')
    expect([await open(null), await open('jonas')]).toEqual(['BBBB', 'AAAA'])
    write('CCCC')
    portal.before = async () => 503
    expect(await open('jonas')).toBe('CCCC')
    // the browser refuses the engine's database for once
    await openPage(storage, { files: { ...noFiles }, uid: null }).sync.sync()
    expect(await open(null)).toBe('BBBB')
    portal.before = async () => undefined
    expect([await open('jonas'), await open(null)]).toEqual(['CCCC', 'BBBB'])
  })

  test('that the browser has deleted come back, also if the engine begins anew before the first answer', async () => {
    const storage = fakeStorage()
    const { files, write, erase, everywhere } = openDisk()
    write('AAAA')
    await openPage(storage, { files }).sync.sync()
    later()
    erase()
    portal.before = async () => {
      write('BBBB')
      return undefined
    }
    await openPage(storage, { files }).sync.sync()
    expect(await everywhere()).toEqual(['AAAA', 'AAAA'])
    expect(await values('probe__alt')).toEqual({ [key]: 'BBBB' })
  })

  test('what an engine puts back from its memory stays as old as it was', async () => {
    const { files, write, everywhere } = openDisk()
    write('AAAA', 9_000_000)
    const { sync } = openPage(fakeStorage(), { files })
    await sync.sync()
    portal.put('mara', 'probe', saves([key, 'BBBB', 9_500_000]))
    await sync.sync(false, true)
    expect(await everywhere()).toEqual(['BBBB', 'BBBB'])
    // it writes all files whose times are not those that it knows, as does one in a page that was opened earlier
    for (const [v, t] of [
      ['AAAA', 9_000_000],
      ['CCCC', 8_000_000],
    ] as const) {
      write(v, t)
      await sync.sync()
      expect(await everywhere()).toEqual(['BBBB', 'BBBB'])
    }
  })
})

describe('loaded values', () => {
  test('stay as they are when the page is about to reload', async () => {
    portal.put('mara', 'probe', saves(['p.1', 'cloud', 9_000_000]))
    const storage = fakeStorage({ 'p.1': 'old' })
    const page = openPage(storage)
    page.leaving.afterLoading.mockReturnValue('reload')
    page.leaving.leave.mockImplementation(() => {
      storage.setItem('p.1', 'of the leaving game')
      storage.removeItem('p.1')
      page.sync.sync(true)
    })
    await page.sync.sync()
    expect(page.leaving.leave).toHaveBeenCalledOnce()
    expect(storage.getItem('p.1')).toBe('cloud')
    expect(await values()).toEqual({ 'p.1': 'cloud' })
  })

  test('take the place of a game that was only tried, once it has saved its last steps', async () => {
    portal.put('mara', 'probe', saves(['p.1', weeks, 5]))
    const storage = fakeStorage()
    await openPage(storage, { uid: null }).sync.sync()
    const page = openPage(storage)
    storage.setItem('p.1', 'tried')
    page.leaving.announce.mockImplementation(() => storage.setItem('p.1', 'tried!'))
    await page.sync.sync()
    expect(page.leaving.leave).toHaveBeenCalledOnce()
    expect(storage.getItem('p.1')).toBe(weeks)
    expect(await values('probe__alt')).toEqual({ 'p.1': 'tried!' })
  })

  test('come back for a player who takes them over after the game has saved again', async () => {
    portal.put('mara', 'probe', saves(['p.1', 'cloud', 9_000_000]))
    const storage = fakeStorage({ 'p.1': 'old' })
    const page = openPage(storage)
    page.leaving.afterLoading.mockReturnValue('ask')
    await page.sync.sync()
    storage.setItem('p.1', 'saved meanwhile')
    await page.sync.sync()
    await showReloadNotice.mock.lastCall![0]()
    expect(storage.getItem('p.1')).toBe('cloud')
    await openPage(storage).sync.sync()
    expect(await values()).toEqual({ 'p.1': 'cloud' })
    expect(await values('probe__alt')).toEqual({ 'p.1': 'saved meanwhile' })
  })

  test('take nothing back from a player who has already gone on with them, and needs no notice any more', async () => {
    portal.put('mara', 'probe', saves(['p.1', 'cloud', 9_000_000], ['p.settings', 'loud', 5]))
    const storage = fakeStorage()
    const page = openPage(storage)
    page.leaving.afterLoading.mockReturnValue('ask')
    await page.sync.sync()
    page.sync.taken('p.2')
    expect(closeNotice).not.toHaveBeenCalled()
    page.sync.taken('p.1')
    expect(closeNotice).toHaveBeenCalledOnce()
    // pressed in the same moment
    storage.setItem('p.1', 'cloud, and a step')
    await showReloadNotice.mock.lastCall![0]()
    expect(storage.getItem('p.1')).toBe('cloud, and a step')
  })

  test.each([
    ['whose cloud identity has come meanwhile', player('mara'), 'cloud'],
    ['but not for somebody else', withPortalToken('jonas'), 'saved meanwhile'],
  ])("come back for a player with the portal's sign-in, %s", async (_, identity, kept) => {
    portal.put('mara', 'probe', saves(['p.1', 'cloud', 9_000_000]))
    const storage = fakeStorage({ 'p.1': 'old' })
    const { state, sync, leaving } = openPage(storage)
    changeSignIn(state, withPortalToken('mara'))
    leaving.afterLoading.mockReturnValue('ask')
    await sync.sync()
    storage.setItem('p.1', 'saved meanwhile')
    if (identity.own) changeSignIn(state, identity)
    else state.identity = identity
    await showReloadNotice.mock.lastCall![0]()
    expect(storage.getItem('p.1')).toBe(kept)
  })
})

describe('restoring', () => {
  beforeEach(() => {
    vi.stubGlobal('alert', vi.fn())
  })

  test('the older state changes places with the newest one, synced or not', async () => {
    const storage = fakeStorage({ 'p.1': 'synced' })
    const page = openPage(storage)
    await page.sync.sync()
    portal.put('mara', 'probe__alt', saves(['p.1', 'older', 5]))
    later()
    storage.setItem('p.1', 'not synced yet')
    await page.restoring.restoreOlder()
    expect(storage.getItem('p.1')).toBe('older')
    expect(await values()).toEqual({ 'p.1': 'older' })
    expect(await values('probe__alt')).toEqual({ 'p.1': 'not synced yet' })

    // the next page finds nothing left to do
    await openPage(storage).sync.sync()
    expect(await values('probe__alt')).toEqual({ 'p.1': 'not synced yet' })
  })

  test('what the game saves while the states change places belongs to the one that is put aside', async () => {
    const storage = fakeStorage({ 'p.1': 'synced' })
    const page = openPage(storage)
    portal.put('mara', 'probe__alt', saves(['p.1', 'older', 5]))
    portal.before = async (action, game) => {
      if (action === 'saves_put' && game === 'probe') storage.setItem('p.1', 'saved meanwhile')
      return undefined
    }
    await page.restoring.restoreOlder()
    expect(storage.getItem('p.1')).toBe('older')
    expect(await values('probe__alt')).toEqual({ 'p.1': 'saved meanwhile' })
  })

  test('a swap that fails half-way leaves both states', async () => {
    const storage = fakeStorage({ 'p.1': 'newest' })
    const page = openPage(storage)
    await page.sync.sync()
    portal.put('mara', 'probe__alt', saves(['p.1', 'older', 5]))
    portal.before = async (action, game) => (action === 'saves_put' && game === 'probe' ? 500 : undefined)
    await page.restoring.restoreOlder()
    expect(alert).toHaveBeenCalledWith('Speichern 500')
    expect(storage.getItem('p.1')).toBe('newest')
    expect(await values('probe__alt')).toEqual({ 'p.1': 'older' })
    expect(page.leaving.leave).not.toHaveBeenCalled()
  })

  test("a sibling's last steps, which no cloud has had yet, stay on the device", async () => {
    let storage = fakeStorage({ 'p.1': 'synced' })
    const open = (uid: string) => {
      storage = fakeStorage(contents(storage))
      return openPage(storage, { uid })
    }
    await open('jonas').sync.sync()
    later()
    open('jonas')
    storage.setItem('p.1', 'synced, and a step')
    portal.put('mara', 'probe', saves(['p.1', 'cloud', Date.now() + 5]))
    await open('mara').restoring.restore()
    expect(storage.getItem('p.1')).toBe('cloud')
    await open('jonas').sync.sync()
    expect(storage.getItem('p.1')).toBe('synced, and a step')
  })

  test('nothing to restore is said, and the game goes on saving', async () => {
    const storage = fakeStorage({ 'p.1': 'a' })
    const page = openPage(storage)
    await page.restoring.restore()
    await page.restoring.restoreOlder()
    expect(vi.mocked(alert).mock.calls).toEqual([
      ['In der Cloud liegt noch kein Spielstand.'],
      ['Es gibt noch keine ältere Sicherung.'],
    ])
    await page.sync.sync()
    expect(await values()).toEqual({ 'p.1': 'a' })
  })
})
