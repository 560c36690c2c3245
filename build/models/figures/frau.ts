/** The woman whom every game can use. */
import { human } from './humans/human.ts'

export const frau = human('frau', 'woman')
