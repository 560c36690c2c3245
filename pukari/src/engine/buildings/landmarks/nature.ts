/** Landmarks that nobody has built. */
import { mix, times } from '../../colour.ts'
import { lumpy, matrix } from '../../geometry.ts'
import { THREE } from '../../three.ts'
import type { Landmark } from './site.ts'

/**
 * Builds the natural landmarks from a few primitives, placed by index and fixed angles instead of
 * chance, so the same palette gives the same shapes. Most go into the site's builder, while lava
 * and lights are put straight into the group. None of them sets site.animate, so they stand still.
 */
export const mushrooms: Landmark = ({ b, glass }) => {
  const caps = [0xd8574a, 0x7a5ad8, 0xe8a03a] as const
  for (let i = 0; i < 5; i++) {
    // One large mushroom in the middle, then 0.9 for odd and 0.6 for even ones. The factor scales
    // stem and cap alike, so the cap keeps sitting on its stem.
    const s = i === 0 ? 1.4 : i % 2 ? 0.9 : 0.6
    const out = i === 0 ? 0 : 3.4
    const [x, z] = [out * Math.cos(1.3 * i), out * Math.sin(1.3 * i)]
    b.cyl(0.4 * s, 0.6 * s, 3 * s, 0xf1e6cf, x, 1.5 * s, z, 10)
    const cap = new THREE.SphereGeometry(2.2 * s, 14, 7, 0, 2 * Math.PI, 0, Math.PI / 2)
    // The cap starts at 2.9 and the stem ends at 3, both times s, so no gap opens between them.
    b.add(cap, caps[i % 3]!, matrix(x, 2.9 * s, z, 0, 0, 0, 1, 0.65, 1))
    for (let k = 0; k < 5; k++) {
      const [dx, dz] = [1.4 * s * Math.cos(1.3 * k), 1.4 * s * Math.sin(1.3 * k)]
      glass.sphere(0.16 * s, 0xfff7c8, x + dx, 3.8 * s, z + dz, 1, 0.5, 1)
    }
  }
  return undefined
}

/** Only what glows in the crater; the mountain is part of the terrain. */
export const volcano: Landmark = ({ group }) => {
  const lava = new THREE.Mesh(
    new THREE.CircleGeometry(6, 20).rotateX(-Math.PI / 2),
    new THREE.MeshBasicMaterial({ color: 0xff6a2a }),
  )
  lava.position.y = 15.6
  // Hangs 2.4 above the lava and reaches no further than 40.
  const light = new THREE.PointLight(0xff6a2a, 2, 40)
  light.position.y = 18
  group.add(lava, light)
  return undefined
}

export const frozenlake: Landmark = ({ b }) => {
  for (let i = 0; i < 4; i++) {
    const boulder = lumpy(new THREE.IcosahedronGeometry(0.9, 1), 0.2, i, false)
    // 1.6 is close to a quarter turn, so the four boulders form a slightly crooked square.
    const [x, z] = [4 * Math.cos(1.6 * i), 4 * Math.sin(1.6 * i)]
    b.add(boulder, 0xdff4ff, matrix(x, 1, z, 0, 0, 0, 0.8, 1.4, 0.8))
  }
  b.add(new THREE.OctahedronGeometry(1.4), 0xbfe9ff, matrix(0, 2, 0, 0.2, 0.5, 0, 0.8, 1.8, 0.8))
  return undefined
}

