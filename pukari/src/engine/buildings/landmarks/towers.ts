/** Towers that look out over the sea and into the sky. */
import { matrix } from '../../geometry.ts'
import { glowMaterial } from '../../materials.ts'
import { THREE } from '../../three.ts'
import { doorAt, windowAt } from '../openings.ts'
import type { Landmark } from './site.ts'

const IRON = 0x2f3a44

export const lighthouse: Landmark = site => {
  const { group, b, glass, pal } = site
  const red = 0xd8483a
  b.cyl(2.5, 3, 0.5, pal.stone, 0, 0, 0, 12, { jitter: 0.12 })
  for (let i = 0; i < 6; i++) {
    // Six drums of height 2 stack up to y 12. Each starts 0.18 narrower than the one below, a
    // taper of 0.09 per unit of height.
    b.cyl(1.9 - 0.18 * i, 2.05 - 0.18 * i, 2, i % 2 ? red : 0xf6f2ea, 0, 1 + 2 * i, 0, 16)
  }
  doorAt(b, 0, 2, pal, { awning: false })
  // The depth passed on, 1.98 - 0.09 * y, follows the tower's taper to keep the windows at the
  // wall: at y 4.6 it is 1.566.
  for (const [i, y] of [4.6, 7.4, 10].entries()) {
    windowAt(
      b,
      glass,
      0,
      y,
      1.98 - 0.09 * y,
      0.5,
      0.7,
      { ...pal, trim: 0xffffff },
      {
        shutters: false,
        box: i === 0,
      },
    )
  }

  b.cyl(1.4, 1, 0.5, IRON, 0, 11.95, 0, 16)
  b.cyl(1.4, 1.4, 0.3, IRON, 0, 12.2, 0, 16)
  b.add(new THREE.TorusGeometry(1.34, 0.04, 4, 20), IRON, matrix(0, 12.95, 0, Math.PI / 2))
  for (let i = 0; i < 10; i++) {
    const angle = (i * Math.PI) / 5
    const [sin, cos] = [Math.sin(angle), Math.cos(angle)]
    b.cyl(0.03, 0.03, 0.65, IRON, 1.34 * sin, 12.65, 1.34 * cos, 4)
    // Every second post is paired with a tall bar at 0.92, just outside the lamp's glass of 0.9.
    // The bars reach 13.9, where the roof begins.
    if (i % 2) b.cyl(0.05, 0.05, 1.6, IRON, 0.92 * sin, 13.1, 0.92 * cos, 4)
  }
  glass.cyl(0.9, 0.9, 1.6, 0xfff2b0, 0, 13.1, 0, 12)
  b.add(new THREE.ConeGeometry(1.3, 1.4, 12), red, matrix(0, 14.6))
  b.sphere(0.16, 0xf2c46a, 0, 15.3, 0)

  // The turn lays the cone along x, and the shift by half its length brings the tip to the origin.
  // The beam therefore swings about the lamp. The far end is left open, so no disc shows there.
  const cone = new THREE.ConeGeometry(2.4, 18, 16, 1, true).rotateZ(Math.PI / 2).translate(9, 0, 0)
  // the light thins out: added black is no light at all
  const reach = cone.getAttribute('position')
  // Three equal channels for each corner: 1 at the lamp, 0 at a distance of 18, blended in
  // between. They count for nothing unless vertexColors is switched on below.
  const shine = Array.from({ length: reach.count }, (_, i) => Array(3).fill(1 - reach.getX(i) / 18)).flat()
  cone.setAttribute('color', new THREE.Float32BufferAttribute(shine, 3))
  const light = glowMaterial(0xfff2b0, 0.36)
  light.vertexColors = true
  const beam = new THREE.Mesh(cone, light)
  beam.position.y = 13.1
  group.add(beam)
  // The beam keeps its angle up to date by day too, and is merely hidden until night passes 0.3.
  site.animate = (t, night) => {
    beam.rotation.y = 0.8 * t
    beam.visible = night > 0.3
  }
}

export const observatory: Landmark = ({ b, glass, pal }) => {
  const brass = 0xd8b04a
  b.cyl(4, 4.4, 5, 0xece6f5, 0, 2.5, 0, 20)
  b.cyl(4.6, 4.8, 0.4, pal.stone, 0, 0.1, 0, 20)
  b.cyl(4.35, 4.25, 0.35, brass, 0, 5, 0, 20)
  // A patch of a sphere. The added quarter turn makes from = 0 face +z; top and bottom are angles
  // measured from the zenith. Narrow strips make do with 3 segments instead of 20.
  const shell = (r: number, from: number, width: number, top: number, bottom: number) =>
    new THREE.SphereGeometry(r, width > 1 ? 20 : 3, 10, Math.PI / 2 + from, width, top, bottom - top)
  b.add(shell(4.2, 0, 2 * Math.PI, 0, Math.PI / 2), 0x6a74a8, matrix(0, 5))
  // the open slit through which the telescope looks
  b.add(shell(4.24, -0.17, 0.34, 0.2, 1.35), 0x2a2f4a, matrix(0, 5))
  // The ribs border the slit, which spans -0.17 to 0.17: one covers -0.2 to -0.17, the other 0.17
  // to 0.2. Their larger radius lifts them off the dome.
  for (const side of [-0.2, 0.17]) b.add(shell(4.3, side, 0.03, 0.05, 1.45), brass, matrix(0, 5))

  // A place on the telescope's axis, at this distance from the dome's centre. 0.77 and 0.64 are
  // about the cosine and sine of the tilt 0.7, so they go together: 4.2 gives y 8.23 and z 2.69.
  const along = (length: number) => matrix(0, 5 + 0.77 * length, 0.64 * length, 0.7)
  b.add(new THREE.CylinderGeometry(0.6, 0.45, 4, 10), 0x8a8fa8, along(4.2))
  for (const at of [3.6, 4.9, 6.1]) b.add(new THREE.CylinderGeometry(0.66, 0.66, 0.18, 10), brass, along(at))
  glass.add(new THREE.CylinderGeometry(0.5, 0.5, 0.06, 10), 0xbfd8ff, along(6.2))

  doorAt(b, 0, 4.36, pal, { awning: false, glass })
  for (const angle of [-1.9, -0.95, 0.95, 1.9]) {
    const [x, z] = [4.2 * Math.sin(angle), 4.2 * Math.cos(angle)]
    windowAt(b, glass, x, 2.9, z, 0.9, 1.3, pal, { yaw: angle, shutters: false, box: false })
  }
}
