/** A cave: rocks in the dark, crystals that glow, and daylight at the way out. */

import { own } from '../../core/lookup.ts'
import { createRng } from '../../core/rng.ts'
import { chestModel } from '../../engine/buildings.ts'
import { mix, times } from '../../engine/colour.ts'
import { type Builder, lumpy, matrix } from '../../engine/geometry.ts'
import { envMaterial, waterMaterial } from '../../engine/materials.ts'
import { wallTexture } from '../../engine/textures.ts'
import { THREE } from '../../engine/three.ts'
import { type Draft, draft, type Visit } from './draft.ts'
import { viewFor } from './openings.ts'
import { block, gradient, type Prop, place } from './parts.ts'
import { surface } from './room.ts'

const COLOURS: Readonly<Record<string, number>> = {
  Flüsterhöhle: 0x73dded,
  Bernsteingrotte: 0xffc072,
  Kristallgrotte: 0xae96fa,
  Mondhöhle: 0x98e5cf,
}
const ROCKS = [0x5a5f6a, 0x4a4f5a, 0x6a6a72]
/** Metres from the middle to the rocks around. */
const FREE = 18.5
/** Half the width of the way out, which leaves the round at this depth. */
const PASSAGE = { x: 2.5, z: 15 }

const PILLARS = [
  [-8, -6],
  [7, -9],
  [10, 6],
  [-10, 8],
  [0, -14],
  [-14, -12],
] as const
const CRYSTALS = [
  [-14, 2],
  [12, -4],
  [2, 12],
] as const
const POOL = { x: 10.5, z: -13, r: 3 }

export function cave(visit: Visit): Draft {
  const { id, region, save } = visit
  const name = region.cave ?? 'Höhle'
  const colour = own(COLOURS, name) ?? 0x73dded
  const d = draft('cave', id, 44, 44, 10)
  const { place: hollow, solid } = d
  const { grid, group, interact, animators } = hollow
  hollow.dark = true
  d.exposure = { base: 1.1, full: 2.6 }
  d.material = envMaterial({ kind: 'rock', scale: 0.8, strength: 0.4 })
  d.floor = surface(ground(), wallTexture(0x5a5f6a, 'stone'))

  addWalls(solid, createRng(`cave:${id}`))
  grid.dyn.push((x, z) => Math.hypot(x, z) > FREE && !(Math.abs(x) < PASSAGE.x && z > PASSAGE.z))
  for (const [i, [x, z]] of PILLARS.entries()) {
    place(d, pillar(i), x, z)
    grid.block(x, z, 1.8, 1.8)
  }
  for (const [i, [x, z]] of CRYSTALS.entries())
    addCrystal(d, name, colour, i, x, z, save?.found[`crystal:${name}:${i}`] === true)

  const chestKey = `cave:${id}`
  const chest = chestModel(save?.chests[chestKey] === true)
  chest.position.set(-15, 0, -4)
  chest.rotation.y = Math.PI / 2
  group.add(chest)
  grid.block(-15, -4, 0.6, 0.6)
  place(d, crack(colour), 0, -5.2)
  grid.block(0, -5.2, 1, 0.6)

  addPool(d)
  for (let i = 0; i < 26; i++) {
    const angle = 0.35 + (i * 5.6) / 26 + Math.PI / 2
    const r = FREE + 0.3
    const large = i % 6 === 0
    const out = large ? r + 0.6 : r
    const growth = i % 3 ? glowCaps(colour, i) : shards(colour, i)
    place(d, growth, out * Math.cos(angle), out * Math.sin(angle), i, 0, large ? 3 : 1)
  }
  place(d, skylight, -5, 1)
  place(d, mouth(visit), 0, 22.6, Math.PI)
  block(solid, 3, 0.04, 1.6, 0x2a2c33, 0, 0.02, 19, 0, 0.01)

  Object.assign(hollow, {
    name,
    light: 0x8fb8ff,
    ambience: 'cave',
    music: 'cave',
    encounters: { habitat: 'cave', rate: 0.07 },
  })
  hollow.spawn.z = 16
  hollow.exit.z = 19.4
  interact.push(
    {
      id: 'cavechest',
      kind: 'chest',
      x: -15,
      z: -4,
      r: 1.8,
      label: 'Truhe',
      prompt: 'Öffnen',
      chestKey,
      mesh: chest,
    },
    { id: 'rare', kind: 'rare', x: 0, z: -4, r: 2.2, label: 'Funkelnder Spalt', prompt: 'Nachsehen' },
  )
  animators.push(dust(group))
  return d
}

