/** The arenas with plants. */
import { createRng } from '../../../core/rng.ts'
import { mix, times } from '../../../engine/colour.ts'
import { lumpy, matrix } from '../../../engine/geometry.ts'
import { THREE } from '../../../engine/three.ts'
import { mossBoulder } from '../../../engine/vegetation.ts'
import { moving } from '../draft.ts'
import { leaves, WOOD } from '../furniture.ts'
import { block, type Prop, place } from '../parts.ts'
import {
  besideDoor,
  besideLeader,
  channel,
  lamp,
  onStands,
  onWalls,
  scattered,
  type Theme,
  tree,
} from './hall.ts'

/**
 * Like the other prop factories here, this only returns a function; nothing is drawn until `place`
 * hands it the parts to draw into. The stone's centre sits at half its radius, so its lower part
 * sinks into the floor.
 */
const boulder =
  (colour: number, moss: number, r = 1): Prop =>
  ({ leafy }) =>
    leafy.graft(mossBoulder(r, colour, moss), matrix(0, 0.5 * r, 0, 0, 1, 0, 1, 0.85, 1))

/** Hangs down a wall from `h` metres up. */
const ivy =
  (colour: number, h: number): Prop =>
  ({ leafy }) => {
    // The seed holds nothing but `h`, so two plants of equal height grow alike. Each leaf takes
    // six numbers from `next`, and adding or moving a call changes all leaves after it.
    const { next } = createRng(`ivy:${h}`)
    for (let i = 0; i < 9; i++) {
      // Multiples of 0.618 modulo 1 spread the lengths between half of `h` and all of it without a
      // visible pattern. With `h` = 5 the first three strands measure 2.5, 4.05 and 3.09 metres.
      const length = h * (0.5 + 0.5 * ((i * 0.618) % 1))
      // Leaves follow each other every 0.3 metres from the top down, so a strand of 2.5 metres
      // gets nine, the last of them 2.4 metres below the top.
      for (let k = 0; k * 0.3 < length; k++) {
        const foot = new THREE.Vector3(0.28 * (i - 4) + 0.2 * (next() - 0.5), h - 0.3 * k, 0.04)
        const up = new THREE.Vector3(0.3 * (next() - 0.5), -0.62, 0.16 + 0.16 * next())
        const side = new THREE.Vector3(0.3, 0.1 * (next() - 0.5), 0.1 * (next() - 0.5))
        const behind = foot.clone().setZ(-1)
        leafy.spray('leaves', times(colour, 0.75 + 0.4 * next()), foot, up, side, behind)
      }
    }
  }

const patch =
  (colour: number, r: number): Prop =>
  ({ solid }) => {
    const disc = new THREE.CircleGeometry(r, 9).rotateX(-Math.PI / 2)
    solid.add(disc, colour, matrix(0, 0.018, 0, 0, 0, 0, 1, 1, 0.7))
    // The lighter disc lies 6 millimetres above the darker one, since two discs at one height
    // would flicker through each other. Shifted by 0.1 `r` and shrunk to 0.6, it ends at 0.7 `r`
    // and stays inside the rim.
    solid.add(disc, times(colour, 1.14), matrix(0.1 * r, 0.024, 0, 0, 0.4, 0, 0.6, 1, 0.45))
  }

export const mossGarden: Theme = hall => {
  const { palette, d } = hall
  const moss = 0x6a9a4a
  channel(hall, 0x5f8f42)
  onStands(hall, 9, i => (i % 2 ? tree(hall, 'bush', 1.1) : tree(hall, 'oak', 0.62)))
  onWalls(hall, 6, 2.2, i => ivy(palette.grass, 5 + (i % 2)))
  besideLeader(hall, 1.3, () => boulder(palette.rock, moss, 1.4))
  besideDoor(hall, 1, () => boulder(palette.rock, moss))
  // Every fourth spot gets a tuft, which makes 7 tufts and 19 patches with radii from 0.5 to 0.9.
  // `tuft` is declared further down, which works because a theme runs only once the module has
  // loaded.
  scattered(hall, 26, i => (i % 4 ? patch(moss, 0.5 + 0.1 * (i % 5)) : tuft(palette.grass)))
  d.lamps.push({ x: 0, y: 7, z: -13, colour: 0xf2ffd0, power: 0.4, range: 12 })
}

