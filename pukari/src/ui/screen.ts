/** A screen of the interface, and what all screens use. */
import type { Audio } from '../core/audio.ts'
import type { Input } from '../core/input.ts'
import type { Settings } from '../core/settings.ts'
import type { FocusNav } from './focus-nav.ts'

/** What lies on the stack; only the topmost screen gets the player's input. */
export interface Screen {
  el: HTMLElement
  /** Made over `el` when missing. */
  nav?: FocusNav
  /** First in each frame; true when it has used the frame's input itself. */
  onInput?: ((input: UIInput) => boolean) | undefined
  onBack?: (() => unknown) | undefined
  onMenu?: (() => unknown) | undefined
  /** −1 to the left, 1 to the right. */
  onTab?: ((step: -1 | 1) => unknown) | undefined
  /** Once, after the screen has gone, whoever closed it. */
  onClose?: (() => unknown) | undefined
}

/** Where screens lie on each other. */
export interface ScreenStack {
  /** Open screens, the topmost last. */
  readonly stack: readonly Screen[]
  push<S extends Screen>(screen: S): S & { nav: FocusNav }
  /** The topmost one, when none is named. */
  pop(screen?: Screen): void
}

export type UIInput = Pick<Input, 'pressed' | 'nav' | 'tap' | 'lastDevice' | 'keyLabel' | 'padLabel'>

export interface UIServices {
  audio: Pick<Audio, 'sfx' | 'asked' | 'ctx' | 'master'>
  input: UIInput
  settings: Pick<Settings, 'get'>
}
