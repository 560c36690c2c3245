/** Speaks what the host of a show game says, if the player wants it. */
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
  if (!host) return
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
  bar?.insertBefore(button, bar.querySelector('#bSnd'))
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
