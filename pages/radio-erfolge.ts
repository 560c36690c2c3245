/** What the player has achieved by listening. */
import { element } from '../cloud/shared/elements.ts'
import { available, part } from './kit/page.ts'
import { watchPlayer } from './kit/player.ts'
import { isKeptAway } from './kit/waiting.ts'

const EVERY = 800
const INVITATION =
  'Melde dich mit Google an, um Hörzeit, Serien, Favoriten und mehr als Stufen und Punkte zu sammeln – auf allen deinen Geräten.'
const FAILED = 'Die Erfolge konnten gerade nicht geladen werden – bitte später erneut öffnen.'

function note(text: string): void {
  part('app').replaceChildren(
    element(
      'div',
      { className: 'sde' },
      element('p', { className: 'sde-k' }, 'SANDORIX RADIO'),
      element('h1', {}, 'Radio-Erfolge 🦊'),
      element('p', { className: 'sde-note' }, text),
    ),
  )
}

function startPage(): void {
  const cloud = globalThis.VelmoraCloud!
  const radio = globalThis.SDXErfolge!
  let drawn: string | undefined
  let drawing = false
  let missing = false

  async function draw(): Promise<void> {
    const token = await cloud.serverToken()
    part('cloudMount').hidden = token !== null
    missing = !token
    if (!token) return note(isKeptAway() ? '' : INVITATION)
    try {
      part('app').innerHTML = radio.html(await radio.load(token))
    } catch {
      missing = true
      note(FAILED)
    }
  }

  async function look(): Promise<void> {
    const user = cloud.user()
    const now = user ? `${user.uid}|${user.displayName}` : ''
    if (drawing || now === drawn) return
    drawn = now
    drawing = true
    await draw()
    drawing = false
  }

  function drawMissing(): void {
    if (missing) drawn = undefined
  }

  radio.css()
  look()
  watchPlayer({ signedIn: drawMissing, signedOut() {} }).look()
  setInterval(look, EVERY)
}

if (available('VelmoraCloud', 'SDXErfolge')) startPage()
else part('app').textContent = 'Die Radio-Erfolge sind gerade nicht verfügbar.'
