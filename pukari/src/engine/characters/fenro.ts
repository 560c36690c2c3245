/** The fox hero: one jointed rig for the figure that players choose and for the creature of the same name. */
import { markShared } from '../dispose.ts'
import { Builder, matrix } from '../geometry.ts'
import { glowMaterial, toonVertexMaterial } from '../materials.ts'
import { THREE } from '../three.ts'
import { Character, type Dims, type Rig } from './character.ts'
import { type Figure, figureFactories } from './figure.ts'
import { joint } from './joints.ts'
import { shadowDisc } from './shadow-disc.ts'
import { Skin } from './skin.ts'

const FUR = 0xff8a22
const DARK_FUR = 0xe06a14
const CREAM = 0xfff2dc
const LEATHER = 0x7e4e2c
const TROUSERS = 0x5a4234
const DARK = 0x2a1e1a
const SCARF = 0x2f9a45
const BRONZE = 0xb98a4a
const PATCH = 0xb82a2a
const EYES = 0x1fc84a
const STEEL = 0xd5dde6
const CRYSTAL = 0x3a8cff
const GLOW = 0x6ab4ff
const BLACK = 0x0a0a10
const WHITE = 0xffffff

const SIDES = [
  ['L', 1],
  ['R', -1],
] as const

type Triple = readonly [x: number, y: number, z: number]

/** Made once; every piece is one of them, scaled and placed. */
function makeShapes() {
  return {
    ball: markShared(new THREE.SphereGeometry(1, 12, 8)),
    bead: markShared(new THREE.SphereGeometry(1, 8, 5)),
    rod: markShared(new THREE.CylinderGeometry(1, 1, 1, 12)),
    cone: markShared(new THREE.ConeGeometry(1, 1, 7)),
    box: markShared(new THREE.BoxGeometry(1, 1, 1)),
    ring: markShared(new THREE.TorusGeometry(1, 0.3, 5, 16)),
  }
}
let shapes: ReturnType<typeof makeShapes> | undefined

/** Balls below this radius get by with fewer corners. */
const SMALL = 0.08

class Sculptor {
  readonly builder = new Builder()

  add(
    shape: keyof ReturnType<typeof makeShapes>,
    [sx, sy, sz]: Triple,
    [x, y, z]: Triple,
    colour: number,
    [rx, ry, rz]: Triple = [0, 0, 0],
  ): this {
    shapes ??= makeShapes()
    const geometry = shape === 'ball' && Math.max(sx, sy) < SMALL ? shapes.bead : shapes[shape]
    this.builder.add(geometry, colour, matrix(x, y, z, rx, ry, rz, sx, sy, sz))
    return this
  }

  /** A ring that lies flat. */
  flatRing(size: number, at: Triple, colour: number): this {
    return this.add('ring', [size, size, size], at, colour, [Math.PI / 2, 0, 0])
  }
}

/** Receives each part once, with the joint that it hangs on. */
export type HangPart = (part: Builder, joint: THREE.Object3D) => void

export interface FenroBones extends Rig {
  readonly handL: THREE.Object3D
  readonly handR: THREE.Object3D
  readonly earL: THREE.Object3D
  readonly earR: THREE.Object3D
  readonly tail: THREE.Object3D
}

export interface FenroRig {
  readonly root: THREE.Group
  /** Scales everything but the root. */
  readonly fig: THREE.Group
  readonly bones: FenroBones
  /** `legLen` is not scaled: it is where the hips stand inside `fig`. */
  readonly dims: Dims
}

const LEG_LENGTH = 0.58

