import { human } from './humans/human.ts'

export const mann = human('mann', 'man')
