/** What a verified sign-in token says about its holder, as the access rules see it in `request.auth`. */
export interface Claims {
  uid: string
  email?: string
  email_verified?: boolean
  name?: string
  picture?: string
  firebase: { sign_in_provider: 'anonymous' | 'google.com' | 'custom' }
}

/** The claims of a valid token; null for anything else. */
export type Verify = (token: string) => Claims | null
