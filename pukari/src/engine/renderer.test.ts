import '../../../lib/three.ts'
import { beforeEach, expect, test, vi } from 'vitest'
import { Renderer } from './renderer.ts'
import { THREE } from './three.ts'

/** What is done to the canvas, in order. */
const done: string[] = []

class Drawing {
  shadowMap = {}
  debug = {}
  info = { reset() {}, render: { calls: 0, triangles: 0 }, memory: { geometries: 0, textures: 0 } }
  compileAsync = () => new Promise<void>(() => {})
  setClearColor() {}
  setRenderTarget() {}
  setDrawingBufferSize = (width: number) => done.push(`emptied at ${width}`)
  render = () => done.push('drawn')
}

beforeEach(() => {
  done.length = 0
  Object.assign(THREE, { WebGLRenderer: Drawing })
  const page = { innerWidth: 390, innerHeight: 844, devicePixelRatio: 3 }
  vi.stubGlobal('window', page)
  vi.stubGlobal('addEventListener', () => {})
  vi.stubGlobal('document', { hidden: false, getAnimations: () => [] })
})

const canvas = { style: {}, getContext: () => null } as unknown as HTMLCanvasElement
const scene = new THREE.Scene()
const camera = new THREE.PerspectiveCamera()

test('a canvas is emptied by its new size only when the next picture follows at once', () => {
  const renderer = new Renderer(canvas, 'low')
  renderer.render(scene, camera)
  for (let second = 0; second < 2; second++) renderer.adapt(1)
  expect(renderer.scale).toBe(0.9)
  expect(done).toEqual(['emptied at 390', 'drawn'])
  renderer.render(scene, camera)
  renderer.render(scene, camera)
  expect(done.slice(2)).toEqual(['emptied at 390', 'drawn', 'drawn'])
})

test('while shaders are built the last picture stays, even when the phone is turned', () => {
  const renderer = new Renderer(canvas, 'low')
  renderer.render(scene, camera)
  renderer.precompile(scene, camera)
  renderer.resize()
  renderer.render(scene, camera)
  expect(done).toEqual(['emptied at 390', 'drawn'])
})

test('while shaders are built only endless movements stand still: cinema bars that leave must be gone afterwards', () => {
  const held: string[] = []
  const animation = (name: string, endTime: number) => ({
    playState: 'running',
    effect: { getComputedTiming: () => ({ endTime }) },
    pause: () => held.push(name),
  })
  vi.stubGlobal('document', { getAnimations: () => [animation('bars', 500), animation('star', Infinity)] })
  new Renderer(canvas, 'low').precompile(scene, camera)
  expect(held).toEqual(['star'])
})
