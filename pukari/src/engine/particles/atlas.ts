/** The shapes of particles, side by side in one picture of which only the opacity counts. */
import { cached } from '../textures/cache.ts'
import { type Pen, painted } from '../textures/canvas.ts'
import { SHAPES as SIMPLE, SIZE } from '../textures/particles.ts'
import { THREE } from '../three.ts'

const TURN = 2 * Math.PI

const SHAPES = {
  ...SIMPLE,

  /** A cloud with a few heads. */
  puff(pen: Pen) {
    // One blob sits in the middle and six lie 13 from it; 1.05 radians is about a sixth of a turn.
    // The farthest edge is 13 + 16 = 29 from the middle. Where blobs overlap their opacity builds
    // up: 0.55 over 0.55 gives about 0.8.
    for (let i = 0; i < 7; i++) {
      const off = i === 0 ? 0 : 13
      const x = 32 + Math.cos(i * 1.05) * off
      const y = 32 + Math.sin(i * 1.05) * off
      const r = i % 2 ? 16 : 13
      const cloud = pen.createRadialGradient(x, y, r * 0.45, x, y, r)
      cloud.addColorStop(0, 'rgba(255,255,255,0.55)')
      cloud.addColorStop(1, 'rgba(255,255,255,0)')
      pen.fillStyle = cloud
      pen.fillRect(x - r, y - r, 2 * r, 2 * r)
    }
  },

  /** A tongue of fire that points to the right. */
  flame(pen: Pen) {
    // The two circles have different middles, so the heat sits near the blunt end and fades
    // towards the tip, which still has an opacity of about 0.53.
    const heat = pen.createRadialGradient(20, 32, 2, 28, 32, 34)
    heat.addColorStop(0, 'rgba(255,255,255,1)')
    heat.addColorStop(0.7, 'rgba(255,255,255,0.88)')
    heat.addColorStop(1, 'rgba(255,255,255,0.5)')
    pen.fillStyle = heat
    pen.moveTo(61, 32)
    pen.bezierCurveTo(46, 18, 30, 8, 16, 17)
    pen.bezierCurveTo(3, 26, 3, 38, 16, 47)
    pen.bezierCurveTo(30, 56, 46, 46, 61, 32)
    pen.fill()
  },

  /** Pointed at both ends, with its ribs. */
  leaf(pen: Pen) {
    pen.fillStyle = '#fff'
    pen.moveTo(4, 32)
    pen.quadraticCurveTo(26, 2, 60, 32)
    pen.quadraticCurveTo(26, 62, 4, 32)
    pen.fill()
    // From here on strokes take opacity away, here half of it. The restore in particleAtlas ends
    // this mode, or the shapes after it would erase too.
    pen.globalCompositeOperation = 'destination-out'
    pen.strokeStyle = 'rgba(0,0,0,0.5)'
    pen.lineWidth = 2.5
    // Without a new path the outline of the leaf would be stroked, and so thinned, as well.
    pen.beginPath()
    pen.moveTo(4, 32)
    pen.lineTo(54, 32)
    for (const x of [18, 29, 40]) {
      pen.moveTo(x + 9, 22)
      pen.lineTo(x, 32)
      pen.lineTo(x + 9, 42)
    }
    pen.stroke()
  },

  ring(pen: Pen) {
    const band = pen.createRadialGradient(32, 32, 0, 32, 32, 31)
    // Inside the first stop and beyond the last one a gradient keeps the end colour, so the middle
    // and the corners stay clear. The band is brightest at 0.86 * 31, about 27 from the middle.
    band.addColorStop(0.55, 'rgba(255,255,255,0)')
    band.addColorStop(0.86, 'rgba(255,255,255,1)')
    band.addColorStop(1, 'rgba(255,255,255,0)')
    pen.fillStyle = band
    pen.fillRect(0, 0, SIZE, SIZE)
  },

  bubble(pen: Pen) {
    const skin = pen.createRadialGradient(32, 32, 0, 32, 32, 30)
    skin.addColorStop(0, 'rgba(255,255,255,0.12)')
    skin.addColorStop(0.75, 'rgba(255,255,255,0.3)')
    skin.addColorStop(0.92, 'rgba(255,255,255,1)')
    skin.addColorStop(1, 'rgba(255,255,255,0)')
    pen.fillStyle = skin
    pen.fillRect(0, 0, SIZE, SIZE)
    pen.fillStyle = '#fff'
    pen.ellipse(23, 22, 6, 4, -0.7, 0, TURN)
    pen.fill()
  },

  /** A snow crystal. */
  flake(pen: Pen) {
    pen.strokeStyle = '#fff'
    pen.lineWidth = 4
    pen.lineCap = 'round'
    for (let i = 0; i < 6; i++) {
      // A point at distance `r` from the middle, turned by `off` radians away from arm `i`. The
      // arms stand 60 degrees apart.
      const at = (r: number, off: number) =>
        [32 + Math.cos((i * TURN) / 6 + off) * r, 32 + Math.sin((i * TURN) / 6 + off) * r] as const
      pen.moveTo(32, 32)
      pen.lineTo(...at(27, 0))
      pen.moveTo(...at(24, 0.35))
      pen.lineTo(...at(15, 0))
      pen.lineTo(...at(24, -0.35))
    }
    pen.stroke()
  },

  /** A splinter of stone or ice, its lower half in shade. */
  chip(pen: Pen) {
    pen.fillStyle = '#fff'
    pen.moveTo(8, 36)
    pen.lineTo(24, 10)
    pen.lineTo(54, 20)
    pen.lineTo(57, 42)
    pen.lineTo(30, 56)
    pen.fill()
  },

  /** A line of light, thin at both ends. */
  streak(pen: Pen) {
    for (let x = 0; x < SIZE; x++) {
      // Half a pixel is added so that `along` is above 0 in the first column too. At 0 both ends
      // of the gradient would meet, and a canvas paints nothing with such a gradient.
      const along = Math.sin((Math.PI * (x + 0.5)) / SIZE)
      const line = pen.createLinearGradient(0, 32 - 26 * along, 0, 32 + 26 * along)
      line.addColorStop(0, 'rgba(255,255,255,0)')
      // The root makes opacity fall more slowly than width: where the line has a quarter of its
      // width, it still has half its strength.
      line.addColorStop(0.5, `rgba(255,255,255,${along ** 0.5})`)
      line.addColorStop(1, 'rgba(255,255,255,0)')
      pen.fillStyle = line
      pen.fillRect(x, 0, 1, SIZE)
    }
  },

  /** Light of even strength along its whole length, for bolts and beams made of several. */
  beam(pen: Pen) {
    const line = pen.createLinearGradient(0, 0, 0, SIZE)
    line.addColorStop(0, 'rgba(255,255,255,0)')
    line.addColorStop(0.35, 'rgba(255,255,255,0.35)')
    line.addColorStop(0.5, 'rgba(255,255,255,1)')
    line.addColorStop(0.65, 'rgba(255,255,255,0.35)')
    line.addColorStop(1, 'rgba(255,255,255,0)')
    pen.fillStyle = line
    pen.fillRect(0, 0, SIZE, SIZE)
  },

  /** A wisp that looks back. */
  ghost(pen: Pen) {
    pen.fillStyle = '#fff'
    // Runs over the top from left to right; the waves of the hem then lead back to the left, and
    // the fill closes that side.
    pen.arc(32, 28, 19, Math.PI, 0)
    pen.lineTo(51, 50)
    pen.quadraticCurveTo(46, 42, 41, 52)
    pen.quadraticCurveTo(36, 60, 32, 51)
    pen.quadraticCurveTo(27, 60, 23, 52)
    pen.quadraticCurveTo(18, 42, 13, 50)
    pen.fill()
    pen.globalCompositeOperation = 'destination-out'
    // The eyes need a path of their own, otherwise the fill would erase the body with them.
    pen.beginPath()
    pen.ellipse(25, 28, 4, 6, 0.2, 0, TURN)
    pen.ellipse(39, 28, 4, 6, -0.2, 0, TURN)
    pen.fill()
  },
} satisfies Record<string, (pen: Pen) => void>

