/** The nine bodies, from which heads and all features grow. */
import type { Plan } from './frame.ts'
import { bird } from './plans/bird.ts'
import { fish } from './plans/fish.ts'
import { golem } from './plans/golem.ts'
import { insect } from './plans/insect.ts'
import { quad } from './plans/quad.ts'
import { serpent } from './plans/serpent.ts'
import { upright } from './plans/upright.ts'
import { wisp } from './plans/wisp.ts'

/**
 * Finds the function that builds a body by the name of its plan.
 */
const PLANS: Readonly<Record<string, Plan>> = {
  // Both share one builder, and the flag makes the second a plant.
  biped: (body, traits) => upright(body, traits, false),
  sprout: (body, traits) => upright(body, traits, true),
  quad,
  bird,
  fish,
  serpent,
  golem,
  insect,
  wisp,
}

/**
 * A name that is not in the table gets the floating body.
 */
export const bodyOf = (plan: string): Plan => PLANS[plan] ?? wisp
