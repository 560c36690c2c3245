/*
 * Checks the access rules and the document interface together, by handing requests in wire form
 * straight to the database without a server. Small builders make the writes, `commit` and `query`
 * wrap them into requests, and `send` turns the outcome or a thrown HttpError into a status and a
 * body. Folder, clock and database are shared variables that are renewed before each test, so
 * nothing carries over between tests. Within a test the steps build on one another: their order
 * matters, and time passes only where `now` is changed.
 */
import { mkdtempSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { beforeEach, describe, expect, it } from 'vitest'
import { accessRules } from '../build/rules.ts'
import type { Claims } from './claims.ts'
import { createDatabase, type Database } from './database.ts'
import { HttpError } from './http.ts'

const second = 1000
const minute = 60 * second
/**
 * Requests use this with its leading version part, while names inside a commit go without it,
 * which is why `update` cuts off the first four characters.
 */
const documents = '/v1/projects/test/databases/(default)/documents'
/**
 * The capital letter is deliberate input: cleo's claim has the address in lower case, so the
 * operator tests pass only while the rules ignore that difference.
 */
const rules = accessRules({ operatorEmail: 'Betrieb@ludovista.local' })

const google = { firebase: { sign_in_provider: 'google.com' } } as const
/**
 * The key doubles as the token. Ada has no address, ben has a verified one that gives no rights,
 * cleo has the operator's, and fake has the same address as cleo but unverified.
 */
const players: Record<string, Claims> = {
  ada: { uid: 'ada', firebase: { sign_in_provider: 'custom' } },
  ben: { uid: 'ben', email: 'ben@example.org', email_verified: true, ...google },
  cleo: { uid: 'cleo', email: 'betrieb@ludovista.local', email_verified: true, ...google },
  fake: { uid: 'fake', email: 'betrieb@ludovista.local', email_verified: false, ...google },
}

let folder: string
/**
 * Milliseconds. The database reads it through a closure, so adding to it takes effect at the next
 * request without opening anything again.
 */
let now: number
let database: Database

/**
 * Reads `folder` at the time of the call, so a second call within a test opens the same data
 * again. A token that is not among the players verifies to null.
 */
const open = () =>
  createDatabase({ folder, rules, verify: token => players[token] ?? null, clock: () => now })

// The folder and the time have to be set before `open` uses them. Months count from 0 in
// `Date.UTC`, so 5 is June, and the commit time expected further down rests on this date.
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'database-'))
  now = Date.UTC(2025, 5, 1)
  database = open()
})

interface Answer {
  status: number
  // biome-ignore lint/suspicious/noExplicitAny: tests look into answers of every form
  body: any
}

/**
 * Anything but an HttpError is thrown on, so that a crash in the database fails the test instead
 * of passing for a refusal. For a refused request the body is the error's code, not a document.
 */
function send(who: string, method: string, path: string, body?: unknown): Answer {
  const [name, query] = path.split('?')
  const request = {
    method,
    path: `${documents}${name}`,
    query: new URLSearchParams(query),
    token: who === 'nobody' ? '' : who,
    body: body === undefined ? '' : JSON.stringify(body),
  }
  try {
    return { status: 200, body: database.handle(request) }
  } catch (error) {
    if (!(error instanceof HttpError)) throw error
    return { status: error.status, body: error.code }
  }
}

/** Texts, whole numbers and `[fraction]`, as the wire types them. */
const typed = (fields: Record<string, string | number | [number]>) =>
  Object.fromEntries(
    Object.entries(fields).map(([name, value]) => [
      name,
      typeof value === 'string'
        ? { stringValue: value }
        : typeof value === 'number'
          ? { integerValue: String(value) }
          : { doubleValue: value[0] },
    ]),
  )

/**
 * Has no mask and no precondition, so it replaces the whole document whether or not there is one.
 */
const update = (path: string, fields = {}) => ({
  update: { name: `${documents.slice(4)}/${path}`, fields: typed(fields) },
})
/** As our clients write nearly everything: with the server's time. */
const stamp = (path: string, fields = {}, fieldPath = 't') => ({
  ...update(path, fields),
  updateTransforms: [{ fieldPath, setToServerValue: 'REQUEST_TIME' }],
})
/**
 * The precondition makes a second creation fail instead of overwriting the first.
 */
