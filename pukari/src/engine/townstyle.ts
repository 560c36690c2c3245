/** What gives each town a face of its own: the champion's place, the plaza's centre, lamps, beds and pennants. */
export { bunting } from './townstyle/bunting.ts'
export { centrepiece } from './townstyle/centrepiece.ts'
export { townDecor } from './townstyle/decor.ts'
export { venueFloor } from './townstyle/floors.ts'
export { townLamp } from './townstyle/lamps.ts'
export { venue } from './townstyle/venue.ts'
