/** Trees, rocks, flowers, ponds, grass, and the hills around the land. */
import type { TypeId } from '../data/moves.ts'
import { type HABITATS, PONDS, type Pond } from '../data/places.ts'
import type { Sketch } from './sketch.ts'
import { THREE } from './three.ts'

/**
 * The order matters: the first two kinds of tree take the first three greens, and the round crown
 * takes the last.
 */
const LEAVES = [0x3f925f, 0x50985a, 0x3a8665, 0x74a75b] as const

/** Its kind follows from where it stands. */
export function tree(s: Sketch, x: number, z: number): void {
  s.cylinder(0, 1.65, 0, [0.27, 0.44, 3.3], 0x785a44)
  // Without the absolute value, negative remainders would all end up in the last branch. At x 3
  // and z -2 the sum is 29, which leaves 2: a round crown. The position serves for this choice
  // alone, since the sketch already stands there.
  const kind = Math.floor(Math.abs(17 * x + 11 * z)) % 3
  if (kind === 0) {
    for (let j = 0; j < 3; j++) {
      s.ball((j - 1) * 0.58, 3.4 + 0.5 * (j % 2), 0.35 * (j % 2), 1.18, LEAVES[j]!, {
        scale: [1.05, 0.83, 1.03],
      })
    }
  } else if (kind === 1) {
    // The cones are 2 metres high but only 0.96 apart, so each one hides the tip of the one below.
    for (let j = 0; j < 3; j++) {
      s.cone(0, 2.7 + 0.96 * j, 0, [1.65 - 0.28 * j, 2, 8], LEAVES[j]!, { turn: [0, 0.3 * j, 0] })
    }
  } else {
    s.ball(0, 3.45, 0, 1.7, LEAVES[3], { scale: [1, 0.76, 1] })
    for (let j = 0; j < 5; j++) {
      const a = (2 * Math.PI * j) / 5
      s.ball(Math.sin(a) * 1.13, 3.3, Math.cos(a) * 1.1, 0.65, LEAVES[j % 4]!)
    }
  }
}

/**
 * The stones stand one metre from the middle and are 0.9 to 1.5 in radius, so they merge into one
 * clump. Nothing is random: formations differ only by the place and scale of the sketch.
 */
export function rockFormation(s: Sketch): void {
  for (let i = 0; i < 4; i++) {
    const stone = new THREE.DodecahedronGeometry(0.9 + 0.3 * (i % 3))
    s.shape(
      stone,
      Math.sin(1.8 * i),
      0.5 + 0.15 * (i % 2),
      Math.cos(1.8 * i),
      i % 2 === 0 ? 0x697b85 : 0x88939a,
      {
        turn: [0.2 * i, 0.45 * i, 0.14 * i],
      },
    )
  }
}

export function flowerBed(s: Sketch, color: number): void {
  for (let i = 0; i < 9; i++) {
    const a = 2.399 * i
    // The square root spaces the flowers evenly over the bed instead of crowding the middle; the
    // last one stands about 1.4 metres out.
    const d = 0.35 + 0.38 * Math.sqrt(i)
    s.cylinder(d * Math.sin(a), 0.17, d * Math.cos(a), [0.04, 0.05, 0.34], 0x4d9255)
    s.ball(d * Math.sin(a), 0.39, d * Math.cos(a), 0.15, i === 0 || i === 3 ? 0xffe18b : color)
  }
}

/** The sand and reeds of a pond. Its water is see-through. */
export function shore(s: Sketch, { rx, rz }: Pond): void {
  // The scale works before the turn, so its second number stretches what ends up along z. With rx
  // 5 the sand reaches from 4.4 to 5.65 metres, and its inner part shows through the water, which
  // ends at 5.
  s.shape(new THREE.RingGeometry(0.88, 1.13, 48), 0, 0.04, 0, 0xe9cc9c, {
    turn: [-Math.PI / 2, 0, 0],
    scale: [rx, rz, 1],
  })
  for (let i = 0; i < 13; i++) {
    const a = (2 * Math.PI * i) / 13
    s.cylinder(1.06 * rx * Math.cos(a), 0.42, 1.06 * rz * Math.sin(a), [0.04, 0.06, 0.8], 0x648f56, {
      turn: [0, 0, 0.25 * Math.sin(a)],
    })
  }
}

/**
 * All ponds share one circle of radius 1 and one material. The circle itself is laid flat, so here
 * the depth is the third number of the scale, unlike in the sand.
 */