export function buildFenroRig(hang: HangPart, { scale = 0.9 } = {}): FenroRig {
  const root = new THREE.Group()
  root.name = 'fenro'
  const fig = new THREE.Group()
  fig.scale.setScalar(scale)
  root.add(fig)
  const bones = joints(fig)

  for (const [letter, side] of SIDES) {
    hang(thigh(side), bones[`thigh${letter}`])
    hang(boot(), bones[`knee${letter}`])
  }
  hang(trunk(), bones.torso)
  for (const [letter] of SIDES) {
    hang(upperArm(), bones[`arm${letter}`])
    hang(foreArm(), bones[`elbow${letter}`])
  }
  hang(head(), bones.head)
  hang(ear(), bones.earL)
  hang(ear(), bones.earR)
  hang(eyes(), bones.eyes)
  hang(tail(), bones.tail)

  const glow = new THREE.Mesh(new THREE.SphereGeometry(0.045, 8, 6), crystalGlow())
  glow.position.set(0.06, 0.4, 0.22)
  bones.torso.add(glow)
  return { root, fig, bones, dims: { s: scale, legLen: LEG_LENGTH, stoop: 0, headR: 0.29 * scale } }
}

let glowing: THREE.Material | undefined
const crystalGlow = () => (glowing ??= markShared(glowMaterial(GLOW, 0.9)))

function joints(fig: THREE.Group): FenroBones {
  const hips = joint(fig, 'hips', 0, LEG_LENGTH)
  const torso = joint(hips, 'torso')
  const neck = joint(torso, 'neck', 0, 0.7)
  const head = joint(neck, 'head', 0, 0.05)
  const limbs = ([letter, side]: (typeof SIDES)[number]) => {
    const thigh = joint(hips, `thigh${letter}`, 0.15 * side)
    const arm = joint(torso, `arm${letter}`, 0.32 * side, 0.44)
    const elbow = joint(arm, `elbow${letter}`, 0, -0.24)
    const ear = joint(head, `ear${letter}`, 0.17 * side, 0.2, -0.02)
    ear.rotation.set(-0.05, 0, -0.3 * side)
    return {
      thigh,
      knee: joint(thigh, `knee${letter}`, 0, -0.27),
      arm,
      elbow,
      hand: joint(elbow, `hand${letter}`, 0, -0.22, 0.03),
      ear,
    }
  }
  const left = limbs(SIDES[0])
  const right = limbs(SIDES[1])
  const tail = joint(hips, 'tail', 0, 0.04, -0.2)
  tail.rotation.x = 0.55
  const mouth = new THREE.Mesh(
    new THREE.SphereGeometry(0.045, 8, 6),
    new THREE.MeshBasicMaterial({ color: 0x3a1a1a }),
  )
  mouth.position.set(0, -0.125, 0.36)
  mouth.scale.set(1.4, 0.3, 0.5)
  head.add(mouth)
  return {
    hips,
    torso,
    neck,
    head,
    mouth,
    eyes: joint(head, 'eyes', 0, 0.03, 0.25),
    tail,
    armL: left.arm,
    armR: right.arm,
    elbowL: left.elbow,
    elbowR: right.elbow,
    handL: left.hand,
    handR: right.hand,
    thighL: left.thigh,
    thighR: right.thigh,
    kneeL: left.knee,
    kneeR: right.knee,
    earL: left.ear,
    earR: right.ear,
  }
}

function thigh(side: number): Builder {
  const part = new Sculptor()
    .add('ball', [0.14, 0.17, 0.14], [0, -0.11, 0], FUR)
    .add('ball', [0.158, 0.2, 0.16], [0, -0.12, 0], TROUSERS)
    .add('rod', [0.125, 0.1, 0.125], [0, -0.24, 0], TROUSERS)
  if (side > 0) part.add('ball', [0.045, 0.085, 0.065], [0.124, -0.11, 0.04], PATCH)
  return part.builder
}

const boot = (): Builder =>
  new Sculptor()
    .add('rod', [0.125, 0.1, 0.125], [0, -0.02, 0], TROUSERS)
    .add('rod', [0.108, 0.17, 0.108], [0, -0.13, 0], LEATHER)
    .add('ball', [0.12, 0.06, 0.12], [0, -0.03, 0], LEATHER)
    .add('ball', [0.125, 0.085, 0.215], [0, -0.23, 0.07], LEATHER)
    .add('ball', [0.11, 0.075, 0.13], [0, -0.23, 0.2], LEATHER)
    .add('box', [0.13, 0.03, 0.24], [0, -0.285, 0.08], DARK)
    .flatRing(0.112, [0, -0.06, 0], BRONZE)
    .add('ball', [0.075, 0.045, 0.05], [0, -0.23, 0.24], BRONZE).builder

