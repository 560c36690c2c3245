/** The players that the local sign-in offers. Each shows another side of the pages. */
import { installation } from '#installation'
import type { Account } from './accounts.ts'

export interface SamplePlayer extends Omit<Account, 'uid'> {
  /** How far each article got that the player wrote for the station's magazine. */
  articles?: readonly ('published' | 'draft')[]
  /** Gave money this year. */
  supporter?: boolean
  /** Hours of radio. */
  listened?: number
}

const domain = installation.operatorEmail.split('@')[1]!

export const samplePlayers: readonly SamplePlayer[] = [
  { name: 'Mara', email: address('Mara'), picture: portrait('🦊'), supporter: true, listened: 31 },
  { name: 'Jonas', email: address('Jonas'), picture: '', articles: ['published', 'published', 'draft'] },
  { name: 'Aylin', email: address('Aylin'), picture: portrait('🎧'), listened: 6 },
  { name: 'Betrieb', email: installation.operatorEmail, picture: '' },
]

/** Whoever is meant by a name or an e-mail address that somebody typed; null when nothing was. */
export function playerNamed(typed: string): SamplePlayer | null {
  const name = typed.normalize('NFC').trim().slice(0, 80)
  if (!/[\p{L}\p{N}]/u.test(name)) return null
  const email = /^[^@\s]+@[^@\s]+$/.test(name) ? name.toLowerCase() : address(name)
  const sample = samplePlayers.find(player => player.email === email)
  return sample ?? { name: name.split('@')[0] || name, email, picture: '' }
}

function address(name: string): string {
  const words = name.toLowerCase().match(/[\p{L}\p{N}]+/gu) ?? []
  return `${words.join('.')}@${domain}`
}

function portrait(emoji: string): string {
  const drawing = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 64 64"><rect width="64" height="64" fill="#243b6b"/><text x="32" y="46" font-size="38" text-anchor="middle">${emoji}</text></svg>`
  return `data:image/svg+xml,${encodeURIComponent(drawing)}`
}
