import '../../../../lib/three.ts'
import { describe, expect, test, vi } from 'vitest'
import { createCharacter } from '../characters.ts'
import { freeFigure } from '../dispose.ts'
import { THREE } from '../three.ts'
import type { Character } from './character.ts'
import { type FigureOptions, figureFactories } from './figure.ts'
import type { Look } from './look.ts'
import { HAIR_STYLES, PLAYER_PRESETS } from './look-tables.ts'

const person = (look: Look = {}, outline = false) => createCharacter(look, { outline }) as Character

function pass(figure: Character, seconds: number): void {
  for (let t = 0; t < seconds; t += 1 / 60) figure.update(1 / 60)
}

function meshes(figure: Character): THREE.Mesh[] {
  const found: THREE.Mesh[] = []
  figure.root.traverse(object => {
    if (object instanceof THREE.Mesh) found.push(object)
  })
  return found
}

describe('what a figure does', () => {
  test.each([
    [0.25, 'idle'],
    [2, 'walk'],
    [4.2, 'walk'],
    [5, 'run'],
  ])('at %s m/s it goes by "%s"', (speed, clip) => {
    const figure = person()
    figure.setLocomotion(speed)
    expect(figure.target).toBe(clip)
  })

  test.each([2, 6])('at %s m/s the feet on the ground carry the body forward', speed => {
    const figure = person()
    figure.setLocomotion(speed)
    pass(figure, 2)
    const sole = (side: 'L' | 'R') => {
      figure.root.updateWorldMatrix(true, true)
      return figure.bones[`knee${side}`].localToWorld(new THREE.Vector3(0, -0.4, 0))
    }
    let way = 0
    for (let i = 0; i < 120; i++) {
      const lower = sole('L').y < sole('R').y ? 'L' : 'R'
      const before = sole(lower).z
      pass(figure, 1 / 60)
      way += sole(lower).z - before
    }
    expect(way).toBeLessThan(-0.2)
  })

  test('a clip ends once and gives way to the next, which may begin at that moment', () => {
    const figure = person()
    const cheered = vi.fn()
    const waved = vi.fn(() => figure.play('look', 0.5, looked))
    const looked = vi.fn()
    figure.play('cheer', 1, cheered)
    pass(figure, 0.5)
    figure.play('wave', 1, waved)
    pass(figure, 0.9)
    expect(waved).not.toHaveBeenCalled()
    pass(figure, 0.2)
    expect(waved).toHaveBeenCalledOnce()
    pass(figure, 2)
    expect(looked).toHaveBeenCalledOnce()
    expect(waved).toHaveBeenCalledOnce()
    expect(cheered).not.toHaveBeenCalled()
  })

  test('holding a pose ends a clip without calling its callback', () => {
    const figure = person()
    const done = vi.fn()
    figure.play('wave', 1, done)
    figure.hold('ride')
    pass(figure, 2)
    expect(done).not.toHaveBeenCalled()
    expect(figure.target).toBe('ride')
    expect(figure.bones.thighL.rotation.x).toBeCloseTo(-1.35, 2)
  })

  test('talks with its mood, and with its mouth alone while it walks', () => {
    const figure = person()
    figure.setTalking(true, 'angry')
    expect(figure.target).toBe('talk')
    figure.setTalking(true, 'sad')
    figure.setLocomotion(0)
    expect(figure.target).toBe('sad')
    figure.setLocomotion(2)
    figure.setTalking(true)
    expect(figure.target).toBe('walk')
    figure.setTalking(false, 'happy')
    pass(figure, 0.1)
    expect(figure.bones.mouth.scale.y).toBe(0.5)
  })

  test('an unknown clip leaves it standing, and still ends', () => {
    const figure = person()
    const done = vi.fn()
    figure.play('constructor', 0.5, done)
    pass(figure, 1)
    expect(done).toHaveBeenCalledOnce()
  })
})

describe('what a figure is', () => {
  test('bodies differ in size', () => {
    expect(person().dims).toMatchObject({ legLen: 0.82, stoop: 0 })
    expect(person().dims.headR).toBeCloseTo(0.204)
    expect(person({ body: 'child' }).dims.legLen).toBeCloseTo(0.548, 3)
    expect(person({ body: 'constructor' }).dims.legLen).toBe(0.82)
    expect(person({ fenro: true }).dims.legLen).toBe(0.58)
  })

  test('an adventurer whose model nobody knows becomes a person in the same colours', () => {
    const child = person({ nimbrel: 'toString', height: 1.12 } as unknown as Look)
    expect(child.dims.legLen).toBeCloseTo(0.548, 3)
  })

  test('an adventurer is built within reason, and nobody is left without a figure while models are missing', () => {
    const build = vi.fn((_look: Look, { fallback }: FigureOptions) => fallback!())
    expect(person({ nimbrel: 'Mage', height: 1.1 } as Look).dims.legLen).toBeCloseTo(0.548, 3)
    figureFactories.set('nimbrel', build)
    person({ nimbrel: 'Mage', height: 900 } as Look)
    expect(build.mock.calls[0]![0]).toMatchObject({ nimbrel: 'Mage', height: 2 })
    figureFactories.delete('nimbrel')
  })

  test('everything it wears is drawn in one go', () => {
    const dressed = person({ ...PLAYER_PRESETS.m, glasses: true, mask: true, scarf: 1, apron: 2, bag: 3 })
    expect(meshes(dressed).length).toBe(3) // with the lantern's light and the spot of shadow
    expect(meshes(person(PLAYER_PRESETS.w, true)).length).toBe(4)
  })

  test('no garment or hair has positions that are no numbers', () => {
    const tops = 'tshirt trainer jacket coat labcoat uniform hoodie vest overalls robe dress nothing'.split(
      ' ',
    )
    const hats = 'cap trainercap beanie sunhat beret nursecap constructor'.split(' ')
    for (const [i, top] of tops.entries()) {
      const look = {
        top,
        hat: hats[i % hats.length]!,
        hair: HAIR_STYLES[i % HAIR_STYLES.length]!,
        bottom: ['pants', 'shorts', 'skirt'][i % 3]!,
        feather: 1,
        beard: true,
      }
      for (const { geometry } of meshes(person(look))) {
        for (const name of ['position', 'normal'] as const) {
          expect(geometry.getAttribute(name).array.every(Number.isFinite), `${top} ${name}`).toBe(true)
        }
      }
    }
  })

  test('frees what is its own and leaves what others share', () => {
    const scene = new THREE.Scene()
    const figure = person(PLAYER_PRESETS.m, true)
    scene.add(figure.root)
    const [body] = meshes(figure)
    const freed = vi.fn()
    const lost = vi.fn()
    body!.geometry.addEventListener('dispose', freed)
    ;(body!.material as THREE.Material).addEventListener('dispose', lost)
    freeFigure(figure)
    expect(freed).toHaveBeenCalled()
    expect(lost).not.toHaveBeenCalled()
    expect(scene.children).toHaveLength(0)
  })
})
