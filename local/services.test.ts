/*
 * Drives the local services over real HTTP: the portal, the cloud sign-in and its tokens, and the
 * document database. One server and one temporary folder serve all the tests, which therefore
 * share their data. To stay out of each other's way, tests sign in fresh players and look at those
 * accounts. The last test closes the services to read what they have written, so tests that need
 * them running belong before it.
 */
import { mkdtempSync, readdirSync, readFileSync, rmSync } from 'node:fs'
import type { Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, afterEach, beforeAll, expect, test, vi } from 'vitest'
import { startServer } from '../pukari/tools/serve.ts'
import { createServices, type Services } from './services.ts'

let folder: string
let services: Services
let server: Server
let url: string

beforeAll(async () => {
  folder = mkdtempSync(join(tmpdir(), 'ludovista-services-'))
  services = createServices({ folder, site: folder })
  // Port 0 lets the system pick a free one, so the address can be put together only once the
  // server listens.
  server = await startServer(0, folder, services.handler)
  url = `http://localhost:${(server.address() as AddressInfo).port}`
})
afterAll(() => {
  server.close()
  // `close` only stops new connections; those that fetch keeps alive would hold the server open.
  server.closeAllConnections()
  // Comes before the folder is removed, because closing can still write files into it.
  services.close()
  rmSync(folder, { recursive: true })
})
// Undoes the moved clock even when the test that moved it fails; otherwise later tokens would be
// judged by the wrong time.
afterEach(() => {
  vi.useRealTimers()
})

// biome-ignore lint/suspicious/noExplicitAny: answers are looked at field by field
type Answer = { status: number; body: any }

/**
 * A body makes the request a POST: URLSearchParams travel as a form, other objects as JSON.
 * Answers are parsed as JSON whatever their status, so an error without a JSON body fails the test
 * here.
 */
async function send(path: string, token?: string, body?: object | URLSearchParams): Promise<Answer> {
  const response = await fetch(url + path, {
    headers: token ? { Authorization: `Bearer ${token}` } : {},
    ...(body && { method: 'POST', body: body instanceof URLSearchParams ? body : JSON.stringify(body) }),
  })
  return { status: response.status, body: await response.json() }
}

/**
 * The action may bring further query parameters along, as in 'saves_get&game=pukari'.
 */
const portal = (action: string, token?: string, body?: object) =>
  send(`/cms/api.php?action=${action}`, token, body)
/**
 * No Authorization header here: these operations find their token, if they need one, in the body.
 */
const identity = (operation: string, body: object) =>
  send(`/identitytoolkit.googleapis.com/v1/accounts:${operation}`, undefined, body)
const refresh = (refreshToken: string) => {
  const form = new URLSearchParams({ grant_type: 'refresh_token', refresh_token: refreshToken })
  return send('/securetoken.googleapis.com/v1/token', undefined, form)
}

let players = 0
/** Somebody new with both kinds of token. */
async function player() {
  const name = `Spieler ${++players}`
  const { idToken, refreshToken, account } = services.accounts.signIn({
    name,
    email: `${players}@example.org`,
    picture: '',
  })
  // The sign-in above goes straight to the accounts; here the portal exchanges the ID token for a
  // token of its own.
  const { body } = await portal('account_firebase', undefined, { idToken })
  return { name, uid: account.uid, idToken, refreshToken, token: body.token as string }
}

test('a save is written only over the version that the writer knows', async () => {
  const { idToken, token } = await player()
  // Without an argument `pre` is undefined, and JSON.stringify leaves it out of the request.
  const put = (pre?: string) => portal('saves_put', token, { game: 'pukari', d: '{}', t: 7, pre })

  expect((await portal('saves_get&game=pukari', token)).status).toBe(404)
  // Asking for the version of a missing save is no error; the empty answer is what the first `put`
  // must name.
  expect((await portal('saves_ver&game=pukari', token)).body).toEqual({ ver: '' })
  const first = await put('')
  expect(first.status).toBe(200)
  // The save exists by now, so claiming that there is none conflicts, just as the outdated version
  // does below.
  expect((await put('')).status).toBe(409)
  const second = await put(first.body.ver)
  expect((await put(first.body.ver)).status).toBe(409)
  // both kinds of token reach the same account
  expect((await portal('saves_get&game=pukari', idToken)).body).toEqual({ d: '{}', ver: second.body.ver })
  expect((await portal('saves_list', idToken)).body).toEqual({ items: [{ game: 'pukari', t: 7 }] })
  // A writer that names no version skips the comparison and overwrites.
  expect((await put()).status).toBe(200)
})

test('the versions of saves are unique across accounts', async () => {
  // The ten writes have identical content, so a version derived from the content alone would leave
  // fewer than ten in the set.
  const versions = new Set<string>()
  for (const { token } of [await player(), await player()]) {
    for (let i = 0; i < 5; i++) {
      versions.add((await portal('saves_put', token, { game: 'pukari', d: '{}', t: 1 })).body.ver)
    }
  }
  expect(versions.size).toBe(10)
})

