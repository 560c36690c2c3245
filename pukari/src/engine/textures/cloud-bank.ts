/** A bank of cloud seen from the side: round heads in the sun, which dissolve towards their foot. */
import { createRng } from '../../core/rng.ts'
import { cached } from './cache.ts'
import { plate } from './canvas.ts'

export function cloudBankTexture() {
  return cached('cloud bank', () =>
    plate(256, 128, pen => {
      const { next } = createRng('cloud bank')
      // what is transparent keeps the colour of the clouds, or their edges would turn dark
      pen.fillStyle = 'rgba(235,232,246,0.004)'
      pen.fillRect(0, 0, 256, 128)
      for (let i = 0; i < 110; i++) {
        const along = (i * 0.618) % 1
        const r = 9 + 15 * next() * Math.sin(Math.PI * along) + 5 * (i / 110)
        const top = 96 - 62 * Math.sin(Math.PI * along) ** 0.8
        const x = 24 + 208 * along
        const y = top + (100 - top) * (i / 110) ** 0.7
        const puff = pen.createRadialGradient(x - 0.35 * r, y - 0.45 * r, 0.1 * r, x, y, r)
        // the lower, the deeper in the shade of the others
        const shade = Math.max(0, (y - 40) / 60)
        const tone = [252 - 44 * shade, 248 - 52 * shade, 252 - 20 * shade].map(Math.round).join()
        puff.addColorStop(0, `rgba(${tone},0.95)`)
        puff.addColorStop(0.45, `rgba(${tone},0.7)`)
        puff.addColorStop(1, `rgba(${tone},0)`)
        pen.fillStyle = puff
        pen.fillRect(x - r, y - r, 2 * r, 2 * r)
      }
      const fade = pen.createLinearGradient(0, 70, 0, 124)
      fade.addColorStop(0, 'rgba(0,0,0,0)')
      fade.addColorStop(1, 'rgba(0,0,0,1)')
      pen.globalCompositeOperation = 'destination-out'
      pen.fillStyle = fade
      pen.fillRect(0, 0, 256, 128)
    }),
  )
}
