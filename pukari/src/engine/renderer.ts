export { detectProfile, type GraphicsProfile, PROFILES, type ProfileName } from '../core/profiles.ts'
export { disposeTree, markShared } from './dispose.ts'
