/** Landmarks of the forests. */
import { times } from '../../colour.ts'
import { type Builder, matrix } from '../../geometry.ts'
import { foliageMaterial } from '../../materials.ts'
import { THREE } from '../../three.ts'
import { crown } from '../../vegetation/parts.ts'
import { Plant } from '../../vegetation/plant.ts'
import { solid } from '../finish.ts'
import { doorAt, windowAt } from '../openings.ts'
import type { Landmark, Site } from './site.ts'

export const mushrooms: Landmark = ({ b, glass }) => {
  const caps = [0xd8574a, 0x7a5ad8, 0xe8a03a] as const
  for (let i = 0; i < 5; i++) {
    // One large mushroom in the middle, then medium and small ones in turn around it. All measures
    // are multiplied by s, so a part added here must be too, or it fits one size alone.
    const s = i === 0 ? 1.4 : i % 2 ? 0.9 : 0.6
    const out = i === 0 ? 0 : 3.4
    const [x, z] = [out * Math.cos(1.3 * i), out * Math.sin(1.3 * i)]
    b.cyl(0.4 * s, 0.6 * s, 3 * s, 0xf1e6cf, x, 1.5 * s, z, 10, { shade: 0.2 })
    b.cyl(0.75 * s, 0.5 * s, 0.12 * s, 0xe4d4b8, x, 2.2 * s, z, 10)
    const half = new THREE.SphereGeometry(2.2 * s, 14, 7, 0, 2 * Math.PI, 0, Math.PI / 2)
    b.add(half, caps[i % 3]!, matrix(x, 2.9 * s, z, 0, 0, 0, 1, 0.65, 1), { shade: 0.15 })
    // gills: one stands below the caps
    const gills = new THREE.CylinderGeometry(2.2 * s, 0.5 * s, 0.35 * s, 28, 1, true)
    b.add(gills, 0xf6e8d0, matrix(x, 2.73 * s, z), { jitter: 0.3 })
    for (let k = 0; k < 5; k++) {
      // The spots must lie on the flattened cap. At 1.4 from its middle the dome is 0.65 * 1.70 =
      // 1.10 high, which above the rim at 2.9 makes about 4, hence the 3.98 below.
      const [dx, dz] = [1.4 * s * Math.cos(1.3 * k), 1.4 * s * Math.sin(1.3 * k)]
      glass.sphere((k % 2 ? 0.22 : 0.32) * s, 0xfff7c8, x + dx, 3.98 * s, z + dz, 1, 0.5, 1)
      // among the gills
      glass.sphere(0.16 * s, 0xfff7c8, x + dx, 2.72 * s, z + dz, 1, 0.5, 1)
    }
  }
}

const BARK = 0x7a5840
const FLOORS = [6, 11, 16] as const

/** A tree so large that people live on it. */
export const bigtree: Landmark = site => {
  const { b, glass, pal } = site
  // The radius shrinks from 4 by 1.4 over a height of 22. addFloor and addWindingStair repeat
  // these numbers to find the bark, so all three have to change together.
  b.cyl(2.6, 4, 22, BARK, 0, 11, 0, 14, { shade: 0.35 })
  for (let i = 0; i < 7; i++) {
    const root = new THREE.CylinderGeometry(0.4, 1.3, 6, 7).rotateX(0.9).translate(0, 1.4, 3.6)
    // The half step keeps the front free: the nearest roots stand a seventh of pi to either side
    // of the door.
    b.add(root, 0x6a4a34, matrix(0, 0, 0, 0, ((i + 0.5) * 2 * Math.PI) / 7), { shade: 0.2 })
  }
  addCrown(site)
  doorAt(b, 0, 3.85, pal, { glass })
  for (const [floor, y] of FLOORS.entries()) addFloor(site, y, floor)
  addWindingStair(b)
}

