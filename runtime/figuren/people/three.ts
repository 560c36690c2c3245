/** The 3D library, which a game may hand over. */

export type Three = typeof import('three')