const tuft =
  (colour: number): Prop =>
  ({ solid }) => {
    for (let i = 0; i < 7; i++) {
      // The blade is raised before it is tilted, so it leans from its foot and not from its
      // middle. Turning the blades by 0.9 each then fans the seven over one full circle, as 7 ×
      // 0.9 is about 2π.
      const blade = new THREE.ConeGeometry(0.035, 0.3 + 0.06 * (i % 3), 4).translate(0, 0.16, 0).rotateX(0.35)
      solid.add(blade, i % 2 ? colour : times(colour, 1.2), matrix(0, 0, 0, 0, 0.9 * i))
    }
  }

const paperLantern =
  (colour: number): Prop =>
  ({ solid, bright, lamps }) => {
    solid.cyl(0.012, 0.012, 1, 0x4a3030, 0, 0.9, 0.7, 4)
    bright.sphere(0.3, colour, 0, 0.2, 0.7, 1, 0.85, 1, 14)
    bright.cyl(0.2, 0.2, 0.3, mix(colour, 0xffffff, 0.4), 0, 0.2, 0.7, 14)
    // The sphere is flattened to 0.85 of its radius and so reaches from -0.055 to 0.455, just
    // where these two caps close it. Change them together.
    for (const y of [-0.06, 0.46]) solid.cyl(0.14, 0.14, 0.05, 0x5c3b3b, 0, y, 0.7, 12)
    // The bracket starts a little inside the wall and ends beyond 0.7, the distance at which cord
    // and lantern hang. It sits at 1.4, the cord's upper end.
    block(solid, 0.06, 0.06, 0.8, 0x5c3b3b, 0, 1.4, 0.36)
    lamps.push(lamp(colour, 0.5, 4, 0.2, 1.1))
  }

export const blossomPavilion: Theme = hall => {
  const lacquer = 0xb8443e
  channel(hall, 0xf6c8d6)
  onStands(hall, 7, i => (i % 2 ? tree(hall, 'bush', 0.9) : tree(hall, 'blossom', 0.72)))
  onWalls(hall, 8, 3.4, i => paperLantern(i % 2 ? 0xffd0a0 : 0xff9a9a))
  // a gate of lacquered beams around the leader's stage
  place(
    hall.d,
    ({ solid }) => {
      // The posts stand 8.2 to either side, so the lowest beam, 16.4 long, runs exactly from axis
      // to axis, while the upper two stick out by 1.3 and 2 metres.
      for (const side of [-1, 1]) solid.cyl(0.26, 0.32, 7, lacquer, 8.2 * side, 3.5, 0, 14)
      block(solid, 19, 0.5, 0.6, lacquer, 0, 7.1, 0)
      block(solid, 20.4, 0.24, 0.9, 0x4a3030, 0, 7.5, 0)
      block(solid, 16.4, 0.36, 0.4, lacquer, 0, 5.9, 0)
    },
    0,
    -18.9,
  )
  besideLeader(hall, 0.9, () => tree(hall, 'blossom', 0.9))
  besideDoor(hall, 0.9, () => tree(hall, 'blossom', 0.7))
  scattered(hall, 70, i => ({ solid }) => {
    // Stretched while still upright, then laid down, so the longer axis ends up along the floor.
    // The three petals of a spot share this one shape and differ in colour and position.
    const petal = new THREE.CircleGeometry(0.07 + 0.02 * (i % 3), 6).scale(1, 1.5, 1).rotateX(-Math.PI / 2)
    for (let k = 0; k < 3; k++)
      solid.add(
        petal,
        k % 2 ? 0xffd6e2 : 0xf49ab8,
        matrix(0.5 * Math.sin(i + 2 * k), 0.018, 0.5 * Math.cos(3 * k)),
      )
  })
}

/** A jar in which beetles sleep by day and glow by night. */
const beetleJar: Prop = ({ solid, bright, lamps }) => {
  solid.cyl(0.3, 0.32, 0.1, WOOD, 0, 0.05, 0, 14)
  solid.cyl(0.28, 0.28, 0.08, WOOD, 0, 0.86, 0, 14)
  // Steps of 2.4 radians, close to the golden angle, wind the beetles up in a spiral so that none
  // sits right above the one before. The highest is at 0.7, below the lid, and all stay within the
  // bars at radius 0.27.
  for (let i = 0; i < 5; i++)
    bright.sphere(
      0.06,
      0xd8ff8a,
      0.16 * Math.cos(2.4 * i),
      0.22 + 0.12 * i,
      0.16 * Math.sin(2.4 * i),
      1,
      0.8,
      1.3,
      8,
    )
  // The bars run from 0.08 to 0.84, so both ends vanish in the base and the lid. Six steps of 1.05
  // radians close the circle.
  for (let i = 0; i < 6; i++)
    solid.add(
      new THREE.BoxGeometry(0.02, 0.76, 0.02).translate(0.27, 0.46, 0),
      0x8a9a6a,
      matrix(0, 0, 0, 0, 1.05 * i),
    )
  lamps.push(lamp(0xd0ff90, 0.7, 3.5, 0.6))
}

