/** Builds a species' figure from its traits. Its mould is kept for a while: the next of its kind only needs bones. */

import { markShared } from '../dispose.ts'
import { growBackParts } from './back-parts.ts'
import { growCrest } from './crests.ts'
import { growEars } from './ears.ts'
import type { Frame } from './frame.ts'
import { buildEyes, buildHead } from './head.ts'
import { growHeadParts } from './head-parts.ts'
import { wearKeepsake } from './keepsakes.ts'
import { paintMarkings } from './markings.ts'
import { growNamesake } from './namesakes.ts'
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

/** Whoever scrolls through a full Pukaribuch meets them all, and each takes a quarter of a megabyte twice. */
const KEPT = 30

/** The last one asked for comes last. */
const models = new Map<string, Model>()

export function modelOf(id: string, isShiny: boolean): Model {
  const key = isShiny ? `${id} shiny` : id
  const model = models.get(key) ?? build(traitsOf(id, isShiny))
  markShared(model.skin)
  models.delete(key)
  models.set(key, model)
  for (const [oldest, { skin }] of models) {
    if (models.size <= KEPT) break
    models.delete(oldest)
    // whoever still wears it brings it back to the graphics card, and frees it in the end
    delete skin.userData['shared']
    skin.dispose()
  }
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
  growNamesake(body, traits, frame)
  growHeadParts(body, traits, frame)
  growEars(body, traits, frame)
  growCrest(body, traits, frame)
  wearKeepsake(body, traits, frame)
  buildEyes(body, traits, frame)
  growTail(body, traits, frame)
  growWings(body, traits, frame)
  return { ...body.cast(), traits, frame }
}
