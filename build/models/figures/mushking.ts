/** A mushroom king who sleeps on his throne and takes it wherever he goes. */
import { creature } from '../core/creature.ts'
import { eye } from '../core/eyes.ts'
import { quadruped } from '../core/moves.ts'
import { spice, tempered } from '../core/pose.ts'
import { upTo } from '../core/rotation.ts'
import { ball, fluted, half, ring, tube, within } from '../core/shapes.ts'
import { lathe } from '../core/solids.ts'
import { radians, smoothstep } from '../core/vector.ts'

/** Under the weight of the crown the cap sinks over his eyes, until he notices. */
const dozing = spice(tempered(quadruped({ tempo: 0.8, weight: 1.2 }), { head: 0.6, arm: 0.4 }), {
  Idle: at => {
    // Sinks slowly and wakes with a start. The second step begins at 0.78, after the first has
    // ended at 0.72, so the difference stays between 0 and 1: it is 0.5 at 0.41 and 0.5 again at
    // 0.83, on the way back.
    const sunk = smoothstep(0.1, 0.72, at) - smoothstep(0.78, 0.88, at)
    // The cap is a child of the head, so their nods add up: at full weight it leans 7 + 13 = 20
    // degrees forward.
    return { head: [7 * sunk, 0, 3 * sunk], cap: [13 * sunk, 0, 0] }
  },
})