/** Level where one walks, and rising to the rocks. */
function ground(): THREE.BufferGeometry {
  const plane = new THREE.PlaneGeometry(52, 52, 104, 104).rotateX(-Math.PI / 2)
  const uv = plane.getAttribute('uv')
  for (let i = 0; i < uv.count; i++) uv.setXY(i, 6 * uv.getX(i), 6 * uv.getY(i))
  return plane
}

function addWalls(b: Builder, rng: ReturnType<typeof createRng>): void {
  const rock = (r: number, seed: number) => lumpy(new THREE.DodecahedronGeometry(r, 1), 0.2, seed, false)
  for (let i = 0; i < 64; i++) {
    const angle = (i / 64) * 2 * Math.PI
    const distance = 20 + 2 * rng.next()
    const r = 3 + 2 * rng.next()
    const y = 2 + 3 * rng.next()
    // none reaches into the open, and none into the way out
    const out = Math.max(distance, FREE + 1.1 * r)
    const [x, z] = [out * Math.cos(angle), out * Math.sin(angle)]
    if (z > 0 && Math.abs(x) < PASSAGE.x + r) continue
    b.add(
      rock(r, i).applyMatrix4(matrix(0, 0, 0, i, 0.3 * i)),
      ROCKS[i % 3],
      matrix(x, y, z, 0, 0, 0, 1, 1.6, 1),
      { shade: 0.4 },
    )
    // a second row closes the hollow above the first
    if (i % 2)
      b.add(
        rock(5, i + 1),
        times(ROCKS[(i + 1) % 3]!, 0.7),
        matrix(1.16 * x, 9.5, 1.16 * z, i, 0, 0, 1, 1.3, 1),
        { shade: 0.4 },
      )
  }
  for (let i = 0; i < 34; i++) {
    const r = 9 + 9 * ((i * 0.618) % 1)
    const h = 2 + 2.6 * ((i * 0.414) % 1)
    const drop = new THREE.ConeGeometry(0.25 + 0.12 * h, h, 7).rotateX(Math.PI)
    b.add(
      lumpy(drop, 0.2, i, false),
      ROCKS[i % 3],
      matrix(r * Math.cos(2.4 * i), 13 - h / 2, r * Math.sin(2.4 * i)),
      { shade: 0.3 },
    )
  }
  // the walls of the way out
  for (const side of [-1, 1]) {
    for (const [i, [x, z, r]] of EXIT_ROCKS.entries()) {
      b.add(rock(r, i + 5), ROCKS[i], matrix(side * x, 0.6, z, 0, i, 0, 1, 1.3, 1), { shade: 0.4 })
    }
  }
}

const EXIT_ROCKS = [
  [4.4, 20.6, 1.6],
  [6.7, 20.8, 2.4],
  [4.5, 22.6, 1.7],
] as const

const pillar =
  (i: number): Prop =>
  ({ solid }) => {
    const body = lumpy(new THREE.DodecahedronGeometry(1.9, 1), 0.2, i + 1, false)
    solid.add(body, 0x4a4f5a, matrix(0, 3, 0, 0, i, 0, 1, 2.2, 1), { shade: 0.4 })
    for (let k = 0; k < 4; k++) {
      const foot = lumpy(new THREE.DodecahedronGeometry(0.5, 1), 0.25, k, false)
      solid.add(
        foot,
        ROCKS[k % 3],
        matrix(1.35 * Math.cos(1.7 * k + i), 0.2, 1.35 * Math.sin(1.7 * k + i), 0, k),
      )
    }
  }

function addCrystal(
  d: Draft,
  cave: string,
  colour: number,
  idx: number,
  x: number,
  z: number,
  found: boolean,
): void {
  const { group, grid, interact, animators } = d.place
  const material = new THREE.MeshPhongMaterial({
    color: colour,
    emissive: colour,
    emissiveIntensity: found ? 0.1 : 0.6,
    shininess: 90,
    flatShading: true,
  })
  const mesh = new THREE.Mesh(new THREE.OctahedronGeometry(1), material)
  mesh.scale.set(0.7, 1.4, 0.7)
  mesh.position.set(x, 1.4, z)
  const light = new THREE.PointLight(colour, found ? 0.2 : 1.1, 10)
  light.position.set(x, 2, z)
  group.add(mesh, light)
  animators.push(t => {
    mesh.rotation.y = 0.5 * t + idx
  })
  grid.block(x, z, 0.6, 0.6)
  place(
    d,
    ({ solid }) => {
      for (let i = 0; i < 6; i++) {
        const stone = lumpy(new THREE.DodecahedronGeometry(0.3, 1), 0.25, i, false)
        solid.add(stone, ROCKS[i % 3], matrix(0.5 * Math.cos(1.05 * i), 0.08, 0.5 * Math.sin(1.05 * i), 0, i))
      }
    },
    x,
    z,
  )
  interact.push({
    id: `crystal${idx}`,
    kind: 'crystal',
    x,
    z,
    r: 1.8,
    label: 'Leuchtkristall',
    prompt: 'Untersuchen',
    idx,
    cave,
    mesh,
    light,
  })
}

