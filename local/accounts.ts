/** The players' accounts and the tokens that speak for them. */
import { createHash, randomBytes } from 'node:crypto'
import { join } from 'node:path'
import type { Claims, Verify } from './claims.ts'
import { createSeal } from './seal.ts'
import { Table } from './table.ts'

export interface Account {
  uid: string
  /** Empty for a device that signed in anonymously, as are the next two. */
  name: string
  email: string
  picture: string
}

type Provider = Claims['firebase']['sign_in_provider']

/** One sign-in: who it is, and by which way. It lives as long as its refresh token. */
interface SignIn {
  uid: string
  provider: Provider
}

export interface Session {
  account: Account
  idToken: string
  refreshToken: string
}

/** Seconds for which an ID token and a custom token are good. */
export const tokenLife = 3600

export type Accounts = ReturnType<typeof createAccounts>

export function createAccounts(folder: string) {
  const accounts = new Table<Account>(join(folder, 'accounts.json'))
  const signIns = new Table<SignIn>(join(folder, 'sign-ins.json'))
  const portalTokens = new Table<string>(join(folder, 'portal-tokens.json'))
  const { seal, open } = createSeal(join(folder, 'token.key'))

  function create(profile: Omit<Account, 'uid'>): Account {
    const account = { ...profile, uid: randomBytes(21).toString('base64url').replace(/[-_]/g, 'x') }
    accounts.set(account.uid, account)
    return account
  }

  function idToken({ uid, name, email, picture }: Account, provider: Provider): string {
    const claims: Claims = {
      uid,
      ...(name && { name }),
      ...(picture && { picture }),
      // whoever chooses an address here counts as its owner, as behind the provider's own window
      ...(email && { email, email_verified: true }),
      firebase: { sign_in_provider: provider },
    }
    return seal('id', claims, tokenLife)
  }

  function begin(account: Account, provider: Provider): Session {
    const refreshToken = randomToken()
    signIns.set(hash(refreshToken), { uid: account.uid, provider })
    return { account, refreshToken, idToken: idToken(account, provider) }
  }

  /** The holder of a valid ID token. An account that was deleted has none. */
  const verify: Verify = token => {
    const claims = open<Claims>('id', token)
    return claims && accounts.has(claims.uid) ? claims : null
  }

  const owner = (idToken: string) => accounts.get(verify(idToken)?.uid ?? '') ?? null

  return {
    verify,

    /** The account of a valid ID token. */
    owner,

    signUpAnonymously: () => begin(create({ name: '', email: '', picture: '' }), 'anonymous'),

    /** The same address always reaches the same account. */
    signIn(profile: Omit<Account, 'uid'>): Session {
      const known = [...accounts.values()].find(account => account.email === profile.email)
      return begin(known ?? create(profile), 'google.com')
    },

    /** Null when the token was never given out, or its account is gone. */
    refresh(refreshToken: string): Session | null {
      const signIn = signIns.get(hash(refreshToken))
      const account = signIn && accounts.get(signIn.uid)
      return account ? { account, refreshToken, idToken: idToken(account, signIn.provider) } : null
    },

    customToken: (account: Account) => seal('custom', { uid: account.uid }, tokenLife),

    signInWithCustomToken(token: string): Session | null {
      const account = accounts.get(open<{ uid: string }>('custom', token)?.uid ?? '')
      return account ? begin(account, 'custom') : null
    },

    portalToken(account: Account): string {
      const token = randomToken()
      portalTokens.set(hash(token), account.uid)
      return token
    },

    endPortalToken: (token: string) => portalTokens.delete(hash(token)),

    endPortalTokens(account: Account): void {
      for (const [key, uid] of portalTokens) if (uid === account.uid) portalTokens.delete(key)
    },

    /** Who an ID token or a portal token speaks for. */
    holder: (token: string): Account | null =>
      accounts.get(portalTokens.get(hash(token)) ?? '') ?? owner(token),

    remove({ uid }: Account): void {
      accounts.delete(uid)
      for (const [key, signIn] of signIns) if (signIn.uid === uid) signIns.delete(key)
      for (const [key, holder] of portalTokens) if (holder === uid) portalTokens.delete(key)
    },

    close(): void {
      for (const table of [accounts, signIns, portalTokens]) table.flush()
    },
  }
}

const randomToken = () => randomBytes(32).toString('base64url')

/** Only what the tokens hash to is kept, so the data folder gives nobody a way in. */
const hash = (token: string) => createHash('sha256').update(token).digest('base64url')