export const mushking = creature(
  'mushking',
  { paints: { gold: 0xf4cf88 }, clips: dozing, soft: 0.08 },
  figure => {
    const body = figure.bone('body', [0, 0.05, 0])
    body.add(tube([0, 0.075, 0, 0.15], [0, 0.2, 0, 0.155]), { paint: 'gold' })
    // The seat. It names no paint, while the stem below and the king above are gold.
    body.add(ball([0, 0.255, -0.01], [0.34, 0.07, 0.31]), { melt: 0 })
    for (const [name, z] of [
      ['foreleg', 0.09],
      ['leg', -0.11],
    ] as const) {
      // These legs belong to the throne: they hang from the body, and the king sits on it with his
      // own.
      const leg = body.both.bone(name, [0.12, 0.08, z])
      // Multiplying z by 1.4 spreads the feet: 0.09 becomes 0.126 in front and -0.11 becomes
      // -0.154 behind.
      leg.add(tube([0.11, 0.08, z, 0.06], [0.155, -0.025, z * 1.4, 0.052]), { paint: 'gold', melt: 0.02 })
    }
    // The throne has a face too, low on its stem and wider awake than the king: its lid is at
    // 0.25, his at 0.55.
    body.both.draw(eye([0.056, 0.115], { size: [0.036, 0.044], lid: 0.25, mood: -14, lidPaint: 'gold' }))

    // This bone carries the whole king, with belly, arms, legs and beard, and not just his face.
    const head = body.bone('head', [0, 0.32, -0.02])
    head.add(ball([0, 0.43, -0.04], [0.22, 0.16, 0.2]), { paint: 'gold', melt: 0 })
    head.add(tube([0, 0.5, -0.03, 0.175], [0, 0.7, -0.02, 0.175]), { paint: 'gold', melt: 0.05 })
    // Only the shin dangles. The thigh is added to the head bone, so it stays on the seat while
    // the lower leg swings from the knee.
    const shin = head.both.bone('shin', [0.13, 0.34, 0.24]).loose(0.3)
    head.both.add(tube([0.1, 0.34, 0.08, 0.055], [0.17, 0.345, 0.25, 0.05]), { paint: 'gold', melt: 0.03 })
    shin.add(tube([0.17, 0.34, 0.27, 0.048], [0.205, 0.25, 0.31, 0.046]), { paint: 'gold', melt: 0.03 })
    shin.add(ball([0.215, 0.235, 0.345], [0.06, 0.045, 0.08], [16, 0, 0]), { paint: 'white', melt: 0.01 })
    shin.part(ball([0.218, 0.285, 0.385], 0.03), 'main', 60)

    const cap = head.bone('cap', [0, 0.74, -0.02]).loose(0.08)
    // Keeps the part of the ball above a plane that climbs towards the front, so the rim stays off
    // the king's face.
    cap.add(within(ball([0, 0.75, -0.04], [0.36, 0.25, 0.35]), half([0, 0.77, 0], [0, 1, -0.12]), 0.05), {
      melt: 0,
    })
    // The rim is tilted by 7 degrees, which matches the slope of 0.12 in the plane above. Change
    // one without the other and the cut edge shows.
    cap.add(fluted(ring([0, 0.765, -0.04], 0.32, 0.05, [-7, 0, 0]), 9, 0.018), { melt: 0.06 })
    for (const [x, y, z, size] of [
      [0.16, 0.88, 0.22, 0.06],
      [-0.2, 0.85, 0.22, 0.075],
      [0.31, 0.84, 0, 0.065],
      [-0.3, 0.86, -0.1, 0.06],
      [0.16, 0.87, -0.28, 0.075],
      [-0.1, 0.85, -0.33, 0.06],
      [0.02, 0.83, 0.32, 0.045],
    ] as const) {
      // Only `main` gives way to white, so a spot that reaches into the king's gold leaves it
      // alone.
      figure.restain('main', 'white', ball([x, y, z], size))
    }
    // Sits on the cap and therefore sinks and starts up with it.
    const crown = cap.bone('crown', [0, 0.96, -0.05]).loose(0.05)
    // The pairs are radius and height. The wall leans outward to 0.172 and then folds in to 0.12,
    // which gives the band a thick upper edge.
    const band = lathe(
      [
        [0.14, 0],
        [0.162, 0.005],
        [0.172, 0.07],
        [0.12, 0.075],
      ],
      { at: [0, 0.95, -0.05], sides: 18 },
    )
    crown.solid(band, 'gold')
    // Six points, at 0 to 300 degrees. Angle 0 looks to the front, since the sine goes into x and
    // the cosine into z.
    for (let angle = 0; angle < 360; angle += 60) {
      const [s, c] = [Math.sin(radians(angle)), Math.cos(radians(angle))]
      const point = lathe(
        [
          [0.058, 0],
          [0.01, 0.13],
        ],
        { at: [s * 0.132, 1, c * 0.132 - 0.05], sides: 6, turn: upTo([s * 0.25, 1, c * 0.25]) },
      )
      crown.solid(point, 'gold')
      // The pearl has to meet the tip of its point. Leaning out by 0.25 for each unit up, a point
      // of length 0.13 ends at radius 0.132 + 0.032 = 0.164 and height 1.126; the pearl sits at
      // 0.165 and 1.135.
      crown.part(ball([s * 0.165, 1.135, c * 0.165 - 0.05], 0.027), 'white', 50)
    }

    const beard = head.bone('beard', [0, 0.56, 0.13]).loose(0.2)
    // On a loose bone, so the beard lags behind when he nods; the moustache below stays with the
    // head.
    beard.add(
      tube([0, 0.545, 0.11, 0.075], [0, 0.46, 0.16, 0.085], [0, 0.37, 0.2, 0.055], [0.015, 0.3, 0.24, 0.02]),
      {
        paint: 'white',
        melt: 0.01,
      },
    )
    head.both.add(tube([0.015, 0.575, 0.16, 0.034], [0.09, 0.56, 0.16, 0.032], [0.16, 0.585, 0.12, 0.012]), {
      paint: 'white',
      melt: 0.01,
    })
    head.part(ball([0, 0.61, 0.165], [0.046, 0.038, 0.04]), 'gold', 80)

    const arm = head.both.bone('arm', [0.17, 0.5, 0])
    arm.add(tube([0.17, 0.5, 0, 0.045], [0.28, 0.44, 0.06, 0.045], [0.17, 0.41, 0.17, 0.052]), {
      paint: 'gold',
      melt: 0.02,
    })

    head.eyes([0.085, 0.665], { size: [0.048, 0.056], lid: 0.55, mood: -8, lidPaint: 'gold' })
  },
)
