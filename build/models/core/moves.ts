/**
 * Clips that fit most bodies, written for bones of these names (any may be missing): `body`, `head`, the pairs `arm`,
 * `leg`, `foreleg`, `wing`, `ear` with their lower parts `arm2`, `leg2`, `foreleg2`, `wing2`, and the row `tail`,
 * `tail2` … The game itself adds the lunge, the hop, the full turn and the fall, so actions stay in place.
 */
import { actions, type Manner } from './actions.ts'
import { blink, breathe, squash } from './expressions.ts'
import { act, along, type Clip, type ClipSet, loop, onTop, type Pose, sway } from './pose.ts'

const turn = 2 * Math.PI
/** 0 to 1 and back while `moment` runs through the first half, else 0. */
const rise = (moment: number) => Math.max(0, Math.sin(turn * moment))

const tailWag = (moment: number, reach: number, times = 1): Pose =>
  along('tail', 6, i => [0, sway(moment, reach, i * 0.12, times), 0])

function idle({ tempo = 1, weight = 1 }: Manner): Clip {
  return loop(2.6 / tempo, at =>
    onTop(breathe(at, 0.022 * weight), {
      ...blink(at),
      head: [sway(at, 2, 0.1), sway(at, 3), sway(at, 2.5, 0.2)],
      arm: [0, 0, sway(at, 4, 0.05)],
      ...tailWag(at, 9),
    }),
  )
}

/** One leg through a whole step: pushes back along the ground, then swings forward through the air. */
function step(moment: number, reach: number, bend: number) {
  const forward = Math.cos(turn * moment)
  const lift = Math.max(0, Math.sin(turn * (moment + 0.5)))
  return { upper: [-reach * forward, 0, 0] as const, lift, knee: [bend * lift, 0, 0] as const }
}

function legs(moment: number, reach: number, lift: number, names = ['leg'], shift = 0): Pose {
  const pose: Pose = {}
  for (const name of names) {
    for (const [side, late] of [['L', 0] as const, ['R', 0.5] as const]) {
      const { upper, lift: up, knee } = step(moment + late + shift, reach, reach * 1.3)
      pose[`${name}${side}`] = { turn: upper, move: [0, up * lift, 0] }
      pose[`${name}2${side}`] = knee
    }
  }
  return pose
}

/** Two legs: waddles with its weight over the standing foot. */
export function biped(manner: Manner = {}): ClipSet {
  const { tempo = 1, swing = 1, weight = 1 } = manner
  return {
    Idle: idle(manner),
    Walk: loop(0.84 / tempo, at => {
      const side = Math.sin(turn * at)
      const press = Math.cos(2 * turn * at)
      return onTop(onTop(legs(at, 30 * swing, 0.035), squash(0.03 * weight * press)), {
        body: [4, 7 * swing * Math.cos(turn * at), 5 * weight * side],
        head: [-2 + 2 * press, -5 * swing * Math.cos(turn * at), -4 * weight * side],
        armL: [26 * swing * Math.cos(turn * at), 0, 0],
        armR: [-26 * swing * Math.cos(turn * at), 0, 0],
        ...along('tail', 6, i => [0, 10 * Math.sin(turn * (at - i * 0.1)), 0]),
      })
    }),
    Run: loop(0.5 / tempo, at => {
      const press = Math.cos(2 * turn * (at + 0.06))
      return onTop(onTop(legs(at, 48 * swing, 0.06), squash(0.05 * weight * press)), {
        root: { move: [0, 0.05 * Math.max(0, -press), 0] },
        body: [15, 9 * swing * Math.cos(turn * at), 3 * weight * Math.sin(turn * at)],
        head: [-10 + 3 * press, -7 * swing * Math.cos(turn * at), 0],
        armL: [-20 + 45 * swing * Math.cos(turn * at), 0, 12],
        armR: [-20 - 45 * swing * Math.cos(turn * at), 0, -12],
        ...along('tail', 6, i => [-6, 12 * Math.sin(turn * (at - i * 0.1)), 0]),
      })
    }),
    ...actions(manner),
  }
}

