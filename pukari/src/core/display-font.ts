/** The typeface of signs and headings. */
import address from '@fontsource/baloo-2/files/baloo-2-latin-700-normal.woff2'

const family = 'Baloo 2'

/** For CSS and for canvases. */
export const DISPLAY_FONT = `"${family}", system-ui, sans-serif`

let loading: Promise<void> | undefined

/** Settles once text can be painted; signs are painted only once. Without the file they take the system's typeface. */
export function loadDisplayFont(): Promise<void> {
  loading ??= new FontFace(family, `url("${address}")`, { weight: '700' }).load().then(
    face => {
      document.fonts.add(face)
    },
    () => {},
  )
  return loading
}
