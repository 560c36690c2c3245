import '../../../lib/three.ts'
import { expect, test, vi } from 'vitest'
import { SPECIES, SPECIES_IDS } from '../data/species.ts'
import { modelOf } from './creatures/build.ts'
import { withStageFeatures } from './creatures/features.ts'
import { hueOf, isYellowish } from './creatures/tones.ts'
import { traitsOf } from './creatures/traits.ts'
import { createCreature, displayScale, stageOf } from './creatures.ts'
import { freeFigure } from './dispose.ts'
import { THREE } from './three.ts'

type SkinMesh = THREE.SkinnedMesh<THREE.BufferGeometry, THREE.MeshToonMaterial>

function skinOf(creature: { root: THREE.Object3D }): SkinMesh {
  let found: THREE.Object3D | undefined
  creature.root.traverse(object => {
    if (object instanceof THREE.SkinnedMesh) found ??= object
  })
  return found as SkinMesh
}

/** How high the lowest, the mean and the highest point of its skin are. */
function heights(creature: { root: THREE.Object3D }): { low: number; mean: number; high: number } {
  creature.root.updateMatrixWorld(true)
  const mesh = skinOf(creature)
  mesh.skeleton.update()
  const count = mesh.geometry.getAttribute('position').count / 2
  const ys = Array.from({ length: count }, (_, i) => mesh.getVertexPosition(i, new THREE.Vector3()).y)
  return { low: Math.min(...ys), mean: ys.reduce((sum, y) => sum + y, 0) / count, high: Math.max(...ys) }
}

test('a form is one stage above the one it grew from', () => {
  expect(['fellino', 'fellisto', 'fellmajor', 'schnurrik'].map(stageOf)).toEqual([1, 2, 3, 1])
})

test('creatures are shown by their size and stage, smaller in the world than in battle', () => {
  expect(displayScale('fenro')).toBeCloseTo(1.3355, 3)
  expect(displayScale('fenro', 'world')).toBeCloseTo(0.7886, 3)
  // the largest still fit into the picture
  expect(displayScale('magmadrach')).toBeCloseTo(1.8375, 4)
})

test('each evolution gives a plain quadruped more features', () => {
  expect(withStageFeatures({}, 1, 'quad')).toEqual({})
  expect(withStageFeatures({}, 2, 'quad')).toEqual({ spikes: 3, pattern: 'spots' })
  expect(withStageFeatures({}, 3, 'quad')).toEqual({
    spikes: 5,
    pattern: 'stripes',
    horns: 2,
    eyes: 'sharp',
    aura: true,
  })
  expect(withStageFeatures({ shell: true, horns: 4 }, 3, 'quad')).not.toHaveProperty('spikes')
})

test('the members of a line share their face but not their proportions', () => {
  const [young, grown] = [traitsOf('form_3_0', false), traitsOf('form_3_2', false)]
  for (const trait of ['head', 'face', 'iris'] as const)
    expect(grown.design[trait]).toEqual(young.design[trait])
  expect(grown.proportions).not.toEqual(young.proportions)
})

test('nobody yellow or electric blushes, and no electric form has long ears', () => {
  for (const id of SPECIES_IDS) {
    const { design, features, main } = traitsOf(id, false)
    const isElectric = SPECIES[id].type === 'elektro'
    if (isElectric || isYellowish(hueOf(main))) expect(design.cheeks, id).toBeNull()
    if (isElectric && SPECIES[id].lineage !== undefined) expect(features.ears, id).not.toBe('long')
  }
})

test('a shiny creature has the same shape in another colour', () => {
  const [plain, shiny] = [createCreature('kaeferli'), createCreature('kaeferli', { shiny: true })].map(skinOf)
  const read = (name: string) => [plain, shiny].map(skin => skin!.geometry.getAttribute(name).array)
  const [place, shinyPlace] = read('position')
  expect(shinyPlace).toEqual(place)
  const [colour, shinyColour] = read('color')
  expect(shinyColour).not.toEqual(colour)
})

