/**
 * What a figure is modelled with: bones, and the volumes, hard parts and drawings that hang on them. All places are
 * given in the figure's own space, in rest pose, never relative to a bone. `bone.both` makes everything twice, on the
 * figure's left (+x) and mirrored on its right.
 */

import type { Drawing } from './draw.ts'
import { type EyeOptions, eye } from './eyes.ts'
import type { Mesh } from './mesh.ts'
import type { Paint } from './paint.ts'
import type { Turn } from './rotation.ts'
import { type Knot, type Shape, tube } from './shapes.ts'
import type { Vec } from './vector.ts'

export interface Look {
  /** Default: the main colour. */
  paint?: Paint
  /** Over which width the volume melts into those added before it. Default 0.05; 0 gives a crisp crease. */
  melt?: number
  /** Whether the skin of the volume follows the bone. Without it the bones' claims decide (see `hold`). Default true. */
  holds?: boolean
}

export interface BoneRecord {
  name: string
  at: Vec
  parent: BoneRecord | null
  /** Stands for two bones, `nameL` and `nameR`. */
  paired: boolean
  /** Only for bones that carry things: how the thing is turned. */
  turn?: Turn
  /** How much it lags behind its parent's moves; 0 not at all. */
  slack: number
}

interface Placed {
  bone: BoneRecord
  both: boolean
}
export interface Flesh extends Placed {
  kind: 'flesh' | 'hollow'
  shape: Shape
  melt: number
  paint: Paint
  /** False when claims say which bones the volume's skin follows. */
  holds: boolean
}
/** Skin that follows a bone although the bone has no volume there. */
export interface Claim extends Placed {
  kind: 'claim'
  shape: Shape
}
export interface Part extends Placed {
  kind: 'part'
  shape: Shape
  paint: Paint
  triangles: number
}
/** A finished mesh, used as it is. */
export interface Solid extends Placed {
  kind: 'solid'
  mesh: Mesh
  paint: Paint
}
export interface Drawn extends Placed {
  kind: 'drawn'
  drawing: Drawing
}
/** Colours the skin wherever it lies inside the shape. */
export interface Stain {
  shape: Shape
  paint: Paint
  /** Only skin that had this paint. */
  on?: Paint
  both: boolean
}

/** One welded skin with all that lies on it. */
export interface Skin {
  name: string
  /** Its own budget; without one it shares what the others leave. */
  triangles?: number
  pieces: (Flesh | Claim | Part | Solid | Drawn)[]
  stains: Stain[]
}

export class Sketch {
  readonly bones: BoneRecord[] = []
  readonly skins: Skin[] = []
  #skin: Skin = this.#open('Body')

  #open(name: string): Skin {
    const skin: Skin = { name, pieces: [], stains: [] }
    this.skins.push(skin)
    return skin
  }

  get skin(): Skin {
    return this.#skin
  }

  /** Everything made inside `model` becomes a mesh of its own, welded only within itself. */
  mesh(name: string, model: () => void, triangles?: number): void {
    const outer = this.#skin
    this.#skin = this.skins.find(skin => skin.name === name) ?? this.#open(name)
    if (triangles) this.#skin.triangles = triangles
    model()
    this.#skin = outer
  }

  /** Colours the skin wherever it lies inside one of the shapes; later stains cover earlier ones. */
  stain(paint: Paint, ...shapes: Shape[]): void {
    for (const shape of shapes) this.#skin.stains.push({ shape, paint, both: false })
  }

  /** Like `stain`, but only where the skin has the paint `on`. */
  restain(on: Paint, paint: Paint, ...shapes: Shape[]): void {
    for (const shape of shapes) this.#skin.stains.push({ shape, paint, on, both: false })
  }

  /** Stains that appear on both sides. */
  get both(): Pick<Sketch, 'stain' | 'restain'> {
    const { stains } = this.#skin
    return {
      stain: (paint, ...shapes) => {
        for (const shape of shapes) stains.push({ shape, paint, both: true })
      },
      restain: (on, paint, ...shapes) => {
        for (const shape of shapes) stains.push({ shape, paint, on, both: true })
      },
    }
  }

  bone(name: string, at: Vec, turn?: Turn): Bone {
    return addBone(this, null, false, name, at, turn)
  }
}