const create = (path: string, fields = {}) => ({ ...stamp(path, fields), currentDocument: { exists: false } })
/** Beside the document that it is renewed for. */
const guard = (path: string, d: string) => stamp(path, { d })

/**
 * Gives only the status. Tests that need the write results or the commit time call `send`
 * themselves.
 */
const commit = (who: string, ...writes: object[]) => send(who, 'POST', ':commit', { writes }).status
const query = (who: string, parent: string, structuredQuery: object) =>
  send(who, 'POST', `${parent}:runQuery`, { structuredQuery })

describe('leaderboards', () => {
  // The consent lies as JSON text within the field `d` of an ordinary save: `s` is 1 for taking
  // part and 0 for having withdrawn.
  const share = (who: string, s: 0 | 1) =>
    commit(who, update(`users/${who}/saves/__board`, { d: JSON.stringify({ s, n: who }), t: 1 }))
  // The target is ada's entry whoever sends it, so another `who` tests writing to somebody else's
  // entry. The brackets round `s` make it a fraction on the wire even for whole numbers.
  const enter = (s: number, o = 'desc', n = 'Ada', who = 'ada') =>
    commit(who, update('boards/pukari/e/ada', { n, s: [s], o, t: 1 }))
  // Without this consent every entry below would be refused, whatever its value.
  beforeEach(() => {
    for (const who of ['ada', 'ben']) share(who, 1)
  })

  // For desc a higher value is better, so 101 beats 100 and 99 doesn't; for asc 59 beats 60.5 and
  // 61 doesn't.
  it.each([
    ['desc', 100, 101, 99],
    ['asc', 60.5, 59, 61],
  ])('take only better values in the order %s', (o, first, better, worse) => {
    expect(enter(first, o)).toBe(200)
    // The same value again changes nothing and is refused. With a new name it passes, but a new
    // name doesn't carry a worse value through, and an entry can't switch its order, not even with
    // a better value.
    expect(enter(first, o)).toBe(403)
    expect(enter(worse, o)).toBe(403)
    expect(enter(first, o, 'Ida')).toBe(200)
    expect(enter(worse, o, 'Eva')).toBe(403)
    expect(enter(better, o === 'asc' ? 'desc' : 'asc')).toBe(403)
    expect(enter(better, o)).toBe(200)
  })

  it('belong to their players and are open to everybody', () => {
    expect(enter(5, 'desc', 'Ben', 'ben')).toBe(403)
    expect(enter(5, 'desc', 'Ada', 'nobody')).toBe(403)
    // 404 and not 403: reading is open to everybody, and the two refused writes above have stored
    // nothing.
    expect(send('nobody', 'GET', '/boards/pukari/e/ada').status).toBe(404)
    enter(5)
    commit('ben', update('boards/pukari/e/ben', { n: 'Ben', s: [7], o: 'desc', t: 1 }))
    const orderBy = [{ field: { fieldPath: 's' }, direction: 'DESCENDING' }]
    const { body } = query('nobody', '/boards/pukari', { from: [{ collectionId: 'e' }], orderBy, limit: 25 })
    expect(body.map((row: Answer['body']) => row.document.fields.n.stringValue)).toEqual(['Ben', 'Ada'])
    expect(send('ben', 'DELETE', '/boards/pukari/e/ada').status).toBe(403)
    expect(send('ada', 'DELETE', '/boards/pukari/e/ada').status).toBe(200)
  })

  it('take only what games count', () => {
    for (const value of [1e300, 1e12 + 1, -1]) expect(enter(value)).toBe(403)
    // Both ends of the range count as valid. They have to come in this order, because 0 after 1e12
    // would be refused as the worse value.
    for (const value of [0, 1e12]) expect(enter(value)).toBe(200)
  })

  it('take nothing from players who have withdrawn, or whose account is deleted', () => {
    enter(5)
    share('ada', 0)
    // After withdrawing, neither a better value nor a mere change of name gets through, yet the
    // player can still delete the entry.
    expect([enter(6), enter(5, 'desc', 'Ida')]).toEqual([403, 403])
    expect(send('ada', 'DELETE', '/boards/pukari/e/ada').status).toBe(200)
    // A missing consent counts like a withdrawn one. Once it is given again, entries are taken as
    // before.
    send('ada', 'DELETE', '/users/ada/saves/__board')
    expect(enter(6)).toBe(403)
    share('ada', 1)
    expect(enter(6)).toBe(200)
  })
})

