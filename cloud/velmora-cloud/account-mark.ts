/**
 * An entry among an account's saves that no game knows: whoever merges them leaves it in place. It tells the accounts
 * apart, since one account has several identities, and holds receipts for what was sent last from each device.
 */
import type { AccountDocument } from '../shared/account.ts'
import { entryAt } from './merge.ts'

export const markKey = 'velmora-cloud-owner'

/** An account's document remembers as many devices. */
const mostReceipts = 8
/** More than the mark and all receipts need: each device notes the mark beside each of its saves. */
const longest = 200

const labelsOf = (document: AccountDocument): string[] =>
  entryAt(document, markKey)?.v?.slice(0, longest).split(' ') ?? []

/** Empty as long as the account's document has none. */
export const markOf = (document: AccountDocument): string => labelsOf(document)[0] ?? ''

/** It was written before there were marks, or by a page that doesn't know them. */
export const lacksMark = (document: AccountDocument): boolean =>
  Object.keys(document).length > 0 && !markOf(document)

export const hasReceipt = (document: AccountDocument, receipt: string): boolean =>
  labelsOf(document).indexOf(receipt) > 0

/** The document with a new receipt in the place of the device's last one. */
export function withReceipt(document: AccountDocument, receipt: string, last: string): AccountDocument {
  const [mark, ...receipts] = labelsOf(document)
  const others = receipts.filter(other => other !== last).slice(0, mostReceipts - 1)
  return { ...document, [markKey]: { v: [mark, receipt, ...others].join(' '), t: 1 } }
}

export const newLabel = (): string => Math.random().toString(36).slice(2)