export type ParticleShape = keyof typeof SHAPES

/**
 * The order of the keys decides the cell of each shape, for the drawing and for shapeIndex alike.
 * There is room for 4 * 4 = 16; a seventeenth would fall below the canvas.
 */
const NAMES = Object.keys(SHAPES) as ParticleShape[]
/** Cells in a row and in a column. */
export const CELLS = 4

const INDEX = new Map(NAMES.map((name, i) => [name, i]))

export const shapeIndex = (shape: ParticleShape): number => INDEX.get(shape) ?? 0

export const particleAtlas = (): THREE.Texture =>
  cached('particle atlas', () => {
    const canvas = painted(CELLS * SIZE, CELLS * SIZE, pen => {
      NAMES.forEach((name, i) => {
        pen.save()
        // Each shape draws as if its cell began at 0, 0. Number 6, for example, goes to column 2
        // of row 1.
        pen.translate((i % CELLS) * SIZE, Math.floor(i / CELLS) * SIZE)
        pen.beginPath()
        pen.rect(0, 0, SIZE, SIZE)
        pen.clip()
        // Drops the rectangle of the clip from the path. Shapes such as the flame add to the
        // current path without beginning one, and would fill the whole cell.
        pen.beginPath()
        SHAPES[name](pen)
        pen.restore()
      })
    })
    const texture = new THREE.CanvasTexture(canvas)
    // Keeps the first row of the canvas at v = 0, as the vertex shader counts rows from there and
    // turns the corners' y round to match.
    texture.flipY = false
    return texture
  })