/** Something sparkles in the rock behind it. */
const crack =
  (colour: number): Prop =>
  ({ solid, bright, lamps }) => {
    solid.add(new THREE.ConeGeometry(0.8, 2.4, 6), times(colour, 0.8), matrix(0, 1.2, 0, 0.2), { shade: 0.5 })
    for (const [i, x] of [-0.75, 0.8].entries())
      solid.add(new THREE.ConeGeometry(0.35, 1.3, 5), colour, matrix(x, 0.6, 0.1, 0.1, i, -0.3 * x), {
        shade: 0.5,
      })
    const split = new THREE.Shape(
      [
        [0, -0.95],
        [0.14, -0.3],
        [0.05, 0],
        [0.17, 0.4],
        [0, 1],
        [-0.1, 0.3],
        [-0.16, -0.1],
        [-0.07, -0.4],
      ].map(([x, y]) => new THREE.Vector2(x, y)),
    )
    bright.add(new THREE.ShapeGeometry(split), 0xfffbe0, matrix(0, 0.95, 0.66, -0.12))
    for (let i = 0; i < 7; i++)
      bright.add(
        new THREE.OctahedronGeometry(0.045),
        0xfff6c0,
        matrix(0.5 * Math.sin(2.3 * i), 0.4 + 0.28 * i, 0.6 + 0.05 * (i % 3)),
      )
    lamps.push({ x: 0, y: 1, z: 1.4, colour: mix(colour, 0xfff0c0, 0.6), power: 0.9, range: 5 })
  }

/** Mushrooms that need no sun. */
const glowCaps =
  (colour: number, seed: number): Prop =>
  ({ solid, bright, lamps }) => {
    for (let i = 0; i < 4; i++) {
      const h = 0.25 + 0.2 * ((i + seed) % 3)
      const [x, z] = [0.3 * Math.cos(1.8 * i), 0.3 * Math.sin(1.8 * i)]
      solid.cyl(0.03, 0.045, h, 0xb8b8a8, x, h / 2, z, 6)
      bright.add(
        new THREE.SphereGeometry(0.08 + 0.1 * h, 10, 5, 0, 7, 0, Math.PI / 2),
        mix(colour, 0xffffff, 0.2 * (i % 3)),
        matrix(x, h - 0.02, z, 0, 0, 0, 1, 0.75, 1),
      )
    }
    lamps.push({ x: 0, y: 0.7, z: 0, colour, power: 1.4, range: 4.5 })
  }

const shards =
  (colour: number, seed: number): Prop =>
  ({ solid, bright, lamps }) => {
    for (let i = 0; i < 5; i++) {
      const shard = new THREE.ConeGeometry(0.14, 0.9 - 0.1 * i, 5).translate(0, 0.4, 0)
      const lean = matrix(0, 0, 0, 0, 1.3 * i + seed).multiply(matrix(0, 0, 0.1, 0.15 * i))
      ;(i % 2 ? bright : solid).add(shard, mix(colour, 0xffffff, 0.12 * i), lean)
    }
    lamps.push({ x: 0, y: 0.8, z: 0, colour, power: 2, range: 6 })
  }

