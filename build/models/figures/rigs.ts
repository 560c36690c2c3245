/** The files that hold the adventurers' movements. */
import { rig } from '../core/adventurer.ts'
import { ball, block, tube } from '../core/shapes.ts'
import type { Sketch } from '../core/sketch.ts'
import { cheer, interact, look, toss, wave } from './people/gestures.ts'
import { defeat, idle, sad, talk } from './people/moods.ts'
import { ride } from './people/riding.ts'
import { joint, skeleton } from './people/skeleton.ts'
import { run, walk } from './people/steps.ts'

/** Stands in for all bodies: only the weights that swing matter. */
function dummy(figure: Sketch): void {
  // These bones each get a simple shape near the place where a real body has its own. The bones
  // come from the same skeleton() the adventurers use, so the names in the movements fit both.
  const { hips, leg2, tuft, tail, cape, cape2, cape3 } = skeleton(figure)
  hips.add(ball([0, 0.4, 0], 0.1))
  // The ends are taken from `joint`, so this weight follows if the knee or ankle is moved.
  leg2.add(tube([...joint.knee, 0.05], [...joint.ankle, 0.05]))
  tuft.add(ball([0, 1.06, -0.02], 0.02))
  tail.add(ball([0, 0.76, -0.2], 0.04))
  // Three blocks, each 0.12 high and 0.12 below the last, so they meet edge to edge: the first
  // ends at 0.45, where the second begins. Each also lies 0.02 further back, as a hanging cape
  // does.
  cape.add(block([0, 0.51, -0.11], [0.2, 0.12, 0.03]))
  cape2.add(block([0, 0.39, -0.13], [0.2, 0.12, 0.03]))
  cape3.add(block([0, 0.27, -0.15], [0.2, 0.12, 0.03]))
}

/**
 * The key is the clip's name and the value is the movement played, and the two need not mean the
 * same: PickUp plays `look`, Hit_A plays `sad`. To change what is seen, change the value and leave
 * the key.
 */
export const general = rig(
  'Rig_Medium_General',
  {
    Idle_A: idle,
    Idle_B: talk,
    Interact: interact,
    Use_Item: wave,
    PickUp: look,
    Hit_A: sad,
    Death_A: defeat,
    Throw: toss,
    Jump_Full_Short: cheer,
  },
  dummy,
)
/**
 * Made on the same dummy as the general rig, so both sets of movements start from the same bones
 * and weights.
 */
export const movement = rig(
  'Rig_Medium_MovementBasic',
  { Walking_A: walk, Running_A: run, Riding_A: ride },
  dummy,
)
