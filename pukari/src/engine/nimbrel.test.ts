import '../../../lib/three.ts'
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { downloads } from '../core/downloads.ts'
import type { Figure } from './characters/figure.ts'
import type { NimbrelLook } from './characters/look.ts'
import { freeFigure } from './dispose.ts'
import { dye } from './nimbrel/dyes.ts'
import { NimbrelCharacter } from './nimbrel.ts'
import { answerAll, replaceLoader, requests } from './rigged/sample.ts'
import { THREE } from './three.ts'

const look: NimbrelLook = {
  nimbrel: 'Knight',
  outfit: 0x3a7fd0,
  accent: 0xf2efe6,
  skin: 1,
  cap: 0x3a4a5a,
  backpack: null,
  belt: false,
}

beforeAll(() => {
  replaceLoader()
  vi.stubGlobal('requestAnimationFrame', (frame: () => void) => setTimeout(frame))
})
beforeEach(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
})

const meshIn = (figure: NimbrelCharacter) => {
  let found: THREE.Object3D | undefined
  figure.root.traverse(object => {
    if (object instanceof THREE.SkinnedMesh) found = object
  })
  return found as THREE.SkinnedMesh<THREE.BufferGeometry, THREE.Material> | undefined
}

function standIn() {
  const calls: string[] = []
  const figure: Figure = {
    root: new THREE.Group(),
    dims: { legLen: 0.5 },
    target: 'idle',
    speed: 0,
    stride: 0,
    hold: clip => calls.push(`hold ${clip}`),
    play: (clip, seconds) => calls.push(`play ${clip} ${seconds?.toFixed(1)}`),
    setLocomotion: speed => calls.push(`move ${speed}`),
    setTalking: (on, mood) => calls.push(`talk ${on} ${mood}`),
    update: () => calls.push('update'),
    dispose: () => calls.push('dispose'),
  }
  return { figure, calls }
}

test('somebody stands in for an adventurer who is missing, and goes when they come', async () => {
  const { figure, calls } = standIn()
  const adventurer = new NimbrelCharacter('Knight', { look, fallback: () => figure })
  const waved = vi.fn()
  adventurer.setTalking(true, 'sad')
  adventurer.hold('ride')
  adventurer.play('wave', 1.2, waved)
  adventurer.update(0.5)
  await answerAll('fail')

  expect(calls).toEqual(['talk true sad', 'move 0', 'hold ride', 'play wave 0.7'])
  expect(adventurer.root.children).toEqual([figure.root])
  expect(adventurer.dims.legLen).toBe(0.5)
  adventurer.update(0.1)
  downloads.tryAgain()
  await answerAll('arrive')

  expect(calls.slice(4)).toEqual(['update', 'dispose'])
  expect(meshIn(adventurer)).toBeDefined()
  expect(adventurer.root.children).not.toContain(figure.root)
  expect(waved).not.toHaveBeenCalled()
  adventurer.update(0.6)
  expect(waved).toHaveBeenCalledOnce()
  expect(adventurer.target).toBe('ride')
})

test('an adventurer acts from the start, and frees what is its own', async () => {
  const asked = vi.spyOn(requests, 'push')
  const adventurer = new NimbrelCharacter('Mage', { look, height: 1.5 })
  const gone = new NimbrelCharacter('Mage', { look })
  const waved = vi.fn()
  adventurer.play('wave', 0.4, waved)
  adventurer.update(0.5)
  expect(waved).toHaveBeenCalledOnce()
  gone.dispose()
  await answerAll('arrive')
  // both share one request for the figure
  expect(asked.mock.calls.filter(([request]) => request?.address.endsWith('Mage.glb'))).toHaveLength(1)

  expect(gone.root.children).toEqual([])
  const mesh = meshIn(adventurer)!
  adventurer.root.updateMatrixWorld(true)
  expect(new THREE.Box3().setFromObject(adventurer.root).max.y).toBeCloseTo(1.5, 1)
  const freed: string[] = []
  mesh.geometry.addEventListener('dispose', () => freed.push('skin'))
  mesh.material.addEventListener('dispose', () => freed.push('cloth that others wear too'))
  freeFigure(adventurer)
  expect(freed).toEqual(['skin'])
})

test.each([
  [4.3, 'run'],
  [4.2, 'walk'],
  [0.25, 'idle'],
])('at %d m/s it shows the clip %s', (speed, clip) => {
  const adventurer = new NimbrelCharacter('Rogue')
  adventurer.setLocomotion(speed)
  expect(adventurer.target).toBe(clip)
})

/** One field of the palette, as the dye leaves it. */
function dyed(colour: number, skin = 4): number {
  const data = new Uint8ClampedArray(8 * 4 * 4)
  for (let i = 0; i < data.length; i += 4) data.set([colour >> 16, (colour >> 8) & 255, colour & 255, 255], i)
  dye({ data, width: 8, height: 4 }, { outfit: 0x3a7fd0, accent: 0xf5cd77, skin })
  return (data[0]! << 16) | (data[1]! << 8) | data[2]!
}

test.each([
  ['steel takes the outfit', 0x9ea4ac, 0x3a7fd0],
  ['green cloth takes the outfit', 0x7ab85a, 0x3a7fd0],
  ['red cloth takes the accent', 0xd2383c, 0xf5cd77],
  ['leather stays', 0x95602f, 0x95602f],
  ['brown hair stays', 0x7a4a28, 0x7a4a28],
  ['blond hair stays', 0xe2b466, 0xe2b466],
  ['white stays', 0xf8f6f0, 0xf8f6f0],
  ['skin grows darker', 0xeacaac, 0x6c4734],
])('%s', (_, before, after) => {
  expect(dyed(before).toString(16)).toBe(after.toString(16))
})