it('takes a daily entry only when it beats the stored one', () => {
  const enter = (s: number) =>
    commit('ada', stamp('daily/20250601/e/ada', { n: 'Ada', s: [s], o: 'desc', g: 'pukari' }))
  // The calls run one after the other against the same entry: 5 is stored, 5 and 4 don't beat it,
  // 6 does.
  expect([5, 5, 4, 6].map(enter)).toEqual([200, 403, 403, 200])
})

describe('the chat', () => {
  const message = (who: string, id: string, author = who) =>
    create(`chat/lobby/m/${id}`, { u: author, n: 'Name', x: 'Hallo' })
  // The guard is one document per player, and its `d` names the very message that it goes with.
  const guardOf = (who: string, id: string) => guard(`chat_last/${who}`, `chat/lobby/m/${id}`)
  const say = (who: string, id: string) => commit(who, message(who, id), guardOf(who, id))

  it('wants the guard in the same commit and a pause between messages', () => {
    expect(commit('ada', message('ada', 'm1'))).toBe(403)
    expect(commit('ada', guardOf('ada', 'm1'))).toBe(200)
    now += 3 * second
    // A guard for m1 is stored by now and its pause is over, but it came in an earlier commit, so
    // the message alone is still refused.
    expect(commit('ada', message('ada', 'm1'))).toBe(403)
    expect(say('ada', 'm1')).toBe(200)
    now += 1.5 * second
    // 1.5 seconds after the last message is too soon, while 2.6 seconds, after the next step, are
    // enough. The refused attempt doesn't start the pause anew, or the 1.1 seconds since then
    // would be too short.
    expect(say('ada', 'm2')).toBe(403)
    now += 1.1 * second
    expect(say('ada', 'm2')).toBe(200)
    // Deleting a fresh guard would get round the pause, so even its owner has to wait. After two
    // minutes the owner may remove it, but nobody else.
    expect(send('ada', 'DELETE', '/chat_last/ada').status).toBe(403)
    expect(commit('ada', message('ada', 'm3', 'ben'), guardOf('ada', 'm3'))).toBe(403)
    now += 2 * minute
    expect(send('ben', 'DELETE', '/chat_last/ada').status).toBe(403)
    expect(send('ada', 'DELETE', '/chat_last/ada').status).toBe(200)
  })

  it('lets operators ban and delete, by a verified address or by their document', () => {
    say('ada', 'm1')
    for (const who of ['ben', 'fake', 'nobody']) {
      expect(commit(who, stamp('chat_ban/ada'))).toBe(403)
      expect(send(who, 'DELETE', '/chat/lobby/m/m1').status).toBe(403)
    }
    // Ada can't read her own entry while there is no ban and gets 403 instead of 404; once banned
    // she can see it. Ben can't see it even then.
    expect(send('ada', 'GET', '/chat_ban/ada').status).toBe(403)
    expect(commit('cleo', stamp('chat_ban/ada'))).toBe(200)
    expect(send('ada', 'GET', '/chat_ban/ada').status).toBe(200)
    expect(send('ben', 'GET', '/chat_ban/ada').status).toBe(403)
    // Lets the pause after m1 run out, so that the refusal of the next message comes from the ban
    // alone.
    now += minute
    expect(say('ada', 'm2')).toBe(403)
    expect(say('ben', 'm2')).toBe(200)
    expect(send('cleo', 'DELETE', '/chat/lobby/m/m1').status).toBe(200)
    expect(send('ben', 'DELETE', '/chat/lobby/m/m2').status).toBe(200)
    // Even an operator can't appoint anyone through this interface, not even herself.
    expect(commit('cleo', stamp('chat_admin/cleo'))).toBe(403)
  })
})

