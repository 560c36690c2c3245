/**
 * What somebody tries who sends requests straight to the database, past our pages. Each attempt stands beside the
 * friendly request that differs from it in nothing but what the rule forbids.
 */
import { beforeAll, describe, expect, test } from 'vitest'
import '../cloud/velmora-bug.ts'
import '../cloud/velmora-chat.ts'
import '../cloud/velmora-engage.ts'
import { RANKS } from '../cloud/velmora-ach/definitions.ts'
import type { ChatMessage } from '../cloud/velmora-chat/message.ts'
import { type Site, startSite } from './site.ts'

const chat = globalThis.VelmoraChat!
const engage = globalThis.VelmoraEngage!
const bug = globalThis.VelmoraBug!

interface Somebody {
  uid: string
  idToken: string
}

/** What they do; the answer's status. */
type Act = (who: Somebody) => Promise<number>

let site: Site
let FS: string
let operator: Somebody
/** Has a profile, so others may invite them. */
let friend: Somebody
let banned: Somebody
beforeAll(async () => {
  site = await startSite()
  FS = `${site.url}/v1/projects/ludovista-local/databases/(default)/documents/`
  operator = site.player('Betrieb')
  friend = somebody()
  banned = somebody()
  expect(await publish()(friend)).toBe(200)
  for (const act of [publish(), appear]) expect(await act(banned)).toBe(200)
  expect(await commit(operator, chat.banBody(FS, banned.uid))).toBe(200)
})

let count = 0
/** Somebody new each time, whom no guard keeps waiting. */
const somebody = (): Somebody => site.player(`Kind ${++count}`)

async function device(): Promise<Somebody> {
  const address = `${site.url}/identitytoolkit.googleapis.com/v1/accounts:signUp`
  const { localId, idToken } = await (await fetch(address, { method: 'POST', body: '{}' })).json()
  return { uid: localId, idToken }
}

/** Signed in with the portal's account alone, as inside a page of the portal. */
async function portalPlayer(): Promise<Somebody> {
  const { portalToken } = site.player(`Kind ${++count}`)
  const headers = { Authorization: `Bearer ${portalToken}` }
  const { token } = await (await fetch(`${site.url}/cms/api.php?action=account_fbtoken`, { headers })).json()
  const address = `${site.url}/identitytoolkit.googleapis.com/v1/accounts:signInWithCustomToken`
  const answer = await fetch(address, { method: 'POST', body: JSON.stringify({ token }) })
  const { localId, idToken } = await answer.json()
  return { uid: localId, idToken }
}

async function ask({ idToken }: Somebody, path: string, options: RequestInit = {}): Promise<Response> {
  const headers = { Authorization: `Bearer ${idToken}` }
  return fetch(FS.slice(0, -1) + path, { headers, ...options })
}

const get =
  (path: string): Act =>
  async who =>
    (await ask(who, path)).status

const send = (who: Somebody, path: string, body: object) =>
  ask(who, path, { method: 'POST', body: JSON.stringify(body) })

const commit = async (who: Somebody, ...bodies: { writes: object[] }[]) =>
  (await send(who, ':commit', { writes: bodies.flatMap(({ writes }) => writes) })).status

const find =
  (path: string, query: object): Act =>
  async who =>
    (await send(who, `${path}:runQuery`, query)).status

const everything = (collectionId: string) => ({ structuredQuery: { from: [{ collectionId }] } })

/** The same commit with other fields in its first document. */
const withFields = <Body extends { writes: { update: { fields: object } }[] }>(
  body: Body,
  fields: object,
): Body => {
  Object.assign(body.writes[0]!.update.fields, fields)
  return body
}

const text = (stringValue: string) => ({ stringValue })
const whole = (integerValue: number) => ({ integerValue: String(integerValue) })

// what our pages do

const message = (uid: string, room = 'lobby', id?: string) =>
  chat.sendBody(FS, room, uid, 'Fuchsfell', 'Wer spielt mit?', id).body
const say: Act = who => commit(who, message(who.uid))
const appear: Act = who => commit(who, chat.presenceBody(FS, who.uid, 'Fuchsfell'))
const invitation = (uid: string) => engage.inviteBody(FS, uid, 'Fuchsfell', friend.uid, 'pukari')
const invite: Act = who => commit(who, invitation(who.uid))
const profile = (uid: string) =>
  engage.profileBody(FS, uid, { n: 'Fuchsfell', e: '🦊', r: 'Profi', p: 800, a: 12, g: 'pukari,tanzboden' })
const publish =
  (fields: object = {}): Act =>
  who =>
    commit(who, withFields(profile(who.uid), fields))
