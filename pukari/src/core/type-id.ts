/** The ten element types. Creatures and attacks also sound by them. */
export type TypeId =
  'normal' | 'feuer' | 'wasser' | 'pflanze' | 'elektro' | 'gestein' | 'flug' | 'geist' | 'eis' | 'erde'