function addCrown({ group, b, pal }: Site): void {
  const plant = new Plant()
  // wind moves leaves by their height above the mesh's foot, which therefore hangs up in the tree
  const foot = 19
  // A palette without a leaf colour gets a darker shade of its grass.
  const leaf = pal.leaf ?? times(pal.grass, 0.85)
  const lump = (r: number, seed: number, tone: number, x: number, y: number, z: number) =>
    crown(plant, r, times(leaf, tone), {
      at: [x, y - foot, z],
      scale: [1.2, 0.7, 1.2],
      seed,
      sprays: 90,
      size: 1.5,
    })
  for (let i = 0; i < 6; i++) {
    const angle = (i * Math.PI) / 3 + 0.3
    // Even lumps are lighter and hang at 22, odd ones darker at 25, which breaks up the ring.
    lump(5, i, i % 2 ? 0.92 : 1.06, 6 * Math.cos(angle), i % 2 ? 25 : 22, 6 * Math.sin(angle))
    const branch = new THREE.CylinderGeometry(0.35, 0.9, 7, 6).rotateX(0.8).translate(0, 19.5, 3.4)
    // The lumps are placed by cosine in x and sine in z, whereas the branch is built towards +z. A
    // quarter turn less the angle makes it point at its own lump.
    b.add(branch, BARK, matrix(0, 0, 0, 0, Math.PI / 2 - angle))
  }
  lump(6, 9, 1.1, 0, 27, 0)
  const leaves = solid(plant, foliageMaterial({ sway: 0.25 }))
  // Gives back the height that lump took off, so a lump asked for at 22 does end up there.
  leaves.position.y = foot
  group.add(leaves)
}

/** A platform with a railing, lanterns and a window into the trunk. */
function addFloor({ b, glass, pal }: Site, y: number, floor: number): void {
  b.cyl(4.6, 4.3, 0.3, 0x8a6a48, 0, y, 0, 16, { jitter: 0.1 })
  const rail = new THREE.TorusGeometry(4.5, 0.06, 4, 20)
  b.add(rail, 0x8a6a48, matrix(0, y + 1.1, 0, Math.PI / 2))
  for (let k = 0; k < 10; k++) {
    const angle = (k * Math.PI) / 5
    const [x, z] = [4.5 * Math.sin(angle), 4.5 * Math.cos(angle)]
    b.cyl(0.06, 0.06, 1, 0x6e4e36, x, y + 0.6, z, 4)
    // The floor's number picks the posts with lanterns: 0, 3, 6 and 9 on the first, 1, 4 and 7 on
    // the second, 2, 5 and 8 on the third. A fourth floor would match none.
    if (k % 3 === floor) glass.sphere(0.2, 0xffe6a0, x, y - 0.45, z, 1, 1.2, 1, 6)
  }
  // The trunk's radius at the windows, 1.6 above the platform: for the floor at 6 it is 4 - 1.4 *
  // 7.6 / 22 = 3.52.
  const trunk = 4 - (1.4 * (y + 1.6)) / 22
  // Adding the floor's number turns the windows by one radian per storey, so they do not stand in
  // columns.
  for (const angle of [0.3 + floor, 2.4 + floor, 4.5 + floor]) {
    const [x, z] = [trunk * Math.sin(angle), trunk * Math.cos(angle)]
    windowAt(b, glass, x, y + 1.6, z, 0.8, 1, pal, { yaw: angle, shutters: floor === 0, box: false })
  }
}

/** Steps in the trunk that wind up to the first platform. */
function addWindingStair(b: Builder): void {
  const steps = 16
  for (let i = 0; i < steps; i++) {
    // The last step lies at 0.4 + 15 * 5.5 / 16 = 5.56, one short rise below the first platform at
    // 6.
    const y = 0.4 + (i * 5.5) / steps
    // The trunk's radius at this height plus 0.3. With a depth of 1.1 a step still goes 0.25 into
    // the wood.
    const out = 4.3 - (1.4 * y) / 22
    const angle = 0.7 + i * 0.17
    b.box(0.8, 0.14, 1.1, 0x9a7a54, out * Math.sin(angle), y, out * Math.cos(angle), angle)
  }
}
