/** The cloud as all peers of a page share it. */
import { installation } from '#installation'
import { type Claims, createClaims } from './claims.ts'
import { createDatabase, type Database } from './database.ts'
import { createIdentity, type Identity } from './identity.ts'

export interface Cloud {
  identity: Identity
  database: Database
  claims: Claims
  /** Nothing has shown so far that it can't be used on this page. */
  available(): boolean
}

export function createCloud(): Cloud {
  const identity = createIdentity()
  const database = createDatabase(identity)
  const claims = createClaims(database, identity)
  return {
    identity,
    database,
    claims,
    available: () => installation.cloud.projectId !== '' && !identity.refused() && !claims.blocked(),
  }
}