it('takes a bug report with its guard after a pause, for operators to read', () => {
  const report = (id: string) =>
    commit(
      'ada',
      create(`bugs/${id}`, { u: 'ada', g: '', c: 'ton', x: 'Es rauscht sehr.' }),
      guard('bug_last/ada', `bugs/${id}`),
    )
  // The second report fails after 10 seconds and passes after 30 in all.
  expect(report('a')).toBe(200)
  now += 10 * second
  expect(report('b')).toBe(403)
  now += 20 * second
  expect(report('b')).toBe(200)
  const latest = {
    from: [{ collectionId: 'bugs' }],
    orderBy: [{ field: { fieldPath: 't' }, direction: 'DESCENDING' }],
  }
  // Ids here are one letter long, so the last character of the name is the id. The newest report
  // comes first.
  expect(query('cleo', '', latest).body.map((row: Answer['body']) => row.document.name.at(-1))).toEqual([
    'b',
    'a',
  ])
  expect(query('ada', '', latest).status).toBe(403)
})

it('lets a player invite whoever has a profile, and only the guest sees it', () => {
  const profile = () => commit('ben', stamp('profiles/ben', { n: 'Ben', e: '🎮', p: 0, a: 0 }))
  const invite = (id: string) =>
    commit(
      'ada',
      create(`invites/ben/i/${id}`, { f: 'ada', n: 'Ada', g: 'pukari' }),
      guard('invite_last/ada', `invites/ben/i/${id}`),
    )
  // Refused because ben has no profile yet. The commit fails as a whole and leaves no guard
  // behind, so the same invitation passes below without any waiting.
  expect(invite('a')).toBe(403)
  expect(profile()).toBe(200)
  expect(profile()).toBe(403)
  expect(invite('a')).toBe(200)
  // This time the guard of the first invitation is stored, and the pause holds back the second.
  expect(invite('b')).toBe(403)
  now += minute
  expect(profile()).toBe(200)
  expect(query('ada', '/invites/ben', { from: [{ collectionId: 'i' }] }).status).toBe(403)
  expect(query('ben', '/invites/ben', { from: [{ collectionId: 'i' }] }).body).toHaveLength(1)
  expect(send('ben', 'DELETE', '/invites/ben/i/a').status).toBe(200)
})

it('keeps the small documents of a player to that player', () => {
  const played = { g: 'pukari', d: 20250601, s: 1, t: 60, a: 0 }
  const own = {
    'users/ada/saves/__board': update('users/ada/saves/__board', { d: '{}' }),
    'friends/ada/f/ben': update('friends/ada/f/ben', { n: 'Ben' }),
    'stats/pukari_20250601_ada': stamp('stats/pukari_20250601_ada', played, 'l'),
  }
  // The owner's 404 shows that reading was allowed before anything existed. Strangers are refused
  // both before and after the write, and the operator is treated like any other stranger.
  for (const [path, write] of Object.entries(own)) {
    expect(send('ada', 'GET', `/${path}`).status).toBe(404)
    expect(commit('ben', write)).toBe(403)
    expect(commit('ada', write)).toBe(200)
    expect(send('ada', 'GET', `/${path}`).status).toBe(200)
    for (const who of ['ben', 'cleo', 'nobody']) expect(send(who, 'GET', `/${path}`).status).toBe(403)
  }
  expect(send('ada', 'GET', '/users/ada/saves?pageSize=100').body.documents).toHaveLength(1)
  expect(send('ada', 'DELETE', '/users/ada/saves/__board').status).toBe(200)
  // An empty collection answers without any `documents` field, not with an empty list.
  expect(send('ada', 'GET', '/users/ada/saves').body).toEqual({})
  expect(send('ben', 'GET', '/users/ada/saves').status).toBe(403)
})