/** A beetle cut from a hedge. */
const topiary: Prop = ({ solid, leafy }) => {
  const green = 0x3f7a3a
  solid.cyl(0.9, 1, 0.4, WOOD, 0, 0.2, 0, 16)
  leaves(leafy, 0.95, green, 0, 1.15, -0.1, 1)
  leaves(leafy, 0.5, times(green, 1.15), 0, 1, 0.9, 2)
  // The head points to +z, the side that the placing helpers turn towards the room. Each side gets
  // a feeler, an open arc of 2 radians, and three legs set 0.55 apart from front to back.
  for (const side of [-1, 1]) {
    solid.add(
      new THREE.TorusGeometry(0.35, 0.06, 6, 10, 2),
      times(green, 0.85),
      matrix(0.2 * side, 1.4, 1.1, 0, 1.4, 0.4),
    )
    for (let i = 0; i < 3; i++) leaves(leafy, 0.2, times(green, 0.9), 0.95 * side, 0.7, 0.5 - 0.55 * i, i)
  }
}

export const hedgeMaze: Theme = hall => {
  channel(hall, 0x3f6a34)
  // Building all three for each spot costs little, as `tree` just returns a function and only the
  // chosen one is drawn.
  onStands(hall, 11, i => [tree(hall, 'mushroom', 0.5), beetleJar, tree(hall, 'bush', 1)][i % 3])
  onWalls(hall, 6, 2.4, () => ivy(0x4c8a45, 5.4))
  besideLeader(hall, 1.3, () => topiary)
  besideDoor(hall, 0.9, () => tree(hall, 'mushroom', 0.7))
  scattered(hall, 24, i => patch(i % 3 ? 0x5a7a3a : 0x8a6a40, 0.45 + 0.08 * (i % 4)))
}

/** A trunk that carries the roof. */
const trunk =
  (leaf: number): Prop =>
  ({ solid, leafy }) => {
    solid.cyl(0.62, 0.95, 8.6, 0x7a5636, 0, 4.3, 0, 11, { shade: 0.3, jitter: 0.12 })
    // Steps of 1.26 radians are a fifth of a turn, so the five roots and the five clumps of leaves
    // share the same directions around the trunk. The clumps, 8 to 8.3 metres up, hide its top at
    // 8.6.
    for (let i = 0; i < 5; i++) {
      solid.add(
        new THREE.ConeGeometry(0.4, 1.9, 6).rotateZ(1.15).translate(0.85, 0.22, 0),
        0x6a4a2e,
        matrix(0, 0, 0, 0, 1.26 * i),
      )
      leaves(
        leafy,
        1.5,
        times(leaf, 0.85 + 0.1 * (i % 3)),
        1.7 * Math.cos(1.26 * i),
        8 + 0.3 * (i % 2),
        1.7 * Math.sin(1.26 * i),
        i,
      )
    }
  }

const hangingNest: Prop = ({ solid, bright, lamps }) => {
  solid.cyl(0.02, 0.02, 2, 0x6a4a2c, 0, 1.6, 1, 4)
  solid.add(
    lumpy(new THREE.SphereGeometry(0.5, 14, 10), 0.2, 2),
    0x9a7a48,
    matrix(0, 0.2, 1, 0, 0, 0, 1, 1.15, 1),
    { jitter: 0.25 },
  )
  // The nest's front lies at about 1 + 0.5 = 1.5, so the lit opening at 1.52 shows just before it.
  // A circle faces +z by itself and needs no turn.
  bright.add(new THREE.CircleGeometry(0.2, 14), 0xffe6a0, matrix(0, 0.16, 1.52))
  block(solid, 0.12, 0.12, 1.2, 0x6a4a2c, 0, 2.6, 0.5)
  lamps.push(lamp(0xffe09a, 0.6, 4, 0.2, 1.7))
}

