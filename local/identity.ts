/** The cloud provider's sign-in service, as far as our scripts speak with it. */
import { type Accounts, type Session, tokenLife } from './accounts.ts'
import { HttpError, jsonBody, type Request } from './http.ts'

export interface IdentityOptions {
  /** False refuses anonymous sign-up, as a cloud project can that has it switched off. */
  anonymousSignUp: boolean
}

/** The service writes numbers of seconds as text. */
const expiry = String(tokenLife)

/**
 * Gives back a single function that finds the operation by its path. Operations return the plain
 * answer and report failure by throwing.
 */
export function createIdentity(accounts: Accounts, options: IdentityOptions) {
  // The form for signing up and signing in. The token operation below answers with underscores in
  // its names, so it builds its own.
  const answer = ({ account, idToken, refreshToken }: Session) => ({
    idToken,
    refreshToken,
    localId: account.uid,
    expiresIn: expiry,
  })

  // A missing token becomes empty text and is refused like a wrong one; whoever calls this gets an
  // account or an exception.
  const owner = (request: Request) =>
    accounts.owner(String(jsonBody(request).idToken ?? '')) ?? refuse('INVALID_ID_TOKEN')

  const operations = new Map<string, (request: Request) => object>([
    [
      '/securetoken.googleapis.com/v1/token',
      request => {
        // This operation takes a form, while the others that read a body expect JSON.
        const form = new URLSearchParams(request.body)
        if (form.get('grant_type') !== 'refresh_token') refuse('INVALID_GRANT_TYPE')
        const session = accounts.refresh(form.get('refresh_token') ?? '') ?? refuse('INVALID_REFRESH_TOKEN')
        return {
          id_token: session.idToken,
          refresh_token: session.refreshToken,
          user_id: session.account.uid,
          expires_in: expiry,
          token_type: 'Bearer',
        }
      },
    ],
    [
      '/identitytoolkit.googleapis.com/v1/accounts:signUp',
      () => (options.anonymousSignUp ? answer(accounts.signUpAnonymously()) : refuse('ADMIN_ONLY_OPERATION')),
    ],
    [
      '/identitytoolkit.googleapis.com/v1/accounts:signInWithCustomToken',
      request => {
        const session = accounts.signInWithCustomToken(String(jsonBody(request).token ?? ''))
        return answer(session ?? refuse('INVALID_CUSTOM_TOKEN'))
      },
    ],
    [
      '/identitytoolkit.googleapis.com/v1/accounts:lookup',
      request => {
        const { uid, name, email, picture } = owner(request)
        // Spreading an empty or missing value adds nothing, so an account without name, email and
        // picture is answered with its localId alone.
        const profile = {
          ...(name && { displayName: name }),
          ...(email && { email, emailVerified: true }),
          ...(picture && { photoUrl: picture }),
        }
        return { users: [{ localId: uid, ...profile }] }
      },
    ],
    [
      '/identitytoolkit.googleapis.com/v1/accounts:delete',
      request => {
        // The token is checked first: owner throws before anything is removed.
        accounts.remove(owner(request))
        return {}
      },
    ],
  ])

  return (request: Request): object => {
    const operation = operations.get(request.path)
    // A known path with another method than POST counts as unknown.
    if (!operation || request.method !== 'POST') throw new HttpError(404, 'Not Found', 'NOT_FOUND')
    return operation(request)
  }
}

/**
 * Typed as never because it always throws, which lets it stand behind ?? and leave the type
 * without undefined.
 */
function refuse(reason: string): never {
  throw new HttpError(400, reason, 'INVALID_ARGUMENT')
}
