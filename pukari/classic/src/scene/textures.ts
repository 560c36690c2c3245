/** What is painted when the game starts: the ground, name plates and round shadows. */
import { THREE } from './three.ts'

function painted(
  width: number,
  height: number,
  paint: (context: CanvasRenderingContext2D) => void,
): THREE.CanvasTexture | null {
  const canvas = document.createElement('canvas')
  canvas.width = width
  canvas.height = height
  const context = canvas.getContext('2d')
  if (!context) return null
  paint(context)
  const texture = new THREE.CanvasTexture(canvas)
  texture.colorSpace = THREE.SRGBColorSpace
  return texture
}

const GROUNDS = {
  grass: {
    seed: 71,
    color: '#6ca56d',
    dark: 'rgba(35,91,58,.22)',
    light: 'rgba(217,242,174,.28)',
    speck: 2,
    repeat: 32,
  },
  path: {
    seed: 19,
    color: '#c4ab83',
    dark: 'rgba(110,84,61,.15)',
    light: 'rgba(253,229,182,.28)',
    speck: 3,
    repeat: 18,
  },
}

/** Always the same specks: they come from a generator of their own. */
export function tileTexture(kind: keyof typeof GROUNDS): THREE.CanvasTexture | null {
  const { seed, color, dark, light, speck, repeat } = GROUNDS[kind]
  let state = seed
  const draw = () => {
    state = (Math.imul(state, 1664525) + 1013904223) >>> 0
    return state / 2 ** 32
  }
  const texture = painted(128, 128, context => {
    context.fillStyle = color
    context.fillRect(0, 0, 128, 128)
    for (let i = 0; i < 520; i++) {
      const x = draw() * 128
      const y = draw() * 128
      const r = draw() * speck + 1
      context.fillStyle = draw() > 0.5 ? dark : light
      context.fillRect(x, y, 2 * r, r)
    }
  })
  if (!texture) return null
  texture.wrapS = THREE.RepeatWrapping
  texture.wrapT = THREE.RepeatWrapping
  texture.repeat.set(repeat, repeat)
  texture.anisotropy = 8
  return texture
}

/** A name that floats over a place and is never hidden. */
export function townLabel(title: string, x: number, z: number, height = 4): THREE.Sprite | null {
  const texture = painted(512, 128, context => {
    context.beginPath()
    // older phones can't round corners
    if ('roundRect' in context) context.roundRect(12, 18, 488, 92, 21)
    else (context as CanvasRenderingContext2D).rect(12, 18, 488, 92)
    context.fillStyle = '#123148dd'
    context.fill()
    context.lineWidth = 5
    context.strokeStyle = '#fff7e0'
    context.stroke()
    context.font = 'bold 39px sans-serif'
    context.textAlign = 'center'
    context.textBaseline = 'middle'
    context.fillStyle = '#fff9e4'
    context.fillText(title, 256, 64, 460)
  })
  if (!texture) return null
  const material = new THREE.SpriteMaterial({ map: texture, depthTest: false, toneMapped: false })
  const plate = new THREE.Sprite(material)
  plate.position.set(x, height, z)
  plate.scale.set(7.8, 1.95, 1)
  plate.renderOrder = 10
  return plate
}

/** The shadow of a figure that moves. The land's own shadows are drawn only once. */
export function roundShadow(radius: number): THREE.Mesh {
  const map = painted(64, 64, context => {
    const shade = context.createRadialGradient(32, 32, 6, 32, 32, 32)
    shade.addColorStop(0, 'rgba(20,45,40,.5)')
    shade.addColorStop(1, 'rgba(20,45,40,0)')
    context.fillStyle = shade
    context.fillRect(0, 0, 64, 64)
  })
  const material = new THREE.MeshBasicMaterial({ map, transparent: true, depthWrite: false })
  const shadow = new THREE.Mesh(new THREE.PlaneGeometry(2 * radius, 2 * radius), material)
  shadow.rotation.x = -Math.PI / 2
  shadow.position.y = 0.05
  return shadow
}