test('every species has two visible eyes', () => {
  for (const id of SPECIES_IDS) {
    const { plan } = SPECIES[id].look
    if (plan === 'model' || plan === 'fenro') continue
    const { pivots, skin } = modelOf(id, false)
    const eyes = pivots.findIndex(({ name }) => name === 'eyes')
    const bones = skin.getAttribute('skinIndex')
    const [left, right] = [1, -1].map(side => {
      const points = Array.from({ length: bones.count / 2 }, (_, i) => i).filter(i => bones.getX(i) === eyes)
      return points.filter(i => skin.getAttribute('position').getX(i) * side > 0).length
    })
    expect(left, id).toBeGreaterThan(60)
    expect(right, id).toBeGreaterThan(60)
  }
})

test('an action ends, tells once, and lets the next one follow', () => {
  const creature = createCreature('blitzi')
  const told: string[] = []
  creature.play('attack', 1, () => told.push('replaced'))
  creature.update(0.5)
  creature.play('happy', 0.5, () => {
    told.push('happy')
    creature.play('sleep', 0.5, () => told.push('asleep'))
  })
  for (let i = 0; i < 5; i++) creature.update(0.4)
  expect(told).toEqual(['happy', 'asleep'])
  expect(creature.action).toBe('sleep')
})

test.each(['blitzi', 'fellino', 'samenling', 'flatterling', 'quappi', 'felsling', 'kaeferli', 'geisterchen'])(
  'a fainted %s lies on the ground until it is called again',
  id => {
    const creature = createCreature(id)
    creature.update(0.01)
    const standing = heights(creature)
    creature.play('faint', 1)
    for (let i = 0; i < 10; i++) creature.update(0.5)
    const fallen = heights(creature)
    expect(fallen.high).toBeLessThan(0.85 * standing.high)
    expect(fallen.mean).toBeGreaterThan(0.1)
    expect(fallen.low).toBeGreaterThan(-0.5)
    expect(creature.action).toBe('faint')
    creature.play('appear', 0.4)
    creature.update(1)
    expect(heights(creature).high).toBeCloseTo(standing.high, 0)
  },
)

test('a hit flashes over a tint, and both are gone afterwards', () => {
  const creature = createCreature('felsling')
  const glow = skinOf(creature).material.emissive
  creature.setTint(1, 1, 1)
  creature.hitFlash()
  creature.update(0.05)
  expect(glow.r).toBeGreaterThan(2 * glow.g)
  creature.update(0.5)
  expect(glow.getHex()).toBe(0)
})

test('creatures of one species share their geometry, which stays when one of them is freed', () => {
  const [one, other] = [createCreature('samenling'), createCreature('samenling')]
  const { geometry, material } = skinOf(one)
  expect(skinOf(other).geometry).toBe(geometry)
  expect(skinOf(other).material).not.toBe(material)
  const freed: string[] = []
  geometry.addEventListener('dispose', () => freed.push('geometry'))
  material.addEventListener('dispose', () => freed.push('material'))
  freeFigure(one)
  expect(new Set(freed)).toEqual(new Set(['material']))
})

test('geometries that were unused for long are freed, those still shown together with their last creature', () => {
  const wearer = createCreature('samenling')
  const { geometry } = skinOf(wearer)
  const freed = vi.fn()
  geometry.addEventListener('dispose', freed)
  const others = SPECIES_IDS.filter(id => id.startsWith('form_')).slice(0, 40)
  for (const id of others) modelOf(id, false)
  expect(freed).toHaveBeenCalled()
  freed.mockClear()
  freeFigure(wearer)
  expect(freed).toHaveBeenCalled()
  expect(skinOf(createCreature('samenling')).geometry).not.toBe(geometry)
})

test('the fox hero fights like every other creature', () => {
  const fox = createCreature('fenro')
  fox.play('attack', 1)
  fox.update(0.5)
  expect(fox.root.getObjectByName('head')!.getWorldPosition(new THREE.Vector3()).z).toBeGreaterThan(0.9)
  fox.update(0.6)
  expect(fox.action).toBeNull()
})
