/** Grey specks and short strokes that break flat colours up. */
import { createRng } from '../../core/rng.ts'
import { cached } from './cache.ts'
import { tile } from './canvas.ts'

export function detailTexture(): THREE.Texture {
  return cached('detail', () =>
    tile(256, 256, pen => {
      const r = createRng('detail').next
      pen.fillStyle = '#c8c8c8'
      pen.fillRect(0, 0, 256, 256)
      for (let i = 0; i < 2600; i++) {
        const grey = 150 + Math.floor(r() * 105)
        pen.fillStyle = `rgba(${grey},${grey},${grey},${0.25 + r() * 0.35})`
        const x = r() * 256
        const y = r() * 256
        const size = 1 + r() * 3
        pen.fillRect(x, y, size, size * (0.4 + r()))
      }
      pen.lineWidth = 1
      for (let i = 0; i < 400; i++) {
        pen.strokeStyle = `rgba(90,90,90,${0.08 + r() * 0.1})`
        const x = r() * 256
        const y = r() * 256
        pen.beginPath()
        pen.moveTo(x, y)
        pen.lineTo(x + (r() - 0.5) * 4, y - 3 - r() * 5)
        pen.stroke()
      }
    }),
  )
}
