/** Keyboard, mouse, touch screen and controller. */
export * from './input/actions.ts'
export {
  DEFAULT_PAD,
  migratePad,
  PAD_LAYOUTS,
  type PadBinding,
  type PadLayout,
  type PadMap,
  padButtons,
} from './input/buttons.ts'
export type { Device, InputOptions, InputSettings } from './input/controls.ts'
export { detectPadType, glyph, PAD_NAMES, type PadType } from './input/glyphs.ts'
export { Input } from './input/input.ts'
export { DEFAULT_KEYS, type KeyMap, keyName, MAX_KEYS } from './input/keys.ts'
