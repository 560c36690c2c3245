/** Builds a species' figure from its traits. Its mould is kept: the next of its kind only needs bones. */

import { growBackParts } from './back-parts.ts'
import { growCrest } from './crests.ts'
import { growEars } from './ears.ts'
import type { Frame } from './frame.ts'
import { buildEyes, buildHead } from './head.ts'
import { growHeadParts } from './head-parts.ts'
import { paintMarkings } from './markings.ts'
import { bodyOf } from './plans.ts'
import { addSparks } from './radiance.ts'
import { type Mould, Sculpture } from './sculpture.ts'
import { growTail } from './tails.ts'
import { type Traits, traitsOf } from './traits.ts'
import { growWings } from './wings.ts'

export interface Model extends Mould {
  readonly traits: Traits
  readonly frame: Frame
}

const models = new Map<string, Model>()

export function modelOf(id: string, isShiny: boolean): Model {
  const key = isShiny ? `${id} shiny` : id
  const known = models.get(key)
  if (known) return known
  const model = build(traitsOf(id, isShiny))
  model.skin.userData['shared'] = true
  models.set(key, model)
  return model
}

function build(traits: Traits): Model {
  const body = new Sculpture()
  body.pivot('body')
  const frame = bodyOf(traits.plan)(body, traits)
  body.pivot('head', 'body', frame.head, 0.5)
  growBackParts(body, traits, frame)
  paintMarkings(body, traits, frame)
  addSparks(body, traits, frame)
  buildHead(body, traits, frame)
  growHeadParts(body, traits, frame)
  growEars(body, traits, frame)
  growCrest(body, traits, frame)
  buildEyes(body, traits, frame)
  growTail(body, traits, frame)
  growWings(body, traits, frame)
  return { ...body.cast(), traits, frame }
}