function trunk(): Builder {
  const part = new Sculptor()
    .add('ball', [0.235, 0.3, 0.19], [0, 0.28, 0], FUR)
    .add('ball', [0.17, 0.22, 0.13], [0, 0.26, 0.11], CREAM)
    .add('ball', [0.27, 0.17, 0.22], [0, 0.08, -0.01], TROUSERS)
    .add('ball', [0.265, 0.18, 0.215], [0, 0.16, -0.005], LEATHER)
    .add('box', [0.05, 0.55, 0.025], [0, 0.35, 0.2], LEATHER, [0, 0, 0.55])
    .add('ring', [0.25, 0.2, 0.12], [0, 0.04, 0], LEATHER, [Math.PI / 2, 0, 0])
    .add('box', [0.07, 0.07, 0.03], [0, 0.04, 0.22], LEATHER)
    .add('box', [0.045, 0.05, 0.02], [0, 0.04, 0.24], BRONZE)
    .add('box', [0.13, 0.17, 0.09], [0.29, 0.02, -0.03], LEATHER)
    .add('box', [0.04, 0.05, 0.02], [0.29, 0.02, 0.02], BRONZE)
    .add('ball', [0.03, 0.03, 0.02], [0.06, 0.4, 0.215], CRYSTAL)
    .add('ring', [0.22, 0.2, 0.2], [0, 0.495, 0.01], SCARF, [Math.PI / 2, 0, 0])
    .add('ball', [0.09, 0.075, 0.07], [0.06, 0.45, 0.2], SCARF)
    .add('box', [0.17, 0.48, 0.02], [-0.12, 0.27, -0.27], SCARF, [-0.42, 0, 0.12])
    .add('box', [0.13, 0.32, 0.02], [-0.02, 0.33, -0.25], SCARF, [-0.32, 0, -0.1])
  sword(part)
  return part.builder
}

/** Across the back, its grip over the left shoulder. */
function sword(part: Sculptor): void {
  const lean = -0.85
  const along = (way: number): Triple => [-0.02 - Math.sin(lean) * way, 0.26 + Math.cos(lean) * way, -0.27]
  const turn: Triple = [0, 0, lean]
  part
    .add('box', [0.06, 0.78, 0.014], along(0), STEEL, turn)
    .add('box', [0.012, 0.74, 0.018], along(0), 0x9aa6b4, turn)
    .add('box', [0.2, 0.04, 0.05], along(0.4), BRONZE, turn)
    .add('rod', [0.024, 0.15, 0.024], along(0.49), LEATHER, turn)
    .add('ball', [0.035, 0.035, 0.035], along(0.58), BRONZE)
}

const upperArm = (): Builder =>
  new Sculptor()
    .add('ball', [0.085, 0.15, 0.085], [0, -0.12, 0], FUR)
    .add('ball', [0.125, 0.1, 0.125], [0, 0.02, 0], LEATHER).builder

function foreArm(): Builder {
  const part = new Sculptor()
    .add('ball', [0.08, 0.1, 0.08], [0, -0.04, 0], FUR)
    .add('rod', [0.1, 0.085, 0.1], [0, -0.09, 0], LEATHER)
    .add('ball', [0.105, 0.045, 0.105], [0, -0.03, 0], LEATHER)
    .flatRing(0.105, [0, -0.04, 0], BRONZE)
    .add('ball', [0.095, 0.1, 0.105], [0, -0.19, 0.01], DARK)
  const fingers: readonly Triple[] = [
    [-0.05, -0.26, 0.07],
    [0, -0.27, 0.08],
    [0.05, -0.26, 0.07],
  ]
  for (const at of fingers) part.add('ball', [0.035, 0.04, 0.045], at, DARK)
  return part.builder
}

