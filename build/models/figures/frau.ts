import { human } from './humans/human.ts'

export const frau = human('frau', 'woman')
