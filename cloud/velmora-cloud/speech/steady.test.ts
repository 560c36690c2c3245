/*
 * Runs the speech workaround against a fake engine that logs what reaches it, so the order and
 * moment of each call can be compared. Every test gets its own engine from install, and speaks
 * through the replaced methods while reading the log beneath them. Time is faked, which lets the
 * pause after a cancel and the nudging interval be checked to the millisecond. The document and
 * navigator are stubs, because the choice of voice and the nudging read them.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { steadySpeech } from './steady.ts'

const voice = (name: string, lang = 'de-DE', localService = true) =>
  ({ name, lang, localService }) as SpeechSynthesisVoice

/**
 * The tests pick voices by their place here, such as 1 for Anna, so a new entry belongs at the
 * end.
 */
const desktop = [
  voice('Samantha', 'en-US'),
  voice('Anna'),
  voice('Eddy (German)'),
  voice('Microsoft Stefan'),
  voice('Microsoft Katja Online (Natural)', 'de-DE', false),
  voice('Microsoft Conrad Online (Natural)', 'de-DE', false),
  voice('Daniel', 'en-GB'),
]

/**
 * A real EventTarget, since the code under test listens for "end" and "error" on the utterance and
 * dispatches the error of a dropped one.
 */
class Utterance extends EventTarget {
  lang = ''
  voice: SpeechSynthesisVoice | null = null
  pitch = 1
  constructor(readonly text: string) {
    super()
  }
}

const utter = (text: string, more: Partial<Utterance> = {}) =>
  Object.assign(new Utterance(text), more) as unknown as SpeechSynthesisUtterance

/** Its members stand on the prototype, as the browser's do. */
class Engine {
  /** What the engine was told, in order. */
  log: string[] = []
  /**
   * The getters have no setters, so a test changes the engine here, which also leaves no entry in
   * the log.
   */
  state = { speaking: false, paused: false }
  constructor(readonly voices: SpeechSynthesisVoice[]) {}
  get speaking() {
    return this.state.speaking
  }
  get paused() {
    return this.state.paused
  }
  /**
   * Always false, so a true pending can only come from the utterances held back before the engine.
   */
  get pending() {
    return false
  }
  getVoices() {
    return this.voices
  }
  /**
   * Speaking stays true until a cancel; a test that needs the end of a line dispatches it on the
   * utterance.
   */
  speak({ text }: SpeechSynthesisUtterance) {
    this.log.push(text)
    this.state.speaking = true
  }
  cancel() {
    this.log.push('cancel')
    this.state.speaking = false
  }
  pause() {
    this.log.push('pause')
    this.state.paused = true
  }
  resume() {
    this.log.push('resume')
    this.state.paused = false
  }
}

function install(voices = desktop) {
  const engine = new Engine(voices)
  const speech = engine as unknown as SpeechSynthesis
  // Puts its own speak, cancel and getVoices on this very object, so engine and speech are one
  // thing under two types.
  steadySpeech(speech)
  return { engine, speech }
}

