/** The man whom every game can use. */
import { human } from './humans/human.ts'

export const mann = human('mann', 'man')