describe('a pairing code', () => {
  // The default for `t` is worked out at each call and so follows the clock. The precondition in
  // the query makes a code that is already taken answer 409, whoever asks.
  const leave = (who: string, t = now) =>
    send(who, 'PATCH', '/pair/c0de?currentDocument.exists=false', { fields: typed({ rt: 'token', t }) })
      .status

  it('hands over one sign-in within 15 minutes', () => {
    expect(send('nobody', 'GET', '/pair/c0de').status).toBe(404)
    expect(leave('nobody')).toBe(403)
    // The time comes from the client, so one that lies 20 minutes ahead is refused; it would
    // stretch the life of the code.
    expect(leave('ada', now + 20 * minute)).toBe(403)
    expect(leave('ada')).toBe(200)
    expect(leave('ben')).toBe(409)
    now += 14 * minute
    expect(send('nobody', 'GET', '/pair/c0de').body.fields.rt).toEqual({ stringValue: 'token' })
    now += 2 * minute
    // 16 minutes after it was left, the code can't be read any more, but it can still be deleted
    // without signing in.
    expect(send('nobody', 'GET', '/pair/c0de').status).toBe(403)
    expect(send('nobody', 'DELETE', '/pair/c0de').status).toBe(200)
  })

  it("can't be found by listing", () => {
    leave('ada')
    for (const who of ['nobody', 'ada', 'cleo']) {
      expect(send(who, 'GET', '/pair?pageSize=10').status).toBe(403)
      expect(query(who, '', { from: [{ collectionId: 'pair' }] }).status).toBe(403)
    }
  })
})

describe('a peer link', () => {
  // `exists` false claims a free id, true renews a claim or takes one over. `h` is the host that
  // is entered, which must be the sender.
  const claim = (who: string, exists: boolean, h = who) =>
    commit(who, { ...stamp('p2p/pukari-ABCDE', { h }), currentDocument: { exists } })

  it('holds a peer id for its host until 15 minutes of silence', () => {
    expect(claim('ada', false, 'ben')).toBe(403)
    expect(claim('ada', false)).toBe(200)
    expect(claim('ben', false)).toBe(409)
    expect(claim('ada', true)).toBe(200)
    now += 14 * minute
    // Ben is refused 14 minutes after ada's last sign of life and succeeds after 16. From then on
    // ada can't delete the link, as it is ben's.
    expect(claim('ben', true)).toBe(403)
    expect(send('ben', 'GET', '/p2p/pukari-ABCDE').body.fields.h).toEqual({ stringValue: 'ada' })
    expect(send('nobody', 'GET', '/p2p/pukari-ABCDE').status).toBe(403)
    now += 2 * minute
    expect(claim('ben', true)).toBe(200)
    expect(send('ada', 'DELETE', '/p2p/pukari-ABCDE').status).toBe(403)
    expect(send('ben', 'DELETE', '/p2p/pukari-ABCDE').status).toBe(200)
    // Deleting what is already gone succeeds as well, so a repeated clean-up does no harm.
    expect(send('ben', 'DELETE', '/p2p/pukari-ABCDE').status).toBe(200)
  })

  it('carries offer and answer between guest and host, past everybody else', () => {
    // The collection's name ends with the host's uid and the request's id begins with the guest's.
    // Cleo therefore can't create a request in ben's name.
    const inbox = 'p2p/pukari-ABCDE/in_ada'
    const request = `${inbox}/ben_k7m2p9x4qz`
    const open = {
      from: [{ collectionId: 'in_ada' }],
      where: { fieldFilter: { field: { fieldPath: 'a' }, op: 'EQUAL', value: { stringValue: '' } } },
      limit: 10,
    }
    // The mask limits the write to `a` and the offer stays in place, as the guest's reading below
    // shows. The precondition turns an answer to a missing request into 404.
    const answer = {
      ...stamp(request, { a: 'answer' }),
      updateMask: { fieldPaths: ['a'] },
      currentDocument: { exists: true },
    }
    expect(commit('ada', answer)).toBe(404)
    expect(commit('cleo', create(request, { o: 'offer', a: '', p: 'fp1' }))).toBe(403)
    expect(commit('ben', create(request, { o: 'offer', a: '', p: 'fp1' }))).toBe(200)
    expect(query('ben', '/p2p/pukari-ABCDE', open).status).toBe(403)
    expect(query('ada', '/p2p/pukari-ABCDE', open).body[0].document.fields.o).toEqual({
      stringValue: 'offer',
    })
    expect(commit('cleo', answer)).toBe(403)
    expect(commit('ada', answer)).toBe(200)
    expect(send('ben', 'GET', `/${request}`).body.fields).toMatchObject(typed({ o: 'offer', a: 'answer' }))
    // The answered request no longer matches the filter. A query without matches still returns one
    // row, which holds only the read time.
    expect(query('ada', '/p2p/pukari-ABCDE', open).body).toEqual([{ readTime: expect.any(String) }])
    expect(send('cleo', 'GET', `/${request}`).status).toBe(403)
    expect(send('ben', 'DELETE', `/${request}`).status).toBe(200)
    expect(send('ben', 'GET', `/${request}`).status).toBe(404)
  })
})

