/** The typeface of signs and headings, and the emojis that the system may lack. */
import address from '@fontsource/baloo-2/files/baloo-2-latin-700-normal.woff2'
import { assetUrl } from './assets.ts'

const family = 'Baloo 2'
const ownEmojis = 'Ludovista Emoji'

/** Ends every list of typefaces: the systems' own emojis come first, ours stand in for those they lack. */
export const EMOJI_FONT = `"Apple Color Emoji", "Segoe UI Emoji", "Noto Color Emoji", "${ownEmojis}"`

/** For CSS and for canvases. */
export const DISPLAY_FONT = `"${family}", system-ui, sans-serif, ${EMOJI_FONT}`

let loading: Promise<unknown> | undefined

/** Settles once text can be painted; signs are painted only once. Without the files they take the system's typefaces. */
export function loadDisplayFont(): Promise<unknown> {
  loading ??= Promise.all([
    load(family, address, { weight: '700' }),
    load(ownEmojis, assetUrl('../../lib/emoji.woff2')),
  ])
  return loading
}

function load(name: string, file: string, descriptors?: FontFaceDescriptors): Promise<void> {
  return new FontFace(name, `url("${file}")`, descriptors).load().then(
    face => {
      document.fonts.add(face)
    },
    () => {},
  )
}
