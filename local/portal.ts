/** The radio portal's account service: saves, the shared sign-in, articles and public profiles. */
import { join } from 'node:path'
import type { Account, Accounts } from './accounts.ts'
import { HttpError, jsonBody, type Request } from './http.ts'
import { listeningOf } from './portal/listening.ts'
import { createProfiles } from './portal/profiles.ts'
import { createSaves } from './portal/saves.ts'
import { samplePlayers } from './samples.ts'
import { Table } from './table.ts'

/** The document that the radio's own player keeps. */
const LISTENING = 'sandorix-portal'

type Action = (request: Request) => object

/**
 * Each action is filed under its method and name, as in "GET saves_get". Actions return the object
 * to answer with and throw HttpError for anything refused.
 */
export function createPortal(folder: string, accounts: Accounts) {
  const saves = createSaves(folder)
  const profiles = createProfiles(folder)
  /** By account: the cloud sign-in that one device left for the others. */
  const sharedSignIns = new Table<string>(join(folder, 'shared-sign-ins.json'))

  /** An action for signed-in players only. */
  const signedIn =
    (act: (account: Account, request: Request) => object): Action =>
    request => {
      // The token is looked up anew for each request, so the action itself only runs with an
      // account and needs no check of its own.
      const account = accounts.holder(request.token)
      if (!account) throw new HttpError(401, 'Bitte melde dich neu an.')
      return act(account, request)
    }

  const game = (request: Request) => request.query.get('game') ?? ''

  const actions = new Map<string, Action>([
    [
      'GET saves_get',
      signedIn(({ uid, email }, request) => {
        // Only for the radio's document, and only while the account has no saved version of it:
        // the answer then comes from listeningOf, with an empty version. As soon as a version is
        // stored, or if nothing was heard, the ordinary save is returned.
        const heard = game(request) === LISTENING && !saves.version(uid, LISTENING) && listeningOf(email)
        return heard ? { d: heard, ver: '' } : saves.get(uid, game(request))
      }),
    ],
    ['GET saves_ver', signedIn(({ uid }, request) => ({ ver: saves.version(uid, game(request)) }))],
    ['GET saves_list', signedIn(({ uid }) => ({ items: saves.list(uid) }))],
    ['POST saves_put', signedIn(({ uid }, request) => saves.put(uid, jsonBody(request)))],

    [
      'POST account_firebase',
      request => {
        // Trades a cloud sign-in for a portal token, so it can't ask for a portal token itself.
        const account = accounts.owner(String(jsonBody(request).idToken ?? ''))
        if (!account) throw new HttpError(401, 'Diese Anmeldung gilt nicht mehr.')
        return { status: 'ok', ...signInAnswer(accounts, account) }
      },
    ],
    [
      'POST account_fbrt',
      signedIn(({ uid }, request) => {
        // The sign-in is tried out by refreshing it, and its account must be the one that holds
        // the portal token. One that no longer works yields no account and fails the same
        // comparison.
        const rt = String(jsonBody(request).rt ?? '')
        // somebody else's sign-in would mix two players' saves
        if (accounts.refresh(rt)?.account.uid !== uid)
          throw new HttpError(400, 'Diese Anmeldung passt nicht.')
        sharedSignIns.set(uid, rt)
        return { status: 'ok' }
      }),
    ],
    [
      'GET account_fbrt',
      signedIn(({ uid }) => {
        // Another device of the same account fetches what account_fbrt left; 404 says that none
        // has left anything yet.
        const rt = sharedSignIns.get(uid)
        if (!rt) throw new HttpError(404, 'Zu diesem Konto gibt es keine Anmeldung.')
        return { rt }
      }),
    ],
    ['GET account_fbtoken', signedIn(account => ({ token: accounts.customToken(account) }))],
    [
      'POST ratings_logout',
      request => {
        accounts.endPortalToken(request.token)
        return { status: 'ok' }
      },
    ],
    ['GET account_articles', signedIn(account => ({ articles: articles(account) }))],
    [
      'POST account_delete',
      signedIn((account, request) => {
        // Must come first: it throws unless the player has confirmed, and nothing below can be
        // taken back.
        checkConfirmation(request)
        // Deletes while it builds the report, so the values tell what each store answered. Drafts
        // are the articles with any status but "published".
        const deleted = {
          account: true,
          profile: profiles.delete(account),
          saves: saves.deleteAll(account.uid),
          ratings: 0,
          comments: 0,
          drafts: articles(account).filter(({ status }) => status !== 'published').length,
        }
        sharedSignIns.delete(account.uid)
        // Comes last, after everything stored under the account is gone; from then on the player
        // has to sign in again.
        accounts.endPortalTokens(account)
        return { status: 'ok', deleted }
      }),
    ],

    ['GET pubprofile_get', signedIn(account => ({ profile: profiles.get(account) }))],
    [
      'POST pubprofile_save',
      signedIn((account, request) => ({ status: 'ok', profile: profiles.save(account, jsonBody(request)) })),
    ],
    [
      'POST pubprofile_delete',
      signedIn((account, request) => {
        // Asks for the same confirmation as deleting the account. The saves go along with the
        // profile, but the portal tokens and the shared sign-in are left alone.
        checkConfirmation(request)
        profiles.delete(account)
        saves.deleteAll(account.uid)
        return { status: 'ok' }
      }),
    ],
    ['GET pubprofile_view', ({ query }) => ({ status: 'ok', profile: profiles.view(query.get('n') ?? '') })],
    ['GET pubprofiles_list', ({ query }) => profiles.list(query.get('q') ?? '', Number(query.get('page')))],
    [
      'POST pubprofile_report',
      request => {
        // Open to visitors who are not signed in. Missing fields are passed on as empty text.
        const { n, reason } = jsonBody(request)
        profiles.report(String(n ?? ''), String(reason ?? ''))
        return { status: 'ok' }
      },
    ],
  ])

  return {
    answer(request: Request): object {
      // The method is part of the key, so a GET for saves_put is as unknown as a made-up name.
      // Without an action in the query the key ends in "null" and finds nothing either.
      const action = actions.get(`${request.method} ${request.query.get('action')}`)
      if (!action) throw new HttpError(404, 'Diese Aktion gibt es nicht.')
      return action(request)
    },
    // Ends all that createPortal has opened in its folder, so no request should be answered
    // afterwards.
    close(): void {
      saves.close()
      profiles.close()
      sharedSignIns.flush()
    },
  }
}

/** A fresh portal token with what the pages show of its holder. */
export function signInAnswer(accounts: Accounts, account: Account) {
  // Used for account_firebase and by the sign-in window, so both hand the same fields to the
  // pages.
  return { token: accounts.portalToken(account), user: { name: account.name, picture: account.picture } }
}

function articles({ email }: Account): { status: string }[] {
  // Articles come from the sample players, matched by email; an account that matches none has an
  // empty list.
  const written = samplePlayers.find(player => player.email === email)?.articles ?? []
  return written.map(status => ({ status }))
}

function checkConfirmation(request: Request): void {
  // Spaces around the word and small letters are accepted, so " löschen " will do. A missing field
  // becomes empty text and is refused.
  const typed = String(jsonBody(request).confirm ?? '')
  if (typed.trim().toUpperCase() !== 'LÖSCHEN') {
    throw new HttpError(400, 'Bitte tippe zum Bestätigen LÖSCHEN.')
  }
}
