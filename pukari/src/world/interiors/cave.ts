/** A cave: rocks in the dark, crystals that glow, and daylight at the way out. */
import { own } from '../../core/lookup.ts'
import { createRng } from '../../core/rng.ts'
import { chestModel } from '../../engine/buildings.ts'
import { envMaterial, waterMaterial } from '../../engine/materials.ts'
import { wallTexture } from '../../engine/textures.ts'
import { THREE } from '../../engine/three.ts'
import { crack, glowCaps, shards } from './cave/growth.ts'
import { dust, mouth, skylight } from './cave/light.ts'
import { addWalls, FREE, PASSAGE, pillar, ringOfRocks } from './cave/rocks.ts'
import { type Draft, draft, type Visit } from './draft.ts'
import { block, type Prop, place } from './parts.ts'
import { surface } from './room.ts'

/**
 * Builds a walkable cave as a draft: rock walls, pillars, a pool, three crystals, a chest and a
 * crack that can be searched. What stands in the way is entered twice, as a shape through `place`
 * or the group and as a barrier in the grid, and the two have to agree. Saved progress decides how
 * the chest and the crystals look at first. The draft comes back unfinished: lamps and exposure
 * take effect when `finish` in draft.ts bakes the light.
 */
const COLOURS: Readonly<Record<string, number>> = {
  Flüsterhöhle: 0x73dded,
  Bernsteingrotte: 0xffc072,
  Kristallgrotte: 0xae96fa,
  Mondhöhle: 0x98e5cf,
}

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
  // A cave whose name isn't in the table gets this fallback, so a new region works without an
  // entry.
  const colour = own(COLOURS, name) ?? 0x73dded
  const d = draft('cave', id, 44, 44, 10)
  const { place: hollow, solid } = d
  const { grid, group, interact, animators } = hollow
  hollow.dark = true
  d.exposure = { base: 1.1, full: 2.6 }
  d.material = envMaterial({ kind: 'rock', scale: 0.8, strength: 0.4 })
  d.floor = surface(ground(), wallTexture(0x5a5f6a, 'stone'))

  // The seed depends on the id alone, so a cave has the same walls on each visit.
  addWalls(solid, createRng(`cave:${id}`))
  // True means blocked. The way out is excepted from the round: (0, 20) is free, though it lies
  // beyond 18.5, while (4, 19) is blocked.
  grid.dyn.push((x, z) => Math.hypot(x, z) > FREE && !(Math.abs(x) < PASSAGE.x && z > PASSAGE.z))
  for (const [i, [x, z]] of PILLARS.entries()) {
    place(d, pillar(i), x, z)
    grid.block(x, z, 1.8, 1.8)
  }
  // The position in the list is part of the save key, so reordering CRYSTALS or renaming a cave
  // would mix up what was found.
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
  // The angles start 0.35 radians past +z and stop about 0.55 before it, which leaves the way out
  // clear. Every sixth growth is three times as large and stands 0.6 further out; since 6 is a
  // multiple of 3, those are shards.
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

  // Assigns into the same object, so the parts of `hollow` taken out above stay valid.
  Object.assign(hollow, {
    name,
    light: 0x8fb8ff,
    ambience: 'cave',
    music: 'cave',
    encounters: { habitat: 'cave', rate: 0.07 },
  })
  // The draft would put these at 20.4 and 21.5, measured from the square room; the cave needs them
  // further in.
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

function ground(): THREE.BufferGeometry {
  // A vertex every half metre, 52 / 104, because shade and lamplight are baked into the floor's
  // geometry and need points to vary over.
  const plane = new THREE.PlaneGeometry(52, 52, 104, 104).rotateX(-Math.PI / 2)
  const uv = plane.getAttribute('uv')
  for (let i = 0; i < uv.count; i++) uv.setXY(i, 6 * uv.getX(i), 6 * uv.getY(i))
  return plane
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
  // A material of its own for each crystal, since found ones glow less than the others.
  const material = new THREE.MeshPhongMaterial({
    color: colour,
    emissive: colour,
    emissiveIntensity: found ? 0.1 : 0.6,
    shininess: 90,
    flatShading: true,
  })
  // The stretched octahedron is 1.4 high to either side of its centre at 1.4, so its lower tip
  // touches the floor.
  const mesh = new THREE.Mesh(new THREE.OctahedronGeometry(1), material)
  mesh.scale.set(0.7, 1.4, 0.7)
  mesh.position.set(x, 1.4, z)
  // A real light and not a baked lamp; it goes into the interaction entry together with the mesh.
  const light = new THREE.PointLight(colour, found ? 0.2 : 1.1, 10)
  light.position.set(x, 2, z)
  group.add(mesh, light)
  animators.push(t => {
    mesh.rotation.y = 0.5 * t + idx
  })
  grid.block(x, z, 0.6, 0.6)
  place(d, ({ solid }) => ringOfRocks(solid, 6, 0.5, 0.24), x, z)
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

function addPool(d: Draft): void {
  const { x, z, r } = POOL
  const water = new THREE.Mesh(
    new THREE.CircleGeometry(r, 32).rotateX(-Math.PI / 2),
    waterMaterial(0x3f7fa0, { opacity: 0.9 }),
  )
  water.position.set(x, 0.16, z)
  d.place.group.add(water)
  // Keeps half a metre more than the water's radius blocked, because the stones of the shore lie
  // on its edge.
  d.place.grid.dyn.push((px, pz) => Math.hypot(px - x, pz - z) < r + 0.5)
  const shore: Prop = ({ solid, lamps }) => {
    ringOfRocks(solid, 19, r, 0.5)
    lamps.push({ x: 0, y: 0.8, z: 0, colour: 0x8ad0f0, power: 1.4, range: 6.5 })
  }
  place(d, shore, x, z)
}
