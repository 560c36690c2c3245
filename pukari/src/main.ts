/** The game's entry module: shows the boot screen until the title stands. */
import '../../cloud/shared/older-browsers.ts'
import './engine/models.ts'
import './engine/nimbrel.ts'
import { reasonOf } from './game/common.ts'
import { Game } from './game/game.ts'
import { LOAD_TIPS } from './ui/brand.ts'
import styles from './ui/styles/index.css?inline'

/** Milliseconds in which the boot screen fades. */
const FADE = 700

const element = (id: string): HTMLElement => {
  const found = document.getElementById(id)
  if (!found) throw new Error(`Der Seite fehlt „${id}“.`)
  return found
}

// within the script, they can't be missing; first, since scripts of the page add their own
document.head.prepend(Object.assign(document.createElement('style'), { textContent: styles }))

const layer = element('boot')
const bar = element('bootbar')
const status = element('boottext')
const again = element('bootagain')
/** The page fills a part of the bar while this script is on its way. */
const filled = Number.parseFloat(bar.style.width) || 0
element('boottip').textContent = LOAD_TIPS[Math.floor(Math.random() * LOAD_TIPS.length)]!

function report(fraction: number, text?: string): void {
  bar.style.width = `${Math.round(filled + (100 - filled) * fraction)}%`
  if (text) status.textContent = text
  again.hidden = true
}

try {
  report(0.05, 'Spiel wird gestartet …')
  const game = new Game(element('ui'), element('game') as HTMLCanvasElement)
  await game.boot(report)
  layer.classList.add('fade')
  setTimeout(() => layer.remove(), FADE)
} catch (error) {
  console.error('PUKARI boot failed', error)
  const reason = reasonOf(error)
  status.textContent = `Das Spiel konnte nicht starten: ${reason} – bitte Seite neu laden. Falls das Problem bleibt, unterstützt dein Browser vermutlich kein WebGL.`
  bar.style.background = '#e05a4a'
  again.hidden = false
  // small screens have no room for both
  element('boottip').remove()
  ;(globalThis as { __error?: string }).__error = reason
}
