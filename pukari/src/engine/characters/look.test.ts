/*
 * Pins down how looks come about and what survives of them. Roles and names must lead to the same
 * adventurer at each call, the player's gender to a fitting first look, and a classic look to
 * finished colours. The last group feeds `safeLook` with good, broken and invented records and
 * checks what is kept, replaced or dropped.
 */
import { describe, expect, test } from 'vitest'
import type { NimbrelLook } from './look.ts'
import { resolveLook } from './look-classic.ts'
import { lookForRole, playerTrainerLook } from './look-roles.ts'
import { safeLook } from './look-safe.ts'
import { PLAYER_PRESETS, TRAINER_MODELS } from './look-tables.ts'

const genderOf = (look: NimbrelLook) => TRAINER_MODELS.find(([model]) => model === look.nimbrel)![2]

describe('a look made up from a role and a name', () => {
  test.each([
    ['trainer', 'Wanderin Kim', 'w'],
    ['trainer', 'Herr Kim', 'm'],
    ['trainer', 'Valentin', 'm'],
    ['trainer', 'Yasmin', 'w'],
    ['familie', 'Mama', 'w'],
    ['familie', 'Papa', 'm'],
    ['haendler', 'Alte Oma', 'w'],
    ['haendler', 'Bruder Kim', 'm'],
  ])('fits the %s %s and stays the same', (role, name, gender) => {
    expect(genderOf(lookForRole(role, name))).toBe(gender)
    // Two separate calls are compared, so a random choice inside would show up here.
    expect(lookForRole(role, name)).toEqual(lookForRole(role, name))
  })

  test('dresses leaders and champions for the occasion', () => {
    expect(lookForRole('leader', 'Perla')).toMatchObject({ cap: null, backpack: null, accent: 0xf5cd77 })
    expect(lookForRole('champion', 'Kira')).toMatchObject({ cape: true, height: 1.82 })
  })

  test('is the same for whoever is met again under another name', () => {
    expect(lookForRole('leader', 'Großmeisterin Aurelia')).toEqual(lookForRole('leader', 'Meisterin Aurelia'))
    expect(lookForRole('familie', 'Oma Hedda (zu Hause)')).toEqual(lookForRole('familie', 'Oma Hedda'))
  })

  test('keeps the people of the story as they are, and the guild in uniform', () => {
    expect(lookForRole('varga', 'Varga')).toEqual(lookForRole('varga', 'Fremde'))
    // Skin is taken out before comparing, so two of the guild may differ in it while everything
    // else that A wears must be found on B.
    const { skin: _, ...uniform } = lookForRole('grunt', 'A')
    expect(lookForRole('grunt', 'B')).toMatchObject(uniform)
  })
})

test('the player starts with a look that fits the gender', () => {
  expect(playerTrainerLook('w')).toMatchObject({ nimbrel: 'Rogue', outfit: 0xe86aa0 })
  expect(playerTrainerLook('d')).toMatchObject({ nimbrel: 'Ranger', outfit: 0x3a7fd0 })
  // Every plain object inherits a "constructor", so a bare lookup would find a function; the
  // expected result is the look of Knight instead.
  expect(playerTrainerLook('constructor' as 'm')).toMatchObject({ nimbrel: 'Knight', outfit: 0x3a7fd0 })
})

test('small numbers of a classic look point into the tables, all others are colours', () => {
  expect(resolveLook()).toMatchObject({ body: 'adult', skin: 0xeec09a, hairColor: 0x3b2a22, hat: null })
  expect(resolveLook({ skin: 3, topColor: 7 })).toMatchObject({ skin: 0xa86f48, topColor: 0xf2efe6 })
  // 0xa86f48 is the colour that index 3 stands for and passes unchanged; 8 is the first number
  // past the eight outfit colours.
  expect(resolveLook({ skin: 0xa86f48, topColor: 8 })).toMatchObject({ skin: 0xa86f48, topColor: 8 })
  expect(resolveLook({ beard: true }).beard).toBe(true)
  expect(resolveLook({ beard: true, beardColor: 0xffffff }).beard).toBe(0xffffff)
  // A colour in `beard` itself wins over `beardColor`, which only tints a beard that is just true.
  expect(resolveLook({ beard: 0xe8e4dc, beardColor: 0xffffff }).beard).toBe(0xe8e4dc)
})

describe('a look from outside', () => {
  test('keeps what a look may hold', () => {
    const look = playerTrainerLook('w')
    expect(safeLook(look, PLAYER_PRESETS.d)).toEqual(look)
    expect(safeLook({ fenro: true, skin: 2 })).toEqual({ fenro: true })
    // The unreadable skin falls back to the preset's 3, the unknown key vanishes, and null
    // replaces the beanie instead of counting as missing.
    expect(safeLook({ hat: null, skin: 'x', evil: 1, beard: true }, PLAYER_PRESETS.d)).toEqual({
      ...PLAYER_PRESETS.d,
      hat: null,
      beard: true,
    })
    expect(safeLook('Unsinn')).toEqual({})
  })

  test.each([
    [900, 2],
    [0.01, 1],
    [Number.NaN, undefined],
  ])('keeps people of %s m within the world', (height, kept) => {
    // NaN isn't clamped but dropped, so the look has no height at all.
    expect((safeLook({ nimbrel: 'Mage', height }) as NimbrelLook).height).toBe(kept)
  })

  test.each(['constructor', '../../secret', 'knight'])('takes no "%s" for a model', nimbrel => {
    const look = safeLook({ nimbrel, outfit: 0x123456, height: 1.1 })
    // Outfit and height outlive the lost model: 1.1 m is under the limit of 1.3 m, hence the
    // child.
    expect(look).toMatchObject({ topColor: 0x123456, body: 'child' })
    expect(look).not.toHaveProperty('nimbrel')
  })
})