/** A hole in the roof, and under it the only green thing in the cave. */
const skylight: Prop = ({ solid, bright, haze, lamps }) => {
  // several cones, one in the other, have no hard edge
  for (let i = 0; i < 6; i++) {
    const share = (i + 1) / 6
    const shaft = new THREE.CylinderGeometry(0.9 * share, 2.2 * share, 13, 24, 1, true).translate(0, 6.5, 0)
    const position = shaft.getAttribute('position')
    const colours = Array.from({ length: position.count }, (_, k) =>
      position.getY(k) > 6 ? [0.03, 0.036, 0.042] : [0.004, 0.005, 0.006],
    ).flat()
    haze.add(shaft.setAttribute('color', new THREE.Float32BufferAttribute(colours, 3)))
  }
  solid.add(
    new THREE.CircleGeometry(2, 18).rotateX(-Math.PI / 2),
    0x5f8a4a,
    matrix(0, 0.02, 0, 0, 0, 0, 1.1, 1, 0.9),
  )
  for (let i = 0; i < 26; i++) {
    const r = 1.7 * Math.sqrt((i + 0.5) / 26)
    const [x, z] = [r * Math.cos(2.4 * i), r * Math.sin(2.4 * i)]
    solid.add(
      new THREE.ConeGeometry(0.04, 0.34, 4).translate(0, 0.15, 0),
      i % 2 ? 0x8abf5a : 0x6fa84a,
      matrix(x, 0, z, 0.2 * Math.sin(i), i, 0.2),
    )
    if (i % 4 === 0) bright.sphere(0.06, [0xffffff, 0xffe08a][(i / 4) % 2]!, x, 0.32, z, 1, 0.7, 1, 7)
  }
  lamps.push({ x: 0, y: 3, z: 0, colour: 0xe8f4ff, power: 2, range: 7.5 })
}

/** The region's daylight behind an arch of stone. */
const mouth =
  (visit: Visit): Prop =>
  ({ solid, bright, lamps }) => {
    const { sky, horizon, near, night } = viewFor(visit)
    bright.add(gradient(6.4, 4.6, sky, mix(horizon, 0xffffff, night ? 0 : 0.4), matrix(0, 0, 0)))
    bright.add(new THREE.CircleGeometry(1, 20, 0, Math.PI).scale(3.1, 0.8, 1), near, matrix(0, 0, 0.03))
    for (let i = 0; i < 9; i++) {
      const angle = (i / 8) * Math.PI
      const stone = lumpy(new THREE.DodecahedronGeometry(1.15, 1), 0.22, i, false)
      solid.add(stone, ROCKS[i % 3], matrix(3.5 * Math.cos(angle), 0.6 + 3.9 * Math.sin(angle), 0.3, i, 0, 0))
    }
    lamps.push({
      x: 0,
      y: 2,
      z: 1.6,
      colour: night ? 0x7a94e0 : 0xfff2cc,
      power: night ? 0.9 : 2.6,
      range: 9,
    })
  }

function addPool(d: Draft): void {
  const { x, z, r } = POOL
  const water = new THREE.Mesh(
    new THREE.CircleGeometry(r, 32).rotateX(-Math.PI / 2),
    waterMaterial(0x3f7fa0, { opacity: 0.9 }),
  )
  water.position.set(x, 0.16, z)
  d.place.group.add(water)
  d.place.grid.dyn.push((px, pz) => Math.hypot(px - x, pz - z) < r + 0.5)
  place(
    d,
    ({ solid, lamps }) => {
      for (let i = 0; i < 19; i++) {
        const stone = lumpy(new THREE.DodecahedronGeometry(0.5 + 0.16 * (i % 3), 1), 0.22, i, false)
        solid.add(
          stone,
          ROCKS[i % 3],
          matrix(r * Math.cos(0.331 * i), 0.08, r * Math.sin(0.331 * i), 0, i, 0, 1, 0.7, 1),
        )
      }
      lamps.push({ x: 0, y: 0.8, z: 0, colour: 0x8ad0f0, power: 1.4, range: 6.5 })
    },
    x,
    z,
  )
}

/** Specks that drift through the light. */
function dust(group: THREE.Group): (t: number) => void {
  const specks = Array.from({ length: 160 }, (_, i) => {
    const r = 15 * Math.sqrt((i + 0.5) / 160)
    return [r * Math.cos(2.4 * i), 0.5 + 6 * ((i * 0.618) % 1), r * Math.sin(2.4 * i)]
  }).flat()
  const points = new THREE.Points(
    new THREE.BufferGeometry().setAttribute('position', new THREE.Float32BufferAttribute(specks, 3)),
    new THREE.PointsMaterial({
      color: 0xcfe6ff,
      size: 0.05,
      transparent: true,
      opacity: 0.6,
      depthWrite: false,
    }),
  )
  group.add(points)
  return t => {
    points.rotation.y = 0.012 * t
    points.position.y = 0.25 * Math.sin(0.3 * t)
  }
}