test('a portal token ends with its sign-out, an ID token after an hour', async () => {
  const { idToken, token, refreshToken, uid } = await player()
  // Ends the portal token only; the ID token of the same player goes on working.
  await portal('ratings_logout', token, {})
  expect((await portal('saves_list', token)).status).toBe(401)
  expect((await portal('saves_list', idToken)).status).toBe(200)

  // One second past the hour. The refresh below then issues an ID token by the moved clock, while
  // the refresh token stays the same.
  vi.setSystemTime(Date.now() + 3601_000)
  expect((await portal('saves_list', idToken)).status).toBe(401)
  expect(services.accounts.verify(idToken)).toBeNull()
  const { body } = await refresh(refreshToken)
  expect(body).toMatchObject({ refresh_token: refreshToken, user_id: uid })
  expect((await portal('saves_list', body.id_token)).status).toBe(200)
})

test('forged tokens are refused', async () => {
  const { idToken, uid } = await player()
  const [head, , signature] = idToken.split('.')
  // Milliseconds where seconds are expected put the expiry far in the future, so the refusal
  // cannot come from an expired token.
  const content = { uid, aud: 'id', exp: Date.now(), firebase: { sign_in_provider: 'google.com' } }
  const forged = `${head}.${Buffer.from(JSON.stringify(content)).toString('base64url')}.`
  const custom = (await portal('account_fbtoken', idToken)).body.token
  // In turn: no signature, the signature of other content, a properly signed token meant for
  // another use, and two texts that are no tokens.
  for (const token of [forged, forged + signature, custom, '.', 'x']) {
    expect((await portal('saves_list', token)).status).toBe(401)
  }
})

test('another device takes over the cloud sign-in through the portal', async () => {
  const { token, refreshToken, uid } = await player()
  const stranger = await player()
  // Nothing has been stored yet. A refresh token is then accepted only from the account that it
  // belongs to, which is why the stranger's gets 400.
  expect((await portal('account_fbrt', token)).status).toBe(404)
  expect((await portal('account_fbrt', token, { rt: stranger.refreshToken })).status).toBe(400)
  await portal('account_fbrt', token, { rt: refreshToken })
  expect((await portal('account_fbrt', token)).body).toEqual({ rt: refreshToken })

  // The second way needs no stored refresh token: the portal issues a custom token, and the
  // sign-in exchanges it for a session of the same uid.
  const custom = (await portal('account_fbtoken', token)).body.token
  const { body } = await identity('signInWithCustomToken', { token: custom, returnSecureToken: true })
  expect(body.localId).toBe(uid)
})

test('a device signs up without a name, unless the project refuses that', async () => {
  const { body } = await identity('signUp', { returnSecureToken: true })
  expect(body).toMatchObject({ localId: expect.any(String), expiresIn: '3600' })
  // An exact comparison: the content of an anonymous token has neither name nor e-mail address.
  expect(services.accounts.verify(body.idToken)).toEqual({
    uid: body.localId,
    firebase: { sign_in_provider: 'anonymous' },
  })
  expect((await refresh(body.refreshToken)).body.user_id).toBe(body.localId)

  // A folder of its own keeps these services from sharing data with the ones above.
  const closed = createServices({ folder: join(folder, 'closed'), site: folder, anonymousSignUp: false })
  const other = await startServer(0, folder, closed.handler)
  const { port } = other.address() as AddressInfo
  // Uses fetch directly because `send` is tied to the shared server's address.
  const refusal = await fetch(
    `http://localhost:${port}/identitytoolkit.googleapis.com/v1/accounts:signUp?key=k`,
    { method: 'POST', body: '{}' },
  )
  expect(refusal.status).toBe(400)
  expect(await refusal.json()).toEqual({
    error: { code: 400, message: 'ADMIN_ONLY_OPERATION', status: 'INVALID_ARGUMENT' },
  })
  other.close()
  other.closeAllConnections()
})

test('a deleted account leaves nothing at the portal, and then no sign-in', async () => {
  const { token, idToken, refreshToken } = await player()
  await portal('saves_put', token, { game: 'pukari', d: '{}', t: 1 })
  await portal('saves_put', token, { game: 'home', d: '{}', t: 1 })
  // The spelling with OE does not confirm, and the account stays. Below, blanks and small letters
  // are forgiven.
  expect((await portal('account_delete', token, { confirm: 'LOESCHEN' })).body).toEqual({
    status: 'error',
    message: expect.any(String),
  })
  expect((await portal('account_delete', token, { confirm: ' löschen ' })).body).toMatchObject({
    status: 'ok',
    deleted: { account: true, profile: false, saves: 2, ratings: 0, comments: 0, drafts: 0 },
  })
  expect((await portal('saves_list', token)).status).toBe(401)
  // The ID token must outlive the portal's deletion, because this second step is made with it.
  // Only afterwards are the refresh token and the ID token refused.
  expect((await identity('delete', { idToken })).status).toBe(200)
  expect((await refresh(refreshToken)).status).toBe(400)
  expect((await portal('saves_list', idToken)).status).toBe(401)
})

