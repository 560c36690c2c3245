/** Nearly all textures are painted when they are first needed; a few grey photographs add grain to them. */

export { cached } from './textures/cache.ts'
export { cloudBankTexture } from './textures/cloud-bank.ts'
export { detailTexture } from './textures/detail.ts'
export { toonGradient } from './textures/gradients.ts'
export { type ParticleKind, particleTexture } from './textures/particles.ts'
export { type PhotoName, photoDetail } from './textures/photos.ts'
export { floorTexture, type WallKind, wallTexture } from './textures/rooms.ts'
export { clueTexture, emblemTexture, type SignOptions, signTexture } from './textures/signs.ts'
