/** The box in which everybody talks: it types its lines, speaks them and offers answers. */
import { HASTE, INSISTENCE } from '../../../cloud/shared/haste.ts'
import type { Voice } from '../core/voice.ts'
import type { DialogueLine } from '../data/story.ts'
import { h } from './element.ts'
import { FocusNav } from './focus-nav.ts'
import type { Screen, ScreenStack, UIInput, UIServices } from './screen.ts'

/** What talking needs of the interface. */
interface TalkUI extends ScreenStack, Pick<UIServices, 'audio' | 'settings'> {
  readonly voice: Voice
  readonly textFilter: ((text: string) => string) | null
}

export interface SayOptions {
  /** Answers to the last line. */
  choices?: readonly string[] | undefined
  /** People of the shadow guild get its name plate. */
  guild?: boolean | undefined
  /** The answer that "back" gives; without it the question has to be answered. */
  cancelIndex?: number | undefined
  /** What the lines speak of, shown above them. */
  picture?: HTMLElement | undefined
  /** The answer that the question begins on, else the first. Where a yes takes something for good, that is the harmless one. */
  focus?: number | undefined
}

/** Characters per second by the setting `textSpeed`. */
const SPEEDS: Readonly<Record<number, number>> = { 1: 12, 2: 24, 3: 60 }
/** What fast text reveals with each tick, since timers are no faster than the screen. */
const TICKS_PER_SECOND = 30
/** A click of the typewriter on every third character. */
const CLICK_EVERY = 3

const GUILD = ['Gilde', 'Varga', 'Selma', 'Kett', 'Kora', 'Brix']

export function openDialogue(
  ui: TalkUI,
  lines: readonly DialogueLine[],
  { choices = [], guild = false, cancelIndex, focus = 0, picture }: SayOptions,
): Promise<number> {
  if (lines.length === 0) return Promise.resolve(0)
  const speed = SPEEDS[ui.settings.get('textSpeed')] ?? 24
  const texts = lines.map(({ text }) => ui.textFilter?.(text) ?? text)

  const plate = h('div.who')
  const typed = h('span')
  // holds the room of what is still to come, so that no word jumps to the next line while it is typed
  const untyped = h('span.untyped', { 'aria-hidden': 'true' })
  const marker = h('div.next', { 'aria-hidden': 'true' }, '▼')
  const box = h('div.dlg', null, [plate, h('div.text', null, [typed, untyped]), marker])
  // its backdrop covers the picture, so that a tap anywhere goes on
  const el = h('div#dialog', { onclick: advance }, [picture && h('div.shown', null, picture), box])

  let at = 0
  let typing: ReturnType<typeof setInterval> | undefined
  let answers: HTMLElement | null = null
  /** When the answers came, and when a key or a controller's button was last pressed. */
  let asked = 0
  let pressed = Number.NEGATIVE_INFINITY
  // without an answer, no question was answered with the first one
  let result = choices.length > 0 ? (cancelIndex ?? -1) : 0

  const nav = new FocusNav(el)
  const screen: Screen = { el, nav, onInput }
  const closed = new Promise<void>(resolve => {
    // also when something else closes the box, such as the way back to the title
    screen.onClose = () => {
      clearInterval(typing)
      ui.voice.stop()
      resolve()
    }
  })
  ui.push(screen)
  showLine()
  return closed.then(() => result)

  function showLine(): void {
    const { who = '', mood } = lines[at]!
    const characters = Array.from(texts[at]!)
    let shown = 0
    plate.textContent = who
    plate.hidden = !who
    plate.classList.toggle('guild', guild && GUILD.some(name => who.includes(name)))
    marker.hidden = true
    reveal(0)
    ui.voice.speak(texts[at]!, who, mood)
    const step = Math.max(1, Math.round(speed / TICKS_PER_SECOND))
    typing = setInterval(type, 1000 / Math.max(10, speed))

    function type(): void {
      shown = Math.min(characters.length, shown + step)
      reveal(shown)
      const babbled = ui.voice.tick(characters[shown - 1] ?? '', who, mood)
      if (!babbled && shown % CLICK_EVERY === 0) ui.audio.sfx('text')
      if (shown === characters.length) completeLine()
    }

    function reveal(count: number): void {
      typed.textContent = characters.slice(0, count).join('')
      untyped.textContent = characters.slice(count).join('')
    }
  }

  function completeLine(): void {
    clearInterval(typing)
    typing = undefined
    typed.textContent = texts[at]!
    untyped.textContent = ''
    if (at < lines.length - 1 || choices.length === 0) {
      marker.hidden = false
      return
    }
    answers ??= h(
      'div.choices.scroll',
      null,
      choices.map((label, index) =>
        h(
          'button.choice.focusable',
          // whoever never stops tapping gets the answer that the question begins on, or none
          { type: 'button', class: index !== focus && 'grave', onclick: () => close(index) },
          label,
        ),
      ),
    )
    el.prepend(answers)
    asked = performance.now()
    nav.focus(answers.querySelectorAll<HTMLElement>('.choice')[focus])
  }

  function advance(): void {
    if (typing !== undefined) completeLine()
    else if (answers) return
    else if (at === lines.length - 1) close(0)
    else {
      at++
      showLine()
    }
  }

  function onInput(input: UIInput): boolean {
    const direction = input.nav()
    const confirm = input.pressed('confirm')
    const menu = input.pressed('menu')
    const back = menu || input.pressed('back')
    const hurried = (confirm || back) && isHurried(confirm ? focus : cancelIndex)
    if (!answers) {
      if (confirm || back) advance()
      return true
    }
    if (direction) {
      nav.move(direction)
      ui.audio.sfx('move')
      // whoever chooses has seen the answers
      asked = Number.NEGATIVE_INFINITY
    }
    if (hurried) return true
    if (confirm) {
      ui.audio.sfx('confirm')
      nav.activate()
    } else if (back && cancelIndex !== undefined) {
      const answer = answers.querySelectorAll<HTMLElement>('.choice')[cancelIndex]
      if (menu && nav.current !== answer) {
        // whoever knows only Esc gets out of questions, too, but sees first what that means: a giant may walk away
        ui.audio.sfx('move')
        nav.focus(answer)
        return true
      }
      ui.audio.sfx('back')
      close(cancelIndex)
    }
    return true
  }

  /** Whether the press was only meant to hurry the talk on. */
  function isHurried(answer: number | undefined): boolean {
    const now = performance.now()
    const hurried = now - pressed < HASTE && (now - asked < INSISTENCE || answer !== focus)
    pressed = now
    return hurried
  }

  function close(answer: number): void {
    if (!ui.stack.includes(screen)) return
    result = answer
    ui.pop(screen)
  }
}
