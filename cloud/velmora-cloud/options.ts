/** What a page asks of the cloud-save script through its tag's attributes. */
export interface TagOptions {
  /** The game's cloud name. */
  game: string
  prefixes: readonly string[]
  /** The engine's in-browser file store with its files' name starts; null without both attributes. */
  files: { database: string; starts: readonly string[] } | null
  saveButtons: string
  mount: string
  hint: string
  ui: boolean
  sync: boolean
  board: boolean
  boardSource: string
  accountSource: string
  /** Writes QR codes. */
  codeSource: string
  /** Where the panel leads; null on the account page itself and where the script lies elsewhere. */
  links: { account: string; bug: string } | null
}

const defaultHint = 'Speichere deinen Fortschritt mit Google und spiele auf jedem Gerät weiter.'

export function readTag(tag: Pick<HTMLScriptElement, 'src' | 'getAttribute'>): TagOptions {
  const text = (name: string) => tag.getAttribute(`data-${name}`) ?? ''
  const list = (name: string) =>
    text(name)
      .split(',')
      .map(part => part.trim())
      .filter(Boolean)
  const on = (name: string) => text(name) !== 'off'
  const sibling = (file: string) => new URL(file, tag.src).href

  const game =
    text('game')
      .replace(/[^\w-]/g, '')
      .slice(0, 40) || 'spiel'
  const database = text('idb')
  const starts = list('idb-files')
  const besidePages = /\/cloud\/[^/]+$/.test(tag.src.replace(/[?#].*/, ''))
  return {
    game,
    prefixes: list('prefix'),
    files: database && starts.length ? { database, starts } : null,
    saveButtons: text('save-btn'),
    mount: text('mount'),
    hint: text('hint') || defaultHint,
    ui: on('ui'),
    sync: on('sync'),
    board: on('board'),
    boardSource: text('board-src') || sibling('velmora-board.js'),
    accountSource: text('account-src') || sibling('velmora-account.js'),
    codeSource: sibling('../lib/qrcode.js'),
    links:
      besidePages && game !== 'konto'
        ? { account: sibling('../konto.html'), bug: sibling(`../bug.html?game=${encodeURIComponent(game)}`) }
        : null,
  }
}