beforeEach(() => {
  vi.useFakeTimers()
  // With no page language either, an utterance that names none counts as German.
  vi.stubGlobal('document', { documentElement: { lang: '' } })
  vi.stubGlobal('navigator', { userAgent: 'Desktop' })
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test('the voice list begins with German men, the natural ones before the others', () => {
  // Conrad is natural and ranks 0, Stefan 1, Eddy 2 as a novelty voice; the rest share 3 and keep
  // their order, Katja among them despite being natural.
  expect(install().speech.getVoices()).toEqual([5, 3, 2, 0, 1, 4, 6].map(index => desktop[index]))
})

/**
 * The second name fits both the male and the female pattern, and the female one wins.
 */
const women = [voice('Anna'), voice('Markus und Petra')]
const underscored = [voice('Deutsch männlich', 'de_DE')]

// An undefined name means that the voice was left unset. The last column is the language
// afterwards: "de-AT" turns into the voice's "de-DE", while "en" stays beside a German voice.
test.each<[string, SpeechSynthesisVoice[], Partial<Utterance>, string | undefined, string]>([
  ['German gets the best man', desktop, { lang: 'de-AT' }, 'Microsoft Conrad Online (Natural)', 'de-DE'],
  ['so does a page that names no language', desktop, {}, 'Microsoft Conrad Online (Natural)', 'de-DE'],
  ['a high pitch asks for somebody else', desktop, { lang: 'de-DE', pitch: 1.2 }, undefined, 'de-DE'],
  ['without a man the engine decides', women, { lang: 'de-DE' }, undefined, 'de-DE'],
  ['English is left alone', desktop, { lang: 'en-US' }, undefined, 'en-US'],
  ['a chosen voice stays', desktop, { lang: 'de', voice: desktop[1]! }, 'Anna', 'de-DE'],
  ['the language takes the form of the voice', underscored, { lang: 'de-DE' }, 'Deutsch männlich', 'de_DE'],
  ['but no other language', desktop, { lang: 'en', voice: desktop[1]! }, 'Anna', 'en'],
])('who speaks: %s', (_, voices, wish, name, lang) => {
  const utterance = utter('Hallo', wish)
  install(voices).speech.speak(utterance)
  expect([utterance.voice?.name, utterance.lang]).toEqual([name, lang])
})

test('what is said right after a cancel waits until the engine listens again', () => {
  const { engine, speech } = install()
  speech.speak(utter('at once'))
  speech.cancel()
  // 100 of the 260 milliseconds pass before the first line, so 160 remain: nothing at 159, both
  // lines at 160.
  vi.advanceTimersByTime(100)
  speech.speak(utter('first'))
  speech.speak(utter('second'))
  expect(speech.pending).toBe(true)
  vi.advanceTimersByTime(159)
  expect(engine.log).toEqual(['at once', 'cancel'])
  vi.advanceTimersByTime(1)
  expect(engine.log).toEqual(['at once', 'cancel', 'first', 'second'])
  expect(speech.pending).toBe(false)

  speech.cancel()
  // 300 exceeds the 260, so the third line goes straight through without a timer.
  vi.advanceTimersByTime(300)
  speech.speak(utter('third'))
  expect(engine.log.at(-1)).toBe('third')
})

test('a cancel also drops what still waits, and its caller hears of it', async () => {
  const { engine, speech } = install()
  speech.cancel()
  const dropped = utter('never heard')
  const failed = vi.fn()
  dropped.addEventListener('error', failed)
  speech.speak(dropped)
  // The second cancel starts the count afresh: the next line is due 260 after it, not 60.
  vi.advanceTimersByTime(200)
  speech.cancel()
  speech.speak(utter('next'))
  // The error is delivered in a microtask, which has to run before the check.
  await Promise.resolve()
  expect(failed.mock.lastCall?.[0]).toMatchObject({ type: 'error', error: 'canceled' })
  vi.advanceTimersByTime(259)
  expect(engine.log).toEqual(['cancel', 'cancel'])
  vi.advanceTimersByTime(1)
  expect(engine.log.at(-1)).toBe('next')
})

test('a paused engine is woken before it speaks', () => {
  const { engine, speech } = install()
  engine.state.paused = true
  speech.speak(utter('Hallo'))
  expect(engine.log).toEqual(['resume', 'Hallo'])
})

test.each([
  ['an online voice is nudged while it speaks', 'Desktop', { lang: 'de' }, ['pause', 'resume']],
  ['a voice of the device needs none', 'Desktop', { voice: desktop[1]! }, []],
  ['on Android a pause would end the line', 'Linux; Android 14', { lang: 'de' }, []],
])('%s', (_, userAgent, wish, nudges) => {
  vi.stubGlobal('navigator', { userAgent })
  const { engine, speech } = install()
  const line = utter('A long line', wish)
  speech.speak(line)
  // Exactly one interval, so one pause and resume; slice(1) leaves out the spoken line itself.
  vi.advanceTimersByTime(9000)
  expect(engine.log.slice(1)).toEqual(nudges)
  // The last live utterance is gone, which clears the interval; otherwise 30 seconds would bring
  // three more nudges.
  line.dispatchEvent(new Event('end'))
  vi.advanceTimersByTime(30_000)
  expect(engine.log.slice(1)).toEqual(nudges)
})
