/** The adventurers' movements. */
import type { ModelFile } from '../rigged/file.ts'

/** Clips of the files by the names that the game gives them. */
const ALIAS = new Map([
  ['Idle_A', 'idle'],
  ['Idle_B', 'talk'],
  ['Walking_A', 'walk'],
  ['Running_A', 'run'],
  ['Riding_A', 'ride'],
  ['Interact', 'interact'],
  ['Use_Item', 'wave'],
  ['PickUp', 'look'],
  ['Hit_A', 'sad'],
  ['Death_A', 'defeat'],
  ['Throw', 'throw'],
  ['Jump_Full_Short', 'cheer'],
])

export type ClipSet = ReadonlyMap<string, THREE.AnimationClip>

/** The clips of those files that the game has a name for. They fit all adventurers. */
export function clipsOf(files: readonly ModelFile[]): ClipSet {
  const found = new Map<string, THREE.AnimationClip>()
  for (const clip of files.flatMap(file => file.clips)) {
    const name = ALIAS.get(clip.name)
    if (name) found.set(name, clip)
  }
  return found
}