export const treetops: Theme = hall => {
  const { palette } = hall
  channel(hall, 0x94744c)
  onStands(hall, 9, i => tree(hall, i % 2 ? 'bush' : 'oak', i % 2 ? 1.2 : 0.56))
  onWalls(hall, 6, 4.2, () => hangingNest)
  besideLeader(hall, 1.1, () => trunk(palette.grass))
  besideDoor(hall, 1.1, () => trunk(palette.grass2))
  // `scattered` sends multiples of three to the two ends of the hall, so `palette.grass` leaves
  // gather there and the other two colours lie along the channels.
  scattered(hall, 46, i => ({ solid }) => {
    const leaf = new THREE.CircleGeometry(0.13, 7).scale(0.6, 1.3, 1).rotateX(-Math.PI / 2)
    solid.add(leaf, [palette.grass, palette.grass2, 0xd8b04a][i % 3]!, matrix(0, 0.018, 0))
  })
}

const reeds: Prop = ({ solid }) => {
  for (let i = 0; i < 9; i++) {
    const h = 0.9 + 0.3 * (i % 4)
    // The distance from the middle grows with `i`, from 0 to 0.44 metres, which makes a loose
    // spiral with the first stem at its centre.
    const [x, z] = [0.5 * Math.cos(2.4 * i) * (i / 9), 0.5 * Math.sin(2.4 * i) * (i / 9)]
    solid.add(
      new THREE.CylinderGeometry(0.012, 0.02, h, 4),
      0x7a8a4a,
      matrix(x, h / 2, z, 0.06 * Math.sin(i), 0, 0.08 * Math.cos(i)),
    )
    if (i % 2) solid.cyl(0.045, 0.045, 0.22, 0x6a4a30, x, h, z, 7)
  }
}

export const mist: Theme = hall => {
  const { d } = hall
  channel(hall, 0x5a8a72, 0.35)
  onStands(hall, 9, i => [tree(hall, 'willow', 0.55), reeds, tree(hall, 'dead', 0.75), reeds][i % 4])
  besideLeader(hall, 1, () => tree(hall, 'dead', 1.2))
  besideDoor(hall, 1.2, () => tree(hall, 'willow', 0.6))
  scattered(hall, 18, i => patch(i % 2 ? 0x4a5a44 : 0x5f6e4e, 0.6))
  // banks of mist over the floor, thickest at the walls
  for (let i = 0; i < 14; i++) {
    const side = i % 2 ? 1 : -1
    // `i % 3` sets distance and height together: a bank 9.8 metres from the middle floats at 0.35,
    // one at 11.8 at 0.85, so the mist rises towards the stands.
    place(d, bank(2.6 + 0.5 * (i % 4)), side * (9.8 + (i % 3)), -17 + 2.6 * i, 0, 0.35 + 0.25 * (i % 3))
  }
  for (let i = 0; i < 8; i++) {
    const side = i % 2 ? 1 : -1
    const wisp = moving(d, ({ bright, haze }) => {
      bright.sphere(0.09, 0xd8ffe0, 0, 0, 0, 1, 1.3, 1, 10)
      haze.sphere(0.26, 0x1c3a28, 0, 0, 0, 1, 1.2, 1, 12)
    })
    // The lamp stays at the wisp's resting place and doesn't follow it. The wisp strays at most
    // 0.5, 0.3 and 0.8 metres along the three axes, well within the range of 4.
    d.lamps.push({ x: 10 * side, y: 1.5, z: -14 + 4 * i, colour: 0xa8ffc8, power: 0.7, range: 4 })
    // The position is worked out afresh from `t` and never added up, so skipped frames do no harm.
    // `i` shifts the phases, which keeps the eight wisps from swaying in step.
    d.place.animators.push(t => {
      wisp.position.set(
        10 * side + 0.5 * Math.sin(0.6 * t + i),
        1.6 + 0.3 * Math.sin(1.1 * t + 2 * i),
        -14 + 4 * i + 0.8 * Math.cos(0.4 * t + i),
      )
    })
  }
}

/** Fades towards its edge. */
const bank =
  (r: number): Prop =>
  ({ haze }) => {
    const disc = new THREE.CircleGeometry(r, 20).rotateX(-Math.PI / 2)
    // A new array is all zeros, so every corner starts out black. Only the first one, which in a
    // `CircleGeometry` is the centre, gets a colour, and the blend between centre and rim makes
    // the fade.
    const colours = new Float32Array(disc.getAttribute('position').count * 3)
    colours.set([0.2, 0.24, 0.21])
    haze.add(
      disc.setAttribute('color', new THREE.BufferAttribute(colours, 3)),
      null,
      matrix(0, 0, 0, 0, 0, 0, 0.6, 1, 1.2),
    )
  }
