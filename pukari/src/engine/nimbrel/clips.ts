/** Loads the adventurers' movements. */
import { loadFile } from '../rigged/file.ts'

const FILES = ['Rig_Medium_General', 'Rig_Medium_MovementBasic']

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

let clips: Promise<ClipSet> | undefined

/** The clips that fit all adventurers. After a failure the next one asks again. */
export function loadClips(): Promise<ClipSet> {
  clips ??= readClips().catch(error => {
    clips = undefined
    throw error
  })
  return clips
}

async function readClips(): Promise<ClipSet> {
  const files = await Promise.all(FILES.map(name => loadFile(`nimbrel/characters/${name}.glb`)))
  const found = new Map<string, THREE.AnimationClip>()
  for (const clip of files.flatMap(file => file.clips)) {
    const name = ALIAS.get(clip.name)
    if (name) found.set(name, clip)
  }
  return found
}