describe('the interface', () => {
  const save = (name: string) => `users/ada/saves/${name}`

  it('applies a commit whole or not at all', () => {
    // The first write would be allowed by itself. It must not be stored when the second breaks a
    // rule, as here, or a precondition, as in the next commit.
    expect(commit('ada', update(save('a')), update('users/ben/saves/b'))).toBe(403)
    expect(
      commit('ada', update(save('a')), { ...update(save('b')), currentDocument: { exists: true } }),
    ).toBe(404)
    expect(send('ada', 'GET', `/${save('a')}`).status).toBe(404)
    const { body } = send('ada', 'POST', ':commit', {
      writes: [stamp(save('a'), { d: 'x' }), { delete: update(save('b')).update.name }],
    })
    expect(body).toEqual({
      writeResults: [
        { updateTime: body.commitTime, transformResults: [{ timestampValue: body.commitTime }] },
        {},
      ],
      commitTime: expect.stringMatching(/^2025-06-01T00:00:00\.\d{6}Z$/),
    })
    const stored = send('ada', 'GET', `/${save('a')}`).body
    expect(stored.fields.t).toEqual({ timestampValue: stored.updateTime })
  })

  it('replaces a document, or changes only the fields of a mask', () => {
    const path = `/${save('a')}`
    const fieldsAfter = (masks: string, fields: Parameters<typeof typed>[0]) =>
      send('ada', 'PATCH', `${path}${masks}`, { fields: typed(fields) }).body.fields
    expect(fieldsAfter('', { a: 1, b: 2, c: 3 })).toEqual(typed({ a: 1, b: 2, c: 3 }))
    // Of the masked fields, `a` gets its new value and `b` is removed because the request has none
    // for it. `c` is sent but not masked, so it keeps 3.
    expect(fieldsAfter('?updateMask.fieldPaths=a&updateMask.fieldPaths=b', { a: 5, c: 9 })).toEqual(
      typed({ a: 5, c: 3 }),
    )
    expect(fieldsAfter('', { d: 'x' })).toEqual(typed({ d: 'x' }))
  })

  it('filters and sorts one collection', () => {
    // The clock stands still during these writes, yet the filter on `t` below has to tell them
    // apart, so each commit needs a later time than the one before.
    const times = [10, 2, 7.5, 2].map((s, i) => {
      commit('ada', stamp(save(`d${i}`), { s: i === 2 ? [s] : s, g: i % 2 }))
      return send('ada', 'GET', `/${save(`d${i}`)}`).body.updateTime
    })
    commit('ada', update(save('e'), { g: 1 }), update(save('f'), { s: 'text', g: 0 }))
    const filter = (fieldPath: string, op: string, value: object) => ({
      fieldFilter: { field: { fieldPath }, op, value },
    })
    const both = (...filters: object[]) => ({ compositeFilter: { op: 'AND', filters } })
    const by = (fieldPath: string, direction?: string) => [{ field: { fieldPath }, direction }]
    // Sorting by `s` drops e, which has no such field, and puts numbers before texts. Equal values
    // go by id, backwards when descending, so the limit of 4 keeps d3 and cuts d1. A comparison
    // with a number leaves out the text in f but treats whole numbers and fractions alike: 2
    // passes as at least 2.0.
    const cases: [object, string][] = [
      [{}, 'd0 d1 d2 d3 e f'],
      [{ orderBy: by('s') }, 'd1 d3 d2 d0 f'],
      [{ orderBy: by('s', 'DESCENDING'), limit: 4 }, 'f d0 d2 d3'],
      [{ where: filter('s', 'GREATER_THAN', { integerValue: '2' }) }, 'd2 d0'],
      [{ where: filter('s', 'GREATER_THAN_OR_EQUAL', { doubleValue: 2 }) }, 'd1 d3 d2 d0'],
      [{ where: filter('t', 'GREATER_THAN', { timestampValue: times[1] }), orderBy: by('t') }, 'd2 d3'],
      [
        {
          where: both(
            filter('g', 'EQUAL', { integerValue: 1 }),
            filter('s', 'GREATER_THAN', { integerValue: 1 }),
          ),
        },
        'd1 d3',
      ],
      [{ where: filter('constructor', 'EQUAL', { integerValue: 1 }) }, ''],
    ]
    for (const [rest, expected] of cases) {
      const { body } = query('ada', '/users/ada', { from: [{ collectionId: 'saves' }], ...rest })
      // The row that stands for no matches has no document and drops out here, which leaves the
      // empty text expected in the last case.
      const ids = body.flatMap((row: Answer['body']) => row.document?.name.split('/').at(-1) ?? [])
      expect(ids.join(' '), JSON.stringify(rest)).toBe(expected)
    }
  })

  // The number is 2 to the power of 63, one more than a signed 64-bit integer can hold. An unknown
  // token gets 401 even where somebody without a token may read, as the second case shows.
  it.each([
    ['an unknown token', 'mallory', 'GET', '/config/words', undefined, 401],
    ['a missing document', 'nobody', 'GET', '/config/words', undefined, 404],
    ['a collection without rules', 'cleo', 'GET', '/secrets/a', undefined, 403],
    ['a write to a collection', 'ada', 'PATCH', '/users', {}, 400],
    ['a reserved id', 'ada', 'PATCH', `/${save('__proto__')}`, {}, 400],
    ['a value without a type', 'ada', 'PATCH', `/${save('a')}`, { fields: { a: 1 } }, 400],
    [
      'a number too large',
      'ada',
      'PATCH',
      `/${save('a')}`,
      { fields: { a: { integerValue: '9223372036854775808' } } },
      400,
    ],
    ['an unsupported write', 'ada', 'POST', ':commit', { writes: [{ transform: {} }] }, 400],
    ['a write twice', 'ada', 'POST', ':commit', { writes: [update(save('a')), update(save('a'))] }, 400],
  ])('answers %s', (_, who, method, path, body, status) => {
    expect(send(who, method, path, body).status).toBe(status)
  })

  it('holds names that mean something to JavaScript like any other', () => {
    const path = `/${save('constructor')}`
    const fields = '{"constructor":{"stringValue":"a"},"toString":{"nullValue":null}}'
    expect(send('ada', 'GET', path).status).toBe(404)
    expect(send('ada', 'PATCH', path, { fields: JSON.parse(fields) }).body.fields).toEqual(JSON.parse(fields))
    // Has to be parsed from text: written as an object literal, `__proto__` would set the
    // prototype and never be sent as a field.
    const hostile = JSON.parse('{"fields":{"__proto__":{"stringValue":"a"}}}')
    expect(send('ada', 'PATCH', path, hostile).status).toBe(400)
  })

  it('keeps documents and the order of times over a restart', () => {
    const write = () => send('ada', 'PATCH', `/${save('a')}`, { fields: {} }).body
    const { createTime } = write()
    const before = write().updateTime
    database.close()
    // The clock is set back while the database is closed. The next write must still get a later
    // time than the last one before the restart, and the document keeps the time of its creation.
    now -= minute
    database = open()
    const after = write()
    expect(after.createTime).toBe(createTime)
    expect(after.updateTime > before).toBe(true)
  })
})
