/** Builds a species' figure from its traits. Its mould is kept: the next of its kind only needs bones. */
import { buildEyes, buildHead } from './head.ts'
import { bodyOf, type Frame } from './plans.ts'
import { type Mould, Sculpture } from './sculpture.ts'
import { type Traits, traitsOf } from './traits.ts'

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
  buildHead(body, traits, frame)
  buildEyes(body, traits, frame)
  return { ...body.cast(), traits, frame }
}
