/** Pictures of species in lists. They are drawn a few per frame, and only those that can be seen. */
import { own } from '../core/lookup.ts'
import { SPECIES } from '../data/species.ts'
import type { Game } from './game.ts'
import { h } from './ui.ts'

/** Milliseconds of a frame that may go into drawing portraits. */
const FRAME_SHARE = 6
/** Milliseconds until a species whose model is still loading is asked for again. */
const MODEL_PAUSE = 500

/** Frames on the screen that still wait for their picture. */
const waiting = new Map<Element, () => boolean>()
let drawing = false

const inSight = globalThis.IntersectionObserver
  ? new IntersectionObserver(changes => {
      for (const { target, isIntersecting } of changes) {
        const draw = pictures.get(target)
        if (isIntersecting && draw) waiting.set(target, draw)
        else waiting.delete(target)
      }
      if (!drawing && waiting.size > 0) requestAnimationFrame(drawSome)
      drawing ||= waiting.size > 0
    })
  : null
const pictures = new WeakMap<Element, () => boolean>()

function drawSome(): void {
  const end = performance.now() + FRAME_SHARE
  let loading = 0
  for (const [frame, draw] of waiting) {
    if (performance.now() > end) break
    if (!frame.isConnected || draw()) {
      waiting.delete(frame)
      inSight?.unobserve(frame)
    } else loading++
  }
  drawing = waiting.size > 0
  if (!drawing) return
  if (loading === waiting.size) setTimeout(drawSome, MODEL_PAUSE)
  else requestAnimationFrame(drawSome)
}

/** A frame with the species' picture, which appears once it is drawn. */
export function portrait({ preview }: Pick<Game, 'preview'>, id: string): HTMLElement {
  const colour = own(SPECIES, id)?.color ?? 0x9a8a7a
  const image = h('img', { alt: '', draggable: 'false' })
  const frame = h(
    'div.portrait',
    { style: { '--species': `#${colour.toString(16).padStart(6, '0')}` } },
    image,
  )
  const show = () => {
    image.src = preview.thumbnail(id)
    return preview.thumbs.has(id)
  }
  if (preview.thumbs.has(id)) show()
  else {
    pictures.set(frame, show)
    inSight?.observe(frame)
  }
  return frame
}
