/** What the portal knows of an account's listening. */
import { portalApi } from '../shared/addresses.ts'
import { type Answer, ask } from '../shared/ask.ts'
import { unpackText } from '../velmora-cloud/document.ts'
import type { ArticleCounts } from './record.ts'
import { listOf, type RadioDocument } from './stats.ts'

const askPortal = (query: string, token: string): Promise<Answer> =>
  ask(`${portalApi}?action=${query}`, { headers: { Authorization: `Bearer ${token}` } })

/** Empty when the account has none; fails when it can't be read. */
export async function fetchDoc(token: string): Promise<RadioDocument> {
  const answer = await askPortal('saves_get&game=sandorix-portal', token)
  if (answer.status === 404) return {}
  if (!answer.ok) throw new Error('doc')
  const { d } = await answer.json()
  return typeof d === 'string' ? (JSON.parse(await unpackText(d)) ?? {}) : {}
}

/** Never fails. */
export async function fetchArticles(token: string): Promise<ArticleCounts> {
  try {
    const answer = await askPortal('account_articles', token)
    const articles = listOf(answer.ok ? (await answer.json()).articles : [])
    const published = articles.filter(
      article => (article as { status?: unknown } | null)?.status === 'published',
    )
    return { articles: articles.length, published: published.length }
  } catch {
    return {}
  }
}
