/** Speaks what the host of a show game says, if the player wants it. */
import { keepInFreeCorner } from '../cloud/shared/corner.ts'
import { addStyles, untouched } from '../cloud/shared/styles.ts'
import { quietly } from './links/embed-share.ts'

const GERMAN = /^de[-_]/i
const GOOD = /natural|neural|google|premium/i
/** Milliseconds in which the same words aren't said twice. */
const REPEAT = 1200
/** Buttons after which nobody wants to hear the rest. */
const ENDINGS = ['bMenu', 'bEndMenu', 'bAgain']

interface ShowVoice {
  speak(message: unknown): void
  stop(): void
  isEnabled(): boolean
}

declare global {
  var VelmoraShowVoice: ShowVoice | undefined
}

/** Each game remembers its own choice, whether its address names the page or only the folder. */
const game = location.pathname
  .replace(/\/index\.html$/, '/')
  .split('/')
  .findLast(part => part !== '')
const KEY = `velmora_show_voice_${game ?? 'game'}`

const speech = globalThis.speechSynthesis as SpeechSynthesis | undefined
let enabled = (quietly(() => localStorage.getItem(KEY)) ?? '1') === '1'
let voice: SpeechSynthesisVoice | undefined
let last = { text: '', at: Number.NEGATIVE_INFINITY }

function chooseVoice(): void {
  const german = speech?.getVoices().filter(({ lang }) => GERMAN.test(lang)) ?? []
  voice = german.find(({ name }) => GOOD.test(name)) ?? german[0]
}

function speak(message: unknown): void {
  const text = String(message ?? '')
    .replace(/\s+/g, ' ')
    .trim()
  const now = performance.now()
  if (!enabled || !speech || !text || document.hidden) return
  if (text === last.text && now - last.at < REPEAT) return
  last = { text, at: now }
  quietly(() => {
    speech.cancel()
    const words = new SpeechSynthesisUtterance(text)
    Object.assign(words, { lang: 'de-DE', rate: 0.97, pitch: 1.03, ...(voice && { voice }) })
    speech.speak(words)
  })
}

function stop(): void {
  quietly(() => speech?.cancel())
}

function start(): void {
  chooseVoice()
  speech?.addEventListener?.('voiceschanged', chooseVoice)
  const host = document.getElementById('hostTxt')
  // games may include the script twice
  if (!host || globalThis.VelmoraShowVoice) return
  addButton()
  follow(host)
  document.addEventListener('visibilitychange', () => {
    if (document.hidden) stop()
  })
  addEventListener('pagehide', stop)
  document.addEventListener(
    'click',
    ({ target }) => {
      if (target instanceof Element && ENDINGS.some(id => target.closest(`#${id}`))) stop()
    },
    { capture: true },
  )
  globalThis.VelmoraShowVoice = { speak, stop, isEnabled: () => enabled }
}

function addButton(): void {
  const button = Object.assign(document.createElement('button'), {
    type: 'button',
    id: 'bVoice',
    className: 'ib',
  })
  button.setAttribute('aria-label', 'Moderationsstimme')
  const draw = () => {
    button.textContent = enabled ? '🎙️' : '🎙️\u0338'
    button.setAttribute('aria-pressed', String(enabled))
    button.title = enabled ? 'Moderation an – ausschalten' : 'Moderation aus – einschalten'
    button.style.opacity = enabled ? '1' : '0.55'
  }
  draw()
  if (!speech) {
    button.disabled = true
    button.title = 'Auf diesem Gerät ist keine Sprachausgabe verfügbar'
    button.style.opacity = '0.4'
  }
  button.addEventListener('click', () => {
    enabled = !enabled
    quietly(() => localStorage.setItem(KEY, enabled ? '1' : '0'))
    draw()
    if (enabled) speak('Die Moderation ist eingeschaltet.')
    else stop()
  })
  const bar = document.querySelector('#game .top')
  const sound = (bar ?? document).querySelector('#bSnd')
  if (sound) sound.before(button)
  else if (bar) bar.append(button)
  else showAlone(button)
}

/** Games without a bar get the button in a corner that they have left free. */
function showAlone(button: HTMLElement): void {
  addStyles(
    'velmora-voice',
    `${untouched('#bVoice')}
    #bVoice {
      position: fixed; inset: max(8px, env(safe-area-inset-top)) max(8px, env(safe-area-inset-right)) max(8px, env(safe-area-inset-bottom)) max(8px, env(safe-area-inset-left));
      z-index: 2147482000; display: grid; place-items: center; width: 40px; height: 40px; border-radius: 50%;
      background: rgb(26 30 39 / .8); color: #fff; font-size: 18px; line-height: 1; cursor: pointer; touch-action: manipulation;
    }
    #bVoice[data-x=left] { right: auto; }
    #bVoice[data-x=right] { left: auto; }
    #bVoice[data-y=top] { bottom: auto; }
    #bVoice[data-y=bottom] { top: auto; }
    #bVoice:focus-visible { outline: 3px solid #6aa5ff; outline-offset: 2px; }`,
  )
  document.body.append(button)
  keepInFreeCorner(button)
}

/** Texts that are built piece by piece are spoken once they have settled. */
function follow(host: HTMLElement): void {
  const words = () => host.textContent?.trim() ?? ''
  let heard = words()
  let waiting = false
  const look = () => {
    waiting = false
    const text = words()
    if (!text || text === heard) return
    heard = text
    speak(text)
  }
  new MutationObserver(() => {
    if (!waiting) queueMicrotask(look)
    waiting = true
  }).observe(host, { childList: true, subtree: true, characterData: true })
}

if (document.readyState === 'loading') document.addEventListener('DOMContentLoaded', start)
else start()