export const bigtree: Landmark = ({ b, pal }) => {
  b.cyl(2.6, 4, 22, 0x6a4a32, 0, 11, 0, 14, { shade: 0.35 })
  for (let i = 0; i < 7; i++) {
    const angle = (i * 2 * Math.PI) / 7
    const root = new THREE.CylinderGeometry(0.4, 1.3, 6, 7)
    // The matrices act on the root from the last to the first: it leans, is turned to its
    // direction, and is then moved. Each root therefore leans away from the trunk, not all to one
    // side.
    b.add(
      root,
      0x5a3e2a,
      matrix(3.6 * Math.sin(angle), 1.4, 3.6 * Math.cos(angle))
        .multiply(matrix(0, 0, 0, 0, angle))
        .multiply(matrix(0, 0, 0, 0.9)),
    )
  }
  const lump = (r: number, seed: number, tone: number, x: number, y: number, z: number) => {
    const leaves = lumpy(new THREE.IcosahedronGeometry(r, 1), 0.18, seed)
    b.add(leaves, times(pal.grass, tone), matrix(x, y, z, 0, 0, 0, 1.2, 0.7, 1.2), { shade: 0.35 })
  }
  for (let i = 0; i < 6; i++) {
    const angle = (i * Math.PI) / 3 + 0.3
    // Odd lumps hang higher and darker than even ones, and the large one at 27 closes the crown.
    lump(5, i, i % 2 ? 0.75 : 0.9, 6 * Math.cos(angle), i % 2 ? 25 : 22, 6 * Math.sin(angle))
  }
  lump(6, 9, 0.85, 0, 27, 0)
  for (const y of [6, 11, 16]) {
    b.cyl(4.6, 4.6, 0.3, 0x8a6a48, 0, y, 0, 16)
    for (let k = 0; k < 10; k++) {
      const angle = (k * Math.PI) / 5
      // The posts stand 0.1 inside the platform's edge, and their feet sink 0.05 into it.
      b.cyl(0.06, 0.06, 1, 0x6e4e36, 4.5 * Math.sin(angle), y + 0.6, 4.5 * Math.cos(angle), 4)
    }
  }
  return undefined
}

export const crystalspires: Landmark = ({ group, b, pal }) => {
  for (let i = 0; i < 7; i++) {
    const angle = 0.9 * i
    // Index 0 is the great spire in the middle. The others stand 4, 5 or 3 away, and the same
    // remainder sets their height: 8, 10 or 6.
    const out = i ? 3 + (i % 3) : 0
    const spire = i ? new THREE.ConeGeometry(1, 6 + 2 * (i % 3), 6) : new THREE.ConeGeometry(1.8, 14, 6)
    const place = matrix(
      out * Math.cos(angle),
      i ? 3 : 6,
      out * Math.sin(angle),
      0.2 * Math.sin(angle),
      angle,
      0.2 * Math.cos(angle),
    )
    b.add(spire, mix(pal.accent, 0xffffff, 0.2 * (i % 3)), place)
  }
  const light = new THREE.PointLight(pal.accent, 1.2, 18)
  light.position.y = 4
  group.add(light)
  return undefined
}

export const moonarch: Landmark = ({ b, glass }) => {
  const arch = lumpy(new THREE.TorusGeometry(5, 1.2, 8, 24, Math.PI), 0.08, 4)
  b.add(arch, 0x8a90a8, null, { shade: 0.3 })
  // The half ring ends at y 0 on both sides, and these blocks cover the open ends.
  for (const x of [-5, 5]) b.cyl(1.4, 1.8, 2, 0x7a8098, x, 0.5, 0)
  glass.sphere(0.6, 0xe0e6ff, 0, 5.6, 0, 1, 1, 1, 10)
  return undefined
}

export const skybridge: Landmark = ({ b }) => {
  for (let i = 0; i < 3; i++) {
    const x = 7 * (i - 1)
    const y = 1 + i
    // Turned upside down, so the island tapers downwards. Its flat side ends at y + 0.4, just
    // inside the green slab, which begins at y + 0.35.
    const rock = lumpy(new THREE.ConeGeometry(2.4, 4, 7).rotateX(Math.PI), 0.15, i, false)
    b.add(rock, 0xbfb6c8, matrix(x, y - 1.6, 2 * i))
    b.cyl(2.4, 2.4, 0.5, 0x8fcf8a, x, y + 0.6, 2 * i, 7)
  }
  return undefined
}