const put = async (who: Somebody, path: string, fields: object) =>
  (await ask(who, path, { method: 'PATCH', body: JSON.stringify({ fields }) })).status
const keep =
  (name: string, d = '{}'): Act =>
  who =>
    put(who, `/users/${who.uid}/saves/__${name}`, { d: text(d), t: whole(Date.now()) })
const enterBoard: Act = async who => {
  await keep('board', '{"s":1,"n":"Fuchsfell"}')(who)
  const fields = { n: text('Fuchsfell'), s: { doubleValue: 7 }, o: text('desc'), t: whole(Date.now()) }
  return put(who, `/boards/pukari/e/${who.uid}`, fields)
}
const today = engage.dayNum()
const enterDay =
  (day = today): Act =>
  who =>
    commit(who, engage.dailyBody(FS, who.uid, day, 'Fuchsfell', 7, 'desc', 'pukari'))
const countPlay =
  (fields: object = {}, day = engage.dayNum()): Act =>
  who =>
    commit(who, withFields(engage.statCommit(FS, who.uid, 'pukari', day, 60), fields))
const tellBug = (uid: string) =>
  bug.sendBody(FS, uid, { game: 'pukari', kind: 'ton', text: 'Es rauscht sehr.', info: '', page: '' })

/** Something that somebody has written. */
async function written(): Promise<ChatMessage> {
  const author = somebody()
  const { id, body } = chat.sendBody(FS, 'lobby', author.uid, 'Nachtzug', 'Ihr seid doof')
  expect(await commit(author, body)).toBe(200)
  return { id, u: author.uid, n: 'Nachtzug', x: 'Ihr seid doof', ts: '', t: 0 }
}
const report =
  (change: Partial<ChatMessage> = {}, proven = true): Act =>
  async who =>
    commit(who, chat.reportBody(FS, 'lobby', { ...(await written()), ...change }, who.uid, proven))

const shown: Readonly<Record<string, Act>> = {
  'a message': say,
  'a name in the line "im Chat"': appear,
  'an invitation': invite,
  'a profile': publish(),
  'an entry on a board': enterBoard,
  "an entry on the day's list": enterDay(),
  'a report': report(),
}

describe('whoever is banned writes nothing that others see', () => {
  test.each(Object.entries(shown))('%s', async (_, act) => {
    expect(await act(banned)).toBe(403)
    expect(await act(somebody())).toBe(200)
  })

  test('and what others still saw is gone', async () => {
    expect(await get(`/profiles/${banned.uid}`)(friend)).toBe(404)
    const answer = await send(friend, ':runQuery', chat.onlineQuery(Date.now() - 60_000))
    expect(chat.parseOnline(await answer.json()).map(({ u }) => u)).not.toContain(banned.uid)
  })
})

test('the operator takes an entry off a board and off the list of a day, and nobody else does', async () => {
  const { uid, idToken } = somebody()
  for (const [list, enter] of [
    ['boards/pukari', enterBoard],
    [`daily/${today}`, enterDay()],
  ] as const) {
    expect(await enter({ uid, idToken })).toBe(200)
    const remove = async (who: Somebody) => (await ask(who, `/${list}/e/${uid}`, { method: 'DELETE' })).status
    expect(await remove(friend)).toBe(403)
    expect(await remove(operator)).toBe(200)
  }
})

describe("a device's anonymous sign-in is for links between devices alone", () => {
  const asked: Readonly<Record<string, Act>> = {
    ...shown,
    'a bug report': who => commit(who, tellBug(who.uid)),
    'a document of its own': keep('chat'),
    'reading the chat': find('/chat/lobby', chat.listQuery('')),
    'who is in the chat': find('', chat.onlineQuery(Date.now() - 60_000)),
    "the day's list": find(`/daily/${today}`, engage.dailyQuery('desc')),
    'a profile that somebody has': who => get(`/profiles/${friend.uid}`)(who),
  }
  test.each(Object.entries(asked))('%s', async (_, act) => {
    expect(await act(await device())).toBe(403)
    expect(await act(await portalPlayer())).toBe(200)
  })
})