export function water(): THREE.Group {
  const surface = new THREE.CircleGeometry(1, 40).rotateX(-Math.PI / 2)
  const material = new THREE.MeshStandardMaterial({
    color: 0x418caa,
    metalness: 0.1,
    roughness: 0.27,
    transparent: true,
    opacity: 0.89,
  })
  const ponds = new THREE.Group()
  for (const { x, z, rx, rz } of PONDS) {
    const pond = new THREE.Mesh(surface, material)
    pond.position.set(x, 0.06, z)
    pond.scale.set(rx, 1, rz)
    ponds.add(pond)
  }
  return ponds
}

const GREENS: Partial<Record<TypeId, number>> = { feuer: 0x7f9e3c, gestein: 0x5d9a62, flug: 0x58b06a }

/** One patch of tall grass, in which wild creatures live. */
export function tallGrass(s: Sketch, { x, z, type }: (typeof HABITATS)[number]): void {
  for (let blade = 0; blade < 42; blade++) {
    // Offsets within a square of 14 metres around the habitat, drawn anew each time the land is
    // built.
    const dx = Math.random() * 14 - 7
    const dz = Math.random() * 14 - 7
    // The ponds are given in coordinates of the land, hence x and z are added here but not when
    // drawing. That fits as long as the sketch is neither turned nor scaled. Dividing by the radii
    // puts the water's edge at 1: with rx 5, a blade 5.4 metres east of the middle gives 1.08 and
    // is left out.
    const isWet = PONDS.some(
      pond => Math.hypot((x + dx - pond.x) / pond.rx, (z + dz - pond.z) / pond.rz) < 1.1,
    )
    if (isWet) continue
    // a tuft of three, each leaning its own way
    for (let k = 0; k < 3; k++) {
      // Between 0.7 and 1.4 metres; a cone is centred on its point, so half the height sets its
      // foot near the ground.
      const height = 0.7 + 0.7 * Math.random()
      const angle = Math.random() * 6
      s.cone(
        dx + 0.2 * Math.cos(angle),
        height / 2,
        dz + 0.2 * Math.sin(angle),
        [0.17, height, 3],
        GREENS[type] ?? 0x2e9e58,
        {
          turn: [0.22 * Math.sin(angle), angle, -0.22 * Math.cos(angle)],
        },
      )
    }
  }
}

const BLOSSOMS = [0xffdc72, 0xfc9aa3, 0xffffff, 0xbc94ee]

/** Three hundred flowers in two draws. None grows on the two main roads. */
export function flowers(): THREE.Group {
  const count = 300
  const material = new THREE.MeshStandardMaterial({ roughness: 1 })
  const stems = new THREE.InstancedMesh(new THREE.CylinderGeometry(0.052, 0.06, 0.44, 5), material, count)
  const blossoms = new THREE.InstancedMesh(new THREE.SphereGeometry(0.18, 7, 5), material, count)
  // Matrix and colour are reused for every flower, because setting an instance copies their
  // numbers.
  const place = new THREE.Matrix4()
  const color = new THREE.Color()
  for (let i = 0; i < count; i++) {
    // The road is 4.5 metres wide to either side of x 0: a flower at 2 moves to 8, one at -1 to
    // -7.
    const x = awayFrom(0, 5, 6, Math.random() * 120 - 60)
    const z = awayFrom(-18, 4, 5, Math.random() * 120 - 60)
    stems.setMatrixAt(i, place.makeTranslation(x, 0.22, z))
    stems.setColorAt(i, color.setHex(0x418a49))
    blossoms.setMatrixAt(i, place.makeTranslation(x, 0.48, z))
    blossoms.setColorAt(i, color.setHex(BLOSSOMS[i % BLOSSOMS.length]!))
  }
  return new THREE.Group().add(stems, blossoms)
}

/**
 * Pushes a value out of the strip, to the side on which it already lies; the exact middle goes up.
 * `by` must be no less than `least`, or a value near the middle would stay inside.
 */
function awayFrom(middle: number, least: number, by: number, value: number): number {
  if (Math.abs(value - middle) >= least) return value
  return value < middle ? value - by : value + by
}

/** They close the valley, so that nobody sees where the land ends. */
export function hills(s: Sketch): void {
  for (let i = 0; i < 34; i++) {
    const a = (2 * Math.PI * i) / 34
    // Between 83 and 108 metres out, while the grass reaches 120 metres from the middle.
    // Neighbours stand roughly 17 metres apart and are 30 or more wide, so they overlap.
    const far = 92 + 9 * Math.sin(5 * a) + 7 * (i % 2)
    const height = 9 + 4 * Math.sin(3 * a + 1) + 3 * (i % 3)
    s.ball(Math.sin(a) * far, -2, Math.cos(a) * far, 1, i % 2 === 0 ? 0x5f9d66 : 0x6dab6c, {
      scale: [17, height, 15],
    })
  }
}
