/** Everything that people have built in the regions. */
export { finish, lit, solid } from './buildings/finish.ts'
export { fountain } from './buildings/fountain.ts'
export { house } from './buildings/house.ts'
export { streetLamp } from './buildings/lamp.ts'
export { doorAt, lanternAt, windowAt } from './buildings/openings.ts'
export { pavilion } from './buildings/pavilion.ts'
export { setNightGlow, windowMaterial } from './window-material.ts'