/** Four legs: diagonal pairs in a walk, a bounding gallop in a run. */
export function quadruped(manner: Manner = {}): ClipSet {
  const { tempo = 1, swing = 1, weight = 1 } = manner
  return {
    Idle: idle(manner),
    Walk: loop(0.8 / tempo, at => {
      const press = Math.cos(2 * turn * at)
      const gait = { ...legs(at, 26 * swing, 0.03), ...legs(at, 26 * swing, 0.03, ['foreleg'], 0.45) }
      return onTop(onTop(gait, squash(0.025 * weight * press)), {
        body: [1.5 * press, 4 * swing * Math.cos(turn * at), 4 * weight * Math.sin(turn * at)],
        head: [3 * press, -3 * swing * Math.cos(turn * at), -4 * weight * Math.sin(turn * at)],
        ...along('tail', 6, i => [0, 12 * Math.sin(turn * (at - i * 0.1)), 0]),
      })
    }),
    Run: loop(0.46 / tempo, at => {
      const bound = Math.cos(turn * at)
      const reach = 50 * swing
      return onTop(squash(0.05 * weight * Math.cos(turn * (at + 0.25))), {
        root: { move: [0, 0.07 * rise(at + 0.1), 0] },
        body: [9 * Math.sin(turn * (at - 0.1)), 0, 0],
        head: [-7 * Math.sin(turn * (at - 0.05)), 0, 0],
        forelegL: [-reach * bound, 0, 0],
        forelegR: [-reach * Math.cos(turn * (at - 0.08)), 0, 0],
        legL: [reach * Math.cos(turn * (at - 0.1)), 0, 0],
        legR: [reach * Math.cos(turn * (at - 0.18)), 0, 0],
        ...along('tail', 6, i => [8 * Math.sin(turn * (at - i * 0.1)), 0, 0]),
      })
    }),
    ...actions(manner),
    Punch: act(0.55, [
      [
        0.3,
        {
          ...squash(0.08),
          body: [-10, -14, 0],
          head: [6, -8, 0],
          forelegR: { turn: [-40, 0, -14], move: [0, 0.03, 0] },
        },
      ],
      [
        0.5,
        {
          body: [10, 16, 0],
          head: [-10, 10, 0],
          forelegR: { turn: [-95, 18, 0], move: [0, 0.05, 0.03] },
          ear: [0, 0, -8],
        },
      ],
      [0.68, { body: [6, 10, 0], head: [-4, 6, 0], forelegR: [-50, 10, 0] }],
    ]),
  }
}

/** Hops instead of walking: blobs, frogs, rabbits, whoever has no use for steps. */
export function hopper(manner: Manner = {}): ClipSet {
  const { tempo = 1, swing = 1, weight = 1 } = manner
  const hop = (seconds: number, height: number, lean: number) =>
    loop(seconds / tempo, at => {
      const isUp = at > 0.2 && at < 0.87
      const lift = isUp ? Math.sin(((at - 0.2) / 0.67) * Math.PI) : 0
      const press =
        at < 0.2
          ? Math.sin((at / 0.2) * Math.PI)
          : at > 0.87
            ? -Math.sin(((at - 0.87) / 0.13) * Math.PI) * 0.4
            : 0
      return onTop(squash(weight * (0.2 * press - 0.12 * lift)), {
        root: { move: [0, height * lift, 0] },
        body: [lean * (lift + 0.4), 0, 0],
        head: [-lean * lift, 0, 0],
        leg: [40 * swing * lift, 0, 0],
        foreleg: [-35 * swing * lift, 0, 0],
        arm: [-20 * lift, 0, 35 * swing * lift],
        ear: [25 * swing * lift, 0, 0],
        ...along('tail', 6, () => [12 * lift, 0, 0]),
      })
    })
  return {
    Idle: idle(manner),
    Walk: hop(0.62, 0.12, 6),
    Run: hop(0.46, 0.2, 14),
    ...actions(manner),
  }
}

