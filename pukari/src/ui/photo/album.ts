/** The last photos. They stay on the device. */
import { deviceStorage } from '../../core/device-storage.ts'
import { isRecord } from '../../logic/save/read.ts'
import type { Game } from '../game.ts'
import { openLive } from '../live-screen.ts'
import { button, mainButton } from '../menus/parts.ts'
import { panel } from '../panel.ts'
import { h } from '../ui.ts'

export const ALBUM_MAX = 12
const KEY = 'pukari.photos.v1'
/**
 * Characters that photos leave free, since the saves of the whole site share the room with them: more than a game with
 * 600 creatures takes together with its milestone.
 */
const RESERVE = 500_000

export interface Photo {
  /** A JPEG as data address. */
  src: string
  /** Milliseconds since the epoch. */
  t: number
}

/** Newest first. */
export function loadAlbum(): Photo[] {
  try {
    const list: unknown = JSON.parse(localStorage.getItem(KEY) ?? '[]')
    if (!Array.isArray(list)) return []
    return list.filter((photo): photo is Photo => isRecord(photo) && isPicture(photo['src']))
  } catch {
    return []
  }
}

const isPicture = (src: unknown): boolean => typeof src === 'string' && src.startsWith('data:image/')

/** As many of the newest as leave room for games; false when not even one fits. */
export function storeAlbum(photos: readonly Photo[]): boolean {
  for (let n = Math.min(ALBUM_MAX, photos.length); n > 0; n--) {
    if (fits(KEY, JSON.stringify(photos.slice(0, n))) && (n === 1 || leavesRoom())) return true
  }
  return false
}

/** The device's storage for games. On a full device the oldest photos make room for them, unless that doesn't help. */
export const gameStorage: typeof deviceStorage = {
  ...deviceStorage,
  setItem(key, text) {
    try {
      deviceStorage.setItem(key, text)
    } catch (error) {
      const photos = loadAlbum()
      const album = localStorage.getItem(KEY) ?? '[]'
      // a full device takes less than it holds; one that refuses even that is locked, and keeps its photos
      if (photos.length === 0 || !fits(KEY, '[]')) throw error
      try {
        deviceStorage.setItem(key, text)
      } catch {
        fits(KEY, album)
        throw error
      }
      storeAlbum(photos)
    }
  },
}

function fits(key: string, text: string): boolean {
  try {
    localStorage.setItem(key, text)
    return true
  } catch {
    return false
  }
}

function leavesRoom(): boolean {
  const probe = `${KEY}.room`
  const isFree = fits(probe, ' '.repeat(RESERVE))
  localStorage.removeItem(probe)
  return isFree
}

function clearAlbum(): void {
  try {
    localStorage.removeItem(KEY)
  } catch {
    // then there is none either
  }
}

export function openAlbum(game: Game): void {
  const screen = openLive(game.ui, draw, { onBack: () => screen.close() })

  function draw(): HTMLElement {
    const photos = loadAlbum()
    return panel(game, `🗂 Fotoalbum (${photos.length})`, [
      photos.length === 0 &&
        h('p.muted', null, 'Noch keine Fotos. Öffne den Fotomodus im Menü (Team › 📷 Fotomodus).'),
      h(
        'div.grid.album',
        null,
        photos.map(({ src }, i) =>
          h(
            'button.card.focusable',
            { type: 'button', onclick: () => showPhoto(game, src) },
            h('img', { src, alt: `Foto ${i + 1}` }),
          ),
        ),
      ),
      photos.length > 0 && h('div.buttons.end', null, button('🗑 Album leeren', empty)),
    ])
  }

  async function empty(): Promise<void> {
    const question = 'Alle Fotos löschen? Sie liegen nur auf diesem Gerät.'
    if ((await game.ui.ask(question, ['Behalten', 'Alle löschen'], { cancelIndex: 0 })) !== 1) return
    clearAlbum()
    screen.redraw()
  }
}

export function showPhoto(game: Game, src: string): void {
  const { ui } = game
  const screen = openLive(
    ui,
    () =>
      panel(game, '📷 Foto', [
        h('img.photo', { src, alt: 'Foto' }),
        h('div.buttons.centre', null, [
          mainButton('⇩ Speichern / Teilen', () => keep(game, src), { 'data-autofocus': '' }),
          button('Weiter fotografieren', () => screen.close()),
        ]),
      ]),
    { onBack: () => screen.close() },
  )
}

async function keep({ ui }: Game, src: string): Promise<void> {
  const time = new Date().toISOString().slice(0, 19).replace(/[T:]/g, '-')
  const name = `pukari-foto-${time}.jpg`
  try {
    const file = new File([await (await fetch(src)).blob()], name, { type: 'image/jpeg' })
    if (navigator.canShare?.({ files: [file] })) {
      await navigator.share({ files: [file], title: 'Mein Pukari-Foto' })
      return
    }
  } catch (error) {
    if (error instanceof DOMException && error.name === 'AbortError') return
  }
  Object.assign(document.createElement('a'), { href: src, download: name }).click()
  ui.toast('Foto gespeichert', '📷')
}
