/** The typeface of signs and headings, and the emojis that the system may lack. */
import address from '@fontsource/baloo-2/files/baloo-2-latin-700-normal.woff2'
import { assetUrl } from './assets.ts'
import { downloads } from './downloads.ts'
import { fetchFile } from './fetch-file.ts'

const family = 'Baloo 2'
const ownEmojis = 'Ludovista Emoji'

/** Ends every list of typefaces: the systems' own emojis come first, ours stand in for those they lack. */
export const EMOJI_FONT = `"Apple Color Emoji", "Segoe UI Emoji", "Noto Color Emoji", "${ownEmojis}"`

/** For CSS and for canvases. */
export const DISPLAY_FONT = `"${family}", system-ui, sans-serif, ${EMOJI_FONT}`

/** Milliseconds after which text is painted without them. */
const PATIENCE = 5000

let loading: Promise<unknown> | undefined

/** Settles once text can be painted; signs are painted only once. Without the files they take the system's typefaces. */
export function loadDisplayFont(): Promise<unknown> {
  loading ??= Promise.race([
    Promise.all([
      load(family, address, { weight: '700' }),
      load(ownEmojis, assetUrl('../../lib/emoji.woff2')),
    ]),
    new Promise(done => setTimeout(done, PATIENCE)),
  ])
  return loading
}

async function load(name: string, address: string, descriptors?: FontFaceDescriptors): Promise<void> {
  const font = downloads.add(async () => {
    const file = await fetchFile(address)
    document.fonts.add(await new FontFace(name, await file.arrayBuffer(), descriptors).load())
  })
  await font.ask('now').catch(() => {})
}