const headbutt = act(0.55, [
  [0.3, { body: [-24, 0, 0], head: [-10, 0, 0], arm: [30, 0, 20], wing: [0, 0, 35] }],
  [
    0.5,
    {
      body: [34, 0, 0],
      head: [16, 0, 0],
      arm: [50, 0, 10],
      wing: [0, 0, -30],
      ...along('tail', 6, () => [-14, 0, 0]),
    },
  ],
  [0.7, { body: [16, 0, 0], head: [4, 0, 0], wing: [0, 0, 10] }],
])

export interface Hovering extends Manner {
  height?: number
  /** Wingbeats in a round of the idle clip. */
  beats?: number
  /** Wingbeats a second that go on while it acts; without them the wings take part in the act. */
  flutter?: number
  /** Acts of its own in place of the common ones. */
  acts?: ClipSet
}

/** Floats: the height it keeps is part of every clip, and it sinks only in defeat. */
export function hoverer(manner: Hovering = {}): ClipSet {
  const { tempo = 1, swing = 1, weight = 1, height = 0.2, beats = 4, flutter = 0, acts = {} } = manner
  const flap = (at: number, times: number, reach: number): Pose => ({
    wing: [0, 0, sway(at, reach, 0, times)],
    wing2: [0, 0, sway(at, reach * 0.6, 0.18, times)],
  })
  const afloat = (clip: Clip): Clip => ({
    ...(flutter > 0 && { rate: Math.max(18, 5 * flutter) }),
    ...clip,
    at: at =>
      onTop(
        onTop(clip.at(at), { root: { move: [0, height, 0] } }),
        flutter ? flap(at, Math.round(flutter * clip.seconds), 28 * swing) : {},
      ),
  })
  const { Punch, Death, Headbutt = headbutt, ...rest } = { ...actions(manner), ...acts }
  return {
    Flying_Idle: {
      ...loop(2.4 / tempo, at =>
        onTop(onTop(breathe(at, 0.02 * weight), flap(at, beats, 28 * swing)), {
          ...blink(at),
          root: { move: [0, height + sway(at, 0.035), 0] },
          body: [sway(at, 3, 0.25), 0, sway(at, 2.5)],
          head: [sway(at, 2, 0.1), sway(at, 4), 0],
          arm: [0, 0, sway(at, 7, 0.1)],
          fin: [0, sway(at, 14, 0, 2), 0],
          ...along('tail', 6, i => [sway(at, 4, i * 0.1), sway(at, 12, i * 0.12, 2), 0]),
        }),
      ),
      // eight keys a wingbeat
      rate: (8 * beats * tempo) / 2.4,
    },
    Fast_Flying: loop(0.6 / tempo, at =>
      onTop(flap(at, Math.max(1, Math.round(beats / 2)), 40 * swing), {
        root: { move: [0, height + 0.03 * Math.sin(turn * at), 0] },
        body: [22, 5 * Math.sin(turn * at), 0],
        head: [-16, -4 * Math.sin(turn * at), 0],
        arm: [35, 0, 8],
        fin: [0, 24 * Math.sin(turn * at), 0],
        ...along('tail', 6, i => [0, 17 * swing * Math.sin(turn * (at - i * 0.13)), 0]),
      }),
    ),
    Headbutt: afloat(Headbutt),
    ...Object.fromEntries(Object.entries(rest).map(([name, clip]) => [name, afloat(clip)])),
    Death: {
      ...Death!,
      at: at =>
        onTop(Death!.at(at), { root: { move: [0, height * (1 - at * at), 0] }, wing: [0, 0, -50 * at] }),
    },
  }
}
