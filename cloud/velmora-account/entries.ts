/** What the menu offers: the entries of the page that holds it, and those that every page has. */
import { installation } from '#installation'
import { cloud } from './neighbours.ts'
import { openPage } from './overlay.ts'

export interface Action {
  icon?: string
  label: string
  /** Makes it a link; with `fn` beside it, the link is the way without scripts. */
  href?: string
  /** Opens the link in a new window. */
  blank?: boolean
  fn?: () => unknown
}

/** "-" and `sep` draw a line, `note` a text. */
export type Entry = '-' | { sep: true } | { note: string } | Action

const saveNow: Action = {
  icon: '☁',
  label: 'Spielstände jetzt sichern',
  fn: () => cloud()?.sync(false, true),
}

/** `base` is the address of the folder that holds the pages; empty means this page's own. */
export function standardItems(base = installation.publicBase): Entry[] {
  const foreign = base !== '' && !base.startsWith(`${location.origin}/`)

  function page(name: string, icon: string, label: string): Action {
    const href = `${base}${name}.html`
    if (!foreign) return { icon, label, href }
    return { icon, label, href, blank: true, fn: () => openPage(`${href}?embed=1`, label) }
  }

  return [
    page('konto', '👤', 'Konto & Übersicht'),
    page('profil', '🙂', 'Profil & Freunde'),
    page('erfolge', '🏅', 'Meine Erfolge'),
    page('ranglisten', '🏆', 'Ranglisten'),
    page('heute', '🎯', 'Heute'),
    page('chat', '💬', 'Chat'),
    '-',
    saveNow,
    page('bug', '🐞', 'Fehler melden'),
    page('konto-loeschen', '🗑', 'Konto löschen'),
  ]
}