function addBone(
  sketch: Sketch,
  parent: BoneRecord | null,
  paired: boolean,
  name: string,
  at: Vec,
  turn?: Turn,
): Bone {
  const record: BoneRecord = { name, at, parent, paired, slack: 0, ...(turn && { turn }) }
  sketch.bones.push(record)
  return new Bone(sketch, record, paired)
}

export class Bone {
  constructor(
    readonly sketch: Sketch,
    readonly record: BoneRecord,
    private readonly twofold: boolean,
  ) {}

  /** The same bone, but all that is made through it appears on both sides. */
  get both(): Bone {
    return new Bone(this.sketch, this.record, true)
  }

  /** A bone that hangs on this one and turns about `at`. */
  bone(name: string, at: Vec, turn?: Turn): Bone {
    return addBone(this.sketch, this.record, this.twofold, name, at, turn)
  }

  /** Lets the bone lag behind and swing after every move: 0 is stiff, 1 dangles. */
  loose(slack = 0.5): this {
    this.record.slack = slack
    return this
  }

  /** Volumes that melt into the body. */
  add(shape: Shape, { paint = 'main', melt = 0.05, holds = true }: Look = {}): this {
    return this.#hang({ kind: 'flesh', shape, paint, melt, holds })
  }

  /** Takes a volume out of what was added before; the walls of the hole get its paint. */
  cut(shape: Shape, { paint = 'main', melt = 0.01 }: Look = {}): this {
    return this.#hang({ kind: 'hollow', shape, paint, melt, holds: false })
  }

  /**
   * A hard thing with a finer mesh of its own, which never melts or bends: teeth, claws, buckles. Only `restain`
   * changes its colour.
   */
  part(shape: Shape, paint: Paint = 'main', triangles = 120): this {
    return this.#hang({ kind: 'part', shape, paint, triangles })
  }

  /** A thing with edges, from `solids.ts`. */
  solid(mesh: Mesh, paint: Paint = 'main'): this {
    return this.#hang({ kind: 'solid', mesh, paint })
  }

  /** Lets the skin inside the shape follow this bone, as if the shape were one of its volumes. */
  hold(shape: Shape): this {
    return this.#hang({ kind: 'claim', shape })
  }

  /** Things drawn on the finished surface: eyes, mouths, spots. */
  draw(...drawings: (Drawing | Drawing[])[]): this {
    for (const drawing of drawings.flat()) this.#hang({ kind: 'drawn', drawing })
    return this
  }

  /**
   * A pair of eyes on bones of their own, `eyeL` and `eyeR`, so that clips can close them. `at` is the left one's place,
   * looked for from the front.
   */
  eyes([x, y]: readonly [x: number, y: number], options: EyeOptions): void {
    const [, , z] = this.record.at
    this.both.bone('eye', [x, y, z]).draw(eye([x, y], options))
  }

  /**
   * A tube with a bone in each of its spans, `name`, `name2`, `name3` and so on; returns them.
   * The last knot is the tip.
   */
  limb(name: string, knots: readonly Knot[], { paint = 'main', melt = 0.05 }: Look = {}): Bone[] {
    const bones: Bone[] = []
    let parent: Bone = this
    for (const [i, [x, y, z]] of knots.slice(0, -1).entries()) {
      parent = parent.bone(i === 0 ? name : `${name}${i + 1}`, [x, y, z])
      parent.hold(tube(knots[i]!, knots[i + 1]!))
      bones.push(parent)
    }
    bones[0]!.#hang({ kind: 'flesh', shape: tube(...knots), paint, melt, holds: false })
    return bones
  }

  #hang(piece: DistributedOmit<Flesh | Claim | Part | Solid | Drawn, keyof Placed>): this {
    this.sketch.skin.pieces.push({ ...piece, bone: this.record, both: this.twofold })
    return this
  }
}

type DistributedOmit<T, K extends PropertyKey> = T extends unknown ? Omit<T, K> : never
