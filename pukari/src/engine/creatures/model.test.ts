/*
 * Checks how creatures from files come to life and how their colours change. The loader is
 * replaced, so each test decides when the requests fail or arrive, and creatures are made before,
 * between and after those answers. The colour cases need no file and call the recolouring
 * directly.
 */
import '../../../../lib/three.ts'
import { beforeAll, expect, test, vi } from 'vitest'
import { downloads } from '../../core/downloads.ts'
import { createCreature } from '../creatures.ts'
import { freeFigure } from '../dispose.ts'
import { loadSpeciesModel, modelReady } from '../models.ts'
import { answerAll, replaceLoader } from '../rigged/sample.ts'
import { THREE } from '../three.ts'
import { recoloured } from './model-skin.ts'

beforeAll(replaceLoader)

/**
 * Undefined as long as the creature has no body; of several skinned meshes the last one visited
 * counts.
 */
function meshIn({ root }: { root: THREE.Object3D }) {
  let found: THREE.Object3D | undefined
  root.traverse(object => {
    if (object instanceof THREE.SkinnedMesh) found = object
  })
  return found as THREE.SkinnedMesh<THREE.BufferGeometry, THREE.Material> | undefined
}

test('creatures appear when their file comes, however late', async () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {})
  const [first, second, gone] = [createCreature('miezo'), createCreature('miezo'), createCreature('miezo')]
  await answerAll('fail')
  expect(warn).toHaveBeenCalled()
  expect(meshIn(first)).toBeUndefined()
  expect(modelReady('miezo')).toBe(false)

  // Freed while its file is still due: the late arrival must not give it a body.
  freeFigure(gone)
  downloads.tryAgain()
  await answerAll('arrive')
  expect(meshIn(gone)).toBeUndefined()
  expect(modelReady('miezo')).toBe(true)

  const [one, other] = [meshIn(first)!, meshIn(second)!]
  expect(one.geometry).toBe(other.geometry)
  // Geometry is shared, but bones must be each figure's own, or all would move alike.
  expect(one.skeleton.bones[0]).not.toBe(other.skeleton.bones[0])
  // the next one finds the file and stands there at once
  const shared = vi.fn()
  one.geometry.addEventListener('dispose', shared)
  freeFigure(first)
  expect(shared).not.toHaveBeenCalled()
  expect(meshIn(createCreature('miezo'))).toBeDefined()
})

test('species without a file are always ready', async () => {
  expect(modelReady('glutzahn')).toBe(true)
  expect(await loadSpeciesModel('glutzahn')).toBeNull()
  // A name that every plain object inherits must not pass for a species.
  expect(await loadSpeciesModel('constructor')).toBeNull()
})

// In the last case lightness would come to about 1.05; the cap of 0.8 keeps the colour visible.
test.each([
  ['an evolved form wears one hue', 0xff0000, 240, false, 0x0000ff],
  ['white, grey and black stay', 0x808080, 240, false, 0x808080],
  ['a shiny one wears the next hue, a little lighter', 0x993333, undefined, true, 0xc7ae2a],
  ['a shiny one never fades to white', 0xffe0e0, undefined, true, 0xffef99],
])('%s', (_, colour, hue, shiny, seen) => {
  expect(recoloured(new THREE.Color(colour), hue, shiny).getHexString()).toBe(
    seen.toString(16).padStart(6, '0'),
  )
})
