/** Texts and symbols on signs. */
import { DISPLAY_FONT } from '../../core/display-font.ts'
import { cached } from './cache.ts'
import { type Pen, plate } from './canvas.ts'

export interface SignOptions {
  /** CSS colours. */
  bg?: string
  fg?: string
  /** Stands before the text. */
  icon?: string
  w?: number
  h?: number
  /** Pixels. */
  font?: number
}

/** A plate with a text, which belongs to the scene that asks for it. */
export function signTexture(
  text: string,
  { bg = '#2f4c66', fg = '#fff8e2', icon = '', w = 512, h = 128, font = 54 }: SignOptions = {},
): THREE.Texture {
  return plate(w, h, pen => {
    // older phones can't round corners
    if ('roundRect' in pen) pen.roundRect(4, 4, w - 8, h - 8, 22)
    else (pen as Pen).rect(4, 4, w - 8, h - 8)
    pen.fillStyle = bg
    pen.fill()
    pen.lineWidth = 6
    pen.strokeStyle = 'rgba(255,255,255,0.65)'
    pen.stroke()
    write(pen, icon ? `${icon} ${text}` : text, fg, font, w / 2, h / 2 + 3, w - 30)
  })
}

/** One large symbol. */
export function emblemTexture(symbol: string, colour = '#ffffff', bg = 'rgba(0,0,0,0)'): THREE.Texture {
  return cached(`emblem ${symbol} ${colour} ${bg}`, () =>
    plate(128, 128, pen => {
      pen.fillStyle = bg
      pen.fillRect(0, 0, 128, 128)
      write(pen, symbol, colour, 92, 64, 70)
    }),
  )
}

/**
 * A parchment with a puzzle's clue, which `draw` paints. One with a key is painted once and shared; any other
 * belongs to the scene that asks for it.
 */
export function clueTexture(draw: (pen: Pen) => void, key?: string): THREE.Texture {
  const make = () =>
    plate(128, 128, pen => {
      pen.fillStyle = '#e9dcc0'
      pen.fillRect(0, 0, 128, 128)
      pen.lineWidth = 8
      pen.strokeStyle = '#6b5236'
      pen.strokeRect(4, 4, 120, 120)
      draw(pen)
    })
  return key ? cached(`clue ${key}`, make) : make()
}

function write(
  pen: Pen,
  text: string,
  colour: string,
  size: number,
  x: number,
  y: number,
  width?: number,
): void {
  pen.fillStyle = colour
  pen.font = `700 ${size}px ${DISPLAY_FONT}`
  pen.textAlign = 'center'
  pen.textBaseline = 'middle'
  pen.fillText(text, x, y, width)
}
