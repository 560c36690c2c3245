/** Tokens that carry their own content, signed with a key that stays in the data folder. */
import { createHmac, randomBytes, timingSafeEqual } from 'node:crypto'
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { dirname } from 'node:path'

export interface Seal {
  /** A token for one use ("id", "custom"), valid for that many seconds. */
  seal(use: string, content: object, seconds: number): string
  /** The content of a valid token of this use, else null. */
  open<T>(use: string, token: string): T | null
}

export function createSeal(keyFile: string): Seal {
  const key = readKey(keyFile)
  const sign = (text: string) => createHmac('sha256', key).update(text).digest()

  return {
    seal(use, content, seconds) {
      const expires = Math.floor(Date.now() / 1000) + seconds
      const text = [
        { alg: 'HS256', typ: 'JWT' },
        { ...content, aud: use, exp: expires },
      ]
        .map(part => Buffer.from(JSON.stringify(part)).toString('base64url'))
        .join('.')
      return `${text}.${sign(text).toString('base64url')}`
    },

    open(use, token) {
      const end = token.lastIndexOf('.')
      const text = token.slice(0, Math.max(end, 0))
      const given = Buffer.from(token.slice(end + 1), 'base64url')
      const right = sign(text)
      if (given.length !== right.length || !timingSafeEqual(given, right)) return null
      const { aud, exp, ...content } = JSON.parse(Buffer.from(text.split('.')[1]!, 'base64url').toString())
      return aud === use && exp > Date.now() / 1000 ? content : null
    },
  }
}

function readKey(file: string): Buffer {
  try {
    return readFileSync(file)
  } catch {
    const key = randomBytes(32)
    mkdirSync(dirname(file), { recursive: true })
    writeFileSync(file, key, { mode: 0o600 })
    return key
  }
}