test('the database accepts ID tokens and lets players write and read their own documents only', async () => {
  const { idToken, token, uid } = await player()
  const path = `/v1/projects/ludovista-local/databases/(default)/documents`
  // Cuts off the leading '/v1/', which belongs to the address but not to a document's name.
  const name = `${path.slice(4)}/users/${uid}/saves/__board`
  const commit = { writes: [{ update: { name, fields: { n: { stringValue: 'x' } } } }] }
  expect((await send(`${path}:commit`, idToken, commit)).status).toBe(200)
  expect((await send(`/v1/${name}`, idToken)).body.fields).toEqual({ n: { stringValue: 'x' } })
  // The portal's token is unknown to the database, hence 401; another player's ID token is valid
  // but has no right to this document, hence 403.
  expect(await send(`/v1/${name}`, token)).toMatchObject({ status: 401, body: { error: { code: 401 } } })
  expect((await send(`/v1/${name}`, (await player()).idToken)).status).toBe(403)
})

test('a public profile shows what its owner shows', async () => {
  const { token } = await player()
  // The ampersand and the umlaut must come back exactly as typed, not escaped.
  const nick = 'Fuchs & Söhne'
  const form = {
    nick,
    public: true,
    avatar: '🦊',
    bio: '',
    sections: { songs: false, support: true },
    social: { instagram: '@fuchs.bau', x: '', website: 'https://example.org/' },
    songs: [{ a: 'A', t: 'B' }],
    top: null,
    sec: 60,
  }
  expect((await portal('pubprofile_get', token)).body.profile).toBeNull()
  // Each variant spoils one field of a good form: a nick of two characters, text in place of a
  // number, a list in place of a title.
  for (const wrong of [{ nick: 'ab' }, { sec: '<b>60</b>' }, { songs: [{ a: 'A', t: ['B'] }] }]) {
    expect((await portal('pubprofile_save', token, { ...form, ...wrong })).status).toBe(400)
  }
  const saved = (await portal('pubprofile_save', token, form)).body
  // The form asks for the badge, but this player is no supporter among the samples, so support
  // stays 0.
  expect(saved).toEqual({ status: 'ok', profile: { slug: expect.any(String), support: 0 } })
  const { slug } = saved.profile

  // The owner gets everything back, hidden songs and links as typed included.
  expect((await portal('pubprofile_get', token)).body.profile).toMatchObject({ ...form, slug })
  // The hidden songs, the empty link and the badge of 0 are gone, while `top` stays although it is
  // null.
  const shown = {
    nick,
    avatar: '🦊',
    bio: '',
    social: { instagram: 'https://www.instagram.com/fuchs.bau', website: 'https://example.org/' },
    top: null,
    sec: 60,
  }
  expect((await portal(`pubprofile_view&n=${slug}`)).body).toEqual({ status: 'ok', profile: shown })
  const { social, ...item } = shown
  // The small 'fuchs' finds 'Fuchs & Söhne', since the search ignores case. List items come
  // without the social links.
  const list = (await portal('pubprofiles_list&q=fuchs&page=1')).body
  expect(list).toEqual({ items: [{ slug, ...item }], page: 1, pages: 1 })
  // Reporting takes no sign-in, but it needs a public profile, so it comes before the profile is
  // hidden.
  expect((await portal('pubprofile_report', undefined, { n: slug, reason: 'Spam' })).body.status).toBe('ok')

  await portal('pubprofile_save', token, { ...form, public: false })
  expect((await portal(`pubprofile_view&n=${slug}`)).status).toBe(404)
  expect((await portal('pubprofiles_list&q=&page=1')).body.items).toEqual([])
  expect((await portal('pubprofile_delete', token, { confirm: 'LÖSCHEN' })).body).toEqual({ status: 'ok' })
  expect((await portal('pubprofile_get', token)).body.profile).toBeNull()
})

test('pages of other origins may ask', async () => {
  // Browsers send this preflight without a token. A 204 has no body, so `send`, which parses JSON,
  // would fail on it.
  const response = await fetch(`${url}/cms/api.php?action=saves_put`, { method: 'OPTIONS' })
  expect(response.status).toBe(204)
  expect(response.headers.get('access-control-allow-methods')).toBe('GET, POST, PATCH, DELETE')
  expect(response.headers.get('access-control-allow-headers')).toBe('Authorization, Content-Type')
})

test('the data folder holds no token that signs anybody in', async () => {
  const { token, idToken } = await player()
  services.close()
  const kept = readdirSync(folder)
    .filter(name => name.endsWith('.json'))
    .map(name => readFileSync(join(folder, name), 'utf8'))
    .join('')
  // Shows that the accounts really were written; without it the two checks below would pass on
  // empty files.
  expect(kept).toContain('@example.org')
  expect(kept).not.toContain(token)
  expect(kept).not.toContain(idToken)
})
