/**
 * Adventurer looks made up from a role and a name, so that everybody wears the same clothes tomorrow and on
 * the other player's device.
 */
import { own } from '../../core/lookup.ts'
import { createRng, hashString } from '../../core/rng.ts'
import { profileFor } from '../../core/voice/profile.ts'
import type { NimbrelLook, NimbrelModel } from './look.ts'
import { type Gender, NIMBREL_DEFAULT, TRAINER_COLORS, TRAINER_MODELS } from './look-tables.ts'

type Extra = Partial<Omit<NimbrelLook, 'nimbrel'>>

const NIMBREL_PLAIN = { cap: null, backpack: null, belt: false } as const satisfies Extra

export const seedFor = (name: string): number => hashString(name)

/** An adventurer in clothes drawn from the seed; `extra` has the last word. */
export function trainerLook(model: NimbrelModel, seed: number | string = 0, extra: Extra = {}): NimbrelLook {
  const rng = createRng(`nimbrel:${model}:${seed}`)
  return {
    nimbrel: model,
    outfit: rng.pick(TRAINER_COLORS),
    accent: rng.pick([0xf2efe6, 0xf5cd77, 0x2a2d36, 0xffffff]),
    skin: rng.int(0, 4),
    cap: rng.next() < 0.6 ? rng.pick(TRAINER_COLORS) : null,
    backpack: rng.next() < 0.6 ? rng.pick([0xf09a3a, 0x3a7fd0, 0x7d4fa3, 0x2fa07a]) : null,
    belt: true,
    ...extra,
  }
}

export function playerTrainerLook(gender: Gender = 'm', model: NimbrelModel | null = null): NimbrelLook {
  return trainerLook(model ?? own(NIMBREL_DEFAULT, gender) ?? 'Knight', 0, {
    outfit: gender === 'w' ? 0xe86aa0 : 0x3a7fd0,
    accent: 0xf2efe6,
    skin: 1,
    cap: 0x3a4a5a,
    backpack: 0xf09a3a,
  })
}

export function lookForRole(role: string, name = ''): NimbrelLook {
  // the same at home as on the street, and Aurelia is still herself when she has become a Großmeisterin
  const who = name.replace(/ \(.*\)$/, '').replace(/^Großmeister/, 'Meister')
  const fights = role === 'trainer' || role === 'leader' || role === 'champion'
  return fights ? trainerFor(role, who) : residentLook(role, who)
}

export function trainerFor(role: string, name: string): NimbrelLook {
  const model = modelFor(name, hashString(`nimbrel:${role}:${name}`))
  const formal = { cap: null, accent: 0xf5cd77, backpack: null }
  if (role === 'leader') return trainerLook(model, name, formal)
  if (role === 'champion') return trainerLook(model, name, { ...formal, cape: true, height: 1.82 })
  return trainerLook(model, name)
}

const modelsOf = (gender: Gender) =>
  TRAINER_MODELS.filter(([, , of]) => of === gender).map(([model]) => model)
const WOMEN = modelsOf('w')
const MEN = modelsOf('m')

/** Everybody looks the way they sound. */
function modelFor(name: string, hash: number, women = WOMEN, men = MEN): NimbrelModel {
  const { sex, age } = profileFor(name)
  const models = sex === 'f' ? women : men
  // the only one with white hair
  if (age === 'old' && models.includes('Mage')) return 'Mage'
  return models[hash % models.length]!
}

/** Everybody who lives somewhere, and the people of the story. */
export function residentLook(role: string, name = ''): NimbrelLook {
  const seed = `nimbrelr:${role}:${name}`
  const hash = hashString(seed)
  const rng = createRng(seed)
  const chance = (p: number) => rng.next() < p

  const plain = (model: NimbrelModel, extra: Extra = {}) =>
    trainerLook(model, `${name}:${role}`, { ...NIMBREL_PLAIN, ...extra })
  const either = (women?: NimbrelModel[], men?: NimbrelModel[]) => modelFor(name, hash, women, men)

  switch (role) {
    case 'kind':
      return plain(either(['Rogue', 'Mage'], ['Knight', 'Ranger']), {
        height: 1.12,
        backpack: chance(0.5) ? rng.pick([0xf09a3a, 0x3a7fd0, 0xe86aa0]) : null,
      })
    case 'forscher':
      return plain(either(['Mage', 'Rogue'], ['Knight', 'Ranger']), {
        outfit: 0xeef0ee,
        accent: 0xeef0ee,
        glasses: chance(0.7),
      })
    case 'professor':
      return plain(either(['Mage'], ['Ranger', 'Barbarian']), {
        outfit: 0xeef0ee,
        accent: 0xeef0ee,
        glasses: true,
        height: 1.8,
      })
    case 'haendler':
      return plain(either(['Rogue', 'Mage'], ['Barbarian', 'Knight']), {
        apron: rng.pick([0x7a5a3a, 0x3a7fd0, 0x2fa07a]),
      })
    case 'clerk':
      return plain(either(['Rogue', 'Mage'], ['Knight', 'Ranger']), {
        outfit: 0x3a7fd0,
        accent: 0xf2efe6,
        apron: 0x2f6ab0,
      })
    case 'nurse':
      return plain(either(['Rogue'], ['Knight']), { outfit: 0xf4a6b8, accent: 0xffffff, nursecap: 0xe86aa0 })
    case 'reisender':
      return plain(either(['Rogue_Hooded', 'Rogue'], ['Ranger', 'Barbarian']), {
        outfit: rng.pick([0x8a6a4a, 0x6a7a3a, 0x5a6a7a]),
        cape: true,
        backpack: 0x7a5a3a,
      })
    case 'handwerker':
      return plain(either(['Rogue', 'Ranger'], ['Barbarian', 'Ranger']), {
        outfit: rng.pick([0x3a5a8a, 0x8a6a4a, 0x6a5a4a]),
        apron: 0x5a4030,
        cap: chance(0.4) ? 0x6a5a4a : null,
      })
    case 'grunt':
      return plain('Rogue_Hooded', { outfit: 0x5e3a7c, accent: 0xf0974f, hood: true })
    case 'familie':
      return plain(either(), { height: chance(0.3) ? 1.66 : 1.76 })
    default:
      return storyLook(role, name) ?? plain(either())
  }
}

function storyLook(role: string, name: string): NimbrelLook | undefined {
  const person = (model: NimbrelModel, extra: Extra) =>
    trainerLook(model, role, { ...NIMBREL_PLAIN, ...extra })
  switch (role) {
    case 'varga':
      return person('Mage', { outfit: 0x4a2a6a, accent: 0xf0974f, skin: 0, cape: true, height: 1.84 })
    case 'selma':
      return person('Rogue', { outfit: 0x8a4fa3, accent: 0xf0974f, skin: 2, cape: true })
    case 'brix':
      return person('Ranger', {
        outfit: 0x5e3a7c,
        accent: 0xf0974f,
        skin: 1,
        cap: 0xf0974f,
        backpack: 0x5a5d66,
      })
    case 'twin':
      return person(name.includes('Kora') ? 'Rogue' : 'Knight', {
        outfit: 0x5e3a7c,
        accent: 0xf0974f,
        skin: 1,
        cap: 0xf0974f,
        height: 1.6,
      })
    case 'lyra':
      return person('Mage', { outfit: 0x3c5fa8, accent: 0xffd27a, skin: 0, cape: true })
    default:
      return undefined
  }
}
