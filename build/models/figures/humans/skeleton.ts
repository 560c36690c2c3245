/** The one skeleton of man and woman: arms straight out, so that sleeves are bands along x. In metres. */
import type { Joint } from '../../core/skeleton.ts'
import { mirrored, type Vec } from '../../core/vector.ts'

/** Where the joints are; of pairs the left one. */
export const joint = {
  hips: [0, 0.965, -0.01],
  spine: [0, 1.08, -0.012],
  chest: [0, 1.23, -0.015],
  neck: [0, 1.495, 0],
  head: [0, 1.56, 0.005],
  shoulder: [0.168, 1.44, -0.012],
  elbow: [0.43, 1.44, -0.014],
  wrist: [0.68, 1.44, -0.008],
  hip: [0.088, 0.915, -0.005],
  knee: [0.094, 0.5, 0.004],
  ankle: [0.098, 0.1, -0.022],
} as const satisfies Record<string, Vec>

/** How each bone is called in the clips' poses and in the files, with its place and the bone that it hangs on. */
const trunk = [
  ['hips', 'pelvis', joint.hips, 'root'],
  ['spine', 'spine_01', joint.spine, 'hips'],
  ['chest', 'spine_02', joint.chest, 'spine'],
  ['neck', 'neck_01', joint.neck, 'chest'],
  ['head', 'Head', joint.head, 'neck'],
] as const
const limbs = [
  ['arm', 'upperarm', joint.shoulder, 'chest'],
  ['arm2', 'lowerarm', joint.elbow, 'arm'],
  ['hand', 'hand', joint.wrist, 'arm2'],
  ['leg', 'thigh', joint.hip, 'hips'],
  ['leg2', 'calf', joint.knee, 'leg'],
  ['foot', 'foot', joint.ankle, 'leg2'],
] as const

const fileNames = new Map([['root', 'root']])

/** Under the names that poses use. */
export const joints: readonly Joint[] = (() => {
  const made: Joint[] = [{ name: 'root', at: [0, 0, 0], parent: -1 }]
  const place = (name: string, fileName: string, at: Vec, on: string) => {
    made.push({ name, at, parent: made.findIndex(joint => joint.name === on) })
    fileNames.set(name, fileName)
  }
  for (const [name, fileName, at, on] of trunk) place(name, fileName, at, on)
  for (const side of ['L', 'R']) {
    for (const [name, fileName, at, on] of limbs) {
      const parent = limbs.some(([limb]) => limb === on) ? on + side : on
      place(name + side, `${fileName}_${side.toLowerCase()}`, side === 'L' ? at : mirrored(at), parent)
    }
  }
  return made
})()

export const jointNamed = (name: string): number => joints.findIndex(joint => joint.name === name)

/** As games find them in the files. */
export const namedForFile = (list: readonly Joint[]): Joint[] =>
  list.map(joint => ({ ...joint, name: fileNames.get(joint.name)! }))