/** What is tried, and what is fine. */
const attempts: Readonly<Record<string, readonly [rule: string, hostile: Act, friendly: Act]>> = {
  'a letter as the game of an invitation': [
    'an invitation names a game by its cloud id',
    who => commit(who, withFields(invitation(who.uid), { g: text('Komm um fünf allein') })),
    invite,
  ],
  'a letter beside an invitation': [
    'an invitation has no other field',
    who => commit(who, withFields(invitation(who.uid), { x: text('Komm um fünf allein') })),
    invite,
  ],
  "an invitation in somebody else's name": [
    'the sender is who is signed in',
    who => commit(who, withFields(invitation(who.uid), { f: text(friend.uid) })),
    invite,
  ],
  'a letter as an avatar': [
    'an avatar is one of ours',
    publish({ e: text('komm um 5 allein') }),
    publish({ e: text(engage.EMOJIS[1]!) }),
  ],
  'a letter as a rank': [
    'a rank is one of ours',
    publish({ r: text('schreib mir: 0170 1234') }),
    publish({ r: text(RANKS.at(-1)![1]) }),
  ],
  'a telephone number as points': ['points are few', publish({ p: whole(491701234567) }), publish()],
  'a letter as favourite games': [
    'favourites are up to three cloud ids',
    publish({ g: text('Komm um fünf allein') }),
    publish({ g: text('pukari,tanzboden,Alte_Burg-2') }),
  ],
  'a message under an id that no report can name': [
    'ids are short',
    who => commit(who, message(who.uid, 'lobby', 'x'.repeat(41))),
    who => commit(who, message(who.uid, 'lobby', 'x'.repeat(40))),
  ],
  'all profiles': [
    'a profile is read by whoever knows its id',
    find('', everything('profiles')),
    who => get(`/profiles/${friend.uid}`)(who),
  ],
  'all who ever were in the chat': [
    'the line shows who is there now',
    find('', everything('chat_online')),
    find('', chat.onlineQuery(Date.now() - 150_000)),
  ],
  'a book beside the time played': [
    'usage has no other field',
    countPlay({ x: text('x'.repeat(900_000)) }),
    countPlay(),
  ],
  'a letter as the game that was played': [
    'a game is named by its cloud id',
    countPlay({ g: text('Komm um fünf allein') }),
    countPlay(),
  ],
  'a visit of a thousand years': ['the time played is short', countPlay({ t: whole(1e9) }), countPlay()],
  'a visit on a day to come': ['the calendar goes on', countPlay({}, 99_999_999), countPlay()],
  'an entry on the list of a day to come': [
    'no name waits there until it is forgotten',
    enterDay(20991231),
    enterDay(),
  ],
  "somebody's invitations": [
    'invitations belong to who is invited',
    who => find(`/invites/${friend.uid}`, engage.invitesQuery())(who),
    who => find(`/invites/${who.uid}`, engage.invitesQuery())(who),
  ],
  'words that nobody wrote, as a proven report': [
    'the report says what the message says',
    report({ x: 'Ich bringe dich um' }),
    report(),
  ],
  'a report of words by somebody else': [
    'the report names the author of the message',
    who => report({ u: friend.uid })(who),
    report(),
  ],
  'a proven report of a message that is gone': [
    'without its message nothing is proven',
    report({ id: 'gone' }),
    report({ id: 'gone' }, false),
  ],
  'a report that looks into another document': [
    'a message is named by its room and its id',
    who => report({ id: `x/../../../profiles/${friend.uid}` })(who),
    report(),
  ],
}
test.each(Object.entries(attempts))('%s', async (_, [rule, hostile, friendly]) => {
  const who = somebody()
  expect(await hostile(who), rule).toBe(403)
  expect(await friendly(who), rule).toBe(200)
})

describe('one guard brings one document', () => {
  const kinds: Readonly<Record<string, (uid: string) => Promise<{ writes: object[] }>>> = {
    messages: async uid => message(uid),
    'messages of one id in several rooms': async uid => message(uid, `g-${++count}`, 'same'),
    invitations: async uid => invitation(uid),
    reports: async uid => chat.reportBody(FS, 'lobby', await written(), uid),
    'bug reports': async uid => tellBug(uid),
  }
  test.each(Object.entries(kinds))('%s', async (_, one) => {
    const who = somebody()
    const [first, second] = [await one(who.uid), await one(who.uid)]
    const [document, guard] = first.writes
    const flood = { writes: [document!, second.writes[0]!, guard!] }
    expect(await commit(who, flood)).toBe(403)
    // as our pages sent it before the guard named its document
    const nameless = withFields({ writes: [structuredClone(guard) as never] }, { d: undefined })
    expect(await commit(who, { writes: [document!] }, nameless)).toBe(403)
    expect(await commit(who, first)).toBe(200)
    expect(await commit(who, second), 'at once').toBe(403)
  })
})

test('every avatar and rank that our pages offer can be published', async () => {
  for (const e of engage.EMOJIS) expect(await publish({ e: text(e) })(somebody()), e).toBe(200)
  for (const [, r] of RANKS) expect(await publish({ r: text(r) })(somebody()), r).toBe(200)
})