function head(): Builder {
  const part = new Sculptor()
    .add('ball', [0.32, 0.285, 0.295], [0, 0, 0], FUR)
    .add('ball', [0.15, 0.115, 0.17], [0, -0.075, 0.26], CREAM)
    .add('ball', [0.085, 0.06, 0.1], [0, -0.15, 0.3], CREAM)
    .add('ball', [0.05, 0.038, 0.042], [0, -0.04, 0.425], DARK)
    .add('ball', [0.012, 0.008, 0.008], [-0.012, -0.025, 0.455], 0x6a5a58)
  for (const [, k] of SIDES) {
    part
      .add('ball', [0.07, 0.05, 0.07], [0.2 * k, -0.14, 0.12], FUR, [0, 0, -0.6 * k])
      .add('cone', [0.075, 0.2, 0.075], [0.27 * k, -0.1, 0.08], CREAM, [0, 0, -1.95 * k])
      .add('cone', [0.06, 0.17, 0.06], [0.25 * k, -0.17, 0.05], CREAM, [0, 0, -2.4 * k])
      .add('box', [0.09, 0.014, 0.022], [0.13 * k, 0.165, 0.245], DARK, [0, 0, -0.1 * k])
      .add('ball', [0.098, 0.02, 0.045], [0.128 * k, 0.142, 0.255], DARK, [0, 0, 0.12 * k])
  }
  for (let i = 0; i < 9; i++) {
    const a = 0.3 * (i - 4)
    const r = Math.abs(i - 4)
    part.add(
      'cone',
      [0.075, 0.27 - 0.014 * r, 0.075],
      [0.15 * Math.sin(a), 0.26 - 0.012 * r, 0.09 * Math.cos(a) - 0.01],
      DARK_FUR,
      [-0.42 + 0.05 * r, 0, -0.9 * a],
    )
  }
  return part.builder
}

const ear = (): Builder =>
  new Sculptor()
    .add('cone', [0.145, 0.5, 0.1], [0, 0.22, 0], FUR)
    .add('cone', [0.09, 0.38, 0.05], [0, 0.2, 0.05], CREAM)
    .add('cone', [0.046, 0.14, 0.036], [0, 0.42, 0], LEATHER).builder

function eyes(): Builder {
  const part = new Sculptor()
  for (const [, side] of SIDES) {
    const x = 0.128 * side
    part
      .add('ball', [0.088, 0.108, 0.055], [x, 0.005, -0.015], WHITE)
      .add('ball', [0.07, 0.092, 0.04], [x, 0, 0.012], EYES)
      .add('ball', [0.034, 0.06, 0.022], [x, -0.002, 0.037], BLACK)
      .add('ball', [0.017, 0.017, 0.012], [x - 0.02, 0.038, 0.05], WHITE)
      .add('ball', [0.009, 0.009, 0.008], [x + 0.022, -0.04, 0.052], WHITE)
  }
  return part.builder
}

function tail(): Builder {
  const part = new Sculptor()
  const frame = new THREE.Matrix4()
  const onwards = matrix(0, 0.02, -0.24, 0.2)
  const rings = [
    [0.12, FUR],
    [0.19, FUR],
    [0.245, DARK_FUR],
    [0.265, CREAM],
    [0.225, CREAM],
  ] as const
  shapes ??= makeShapes()
  for (const [i, [r, colour]] of rings.entries()) {
    if (i > 0) frame.multiply(onwards)
    part.builder.add(shapes.ball, colour, frame.clone().multiply(matrix(0, 0, -0.12, 0, 0, 0, r, r, 1.5 * r)))
  }
  return part.builder
}

/** The figure that players choose. */
export function createFenro(outline: boolean): Figure {
  const parts: [THREE.BufferGeometry, THREE.Object3D][] = []
  const { root, bones, dims } = buildFenroRig((part, joint) => parts.push([part.build(), joint]), {
    scale: 0.8,
  })
  const skin = new Skin(root)
  for (const [part, joint] of parts) skin.add(joint, part, null)
  skin.wear({ material: toonVertexMaterial(), outline })
  root.add(shadowDisc(0.34))
  return new Character(root, bones, dims)
}

figureFactories.set('fenro', (_look, { outline = false }) => createFenro(outline))
