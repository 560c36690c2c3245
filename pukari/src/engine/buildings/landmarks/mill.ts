/** A water mill, whose wheel turns beside its wall. */
import { mix, times } from '../../colour.ts'
import { Builder, matrix } from '../../geometry.ts'
import { THREE } from '../../three.ts'
import { doorAt, windowAt } from '../openings.ts'
import { gableFill, gableRoof } from '../roofs.ts'
import { type Landmark, moving } from './site.ts'

/**
 * Builds the mill from fixed measures around a house 6 wide and 6 deep, with the door towards +z
 * and the wheel on the +x side. What stands still goes into the site's builders, while the wheel
 * gets a builder of its own and becomes a separate mesh through moving. The function left in
 * site.animate then turns only that mesh. Wheel, trough and bearing depend on each other's
 * numbers, so they have to be moved together.
 */
export const mill: Landmark = site => {
  const { b, glass, pal } = site
  const wall = mix(pal.wall, 0xd8c8a8, 0.4)
  // Stands 0.15 proud of the wall and reaches down to -0.6, below the ground.
  b.box(6.3, 1.8, 6.3, pal.stone, 0, 0.3, 0, 0, { jitter: 0.12 })
  b.box(6, 5, 6, wall, 0, 2.5, 0, 0, { shade: 0.2 })
  addTimbers(b, pal.trim)

  // built like every gable, then turned so that the ridge runs along z
  const roof = new Builder()
  // The gable is 2.9 high and the roof 3, which keeps the wall's tip under the roof.
  gableFill(roof, 5, 0, 6, 6, 2.9, wall)
  gableRoof(roof, 4.95, 0, {
    span: 6,
    length: 6,
    height: 3,
    overhang: 0.4,
    colour: pal.roof,
    edge: pal.trim,
    sway: 0.14,
  })
  b.add(roof.build(), null, matrix(0, 0, 0, 0, Math.PI / 2))

  windowAt(b, glass, 0, 3, 3, 1.2, 1, pal)
  windowAt(b, glass, 0, 5.9, 3, 0.8, 0.8, pal, { shutters: false, box: false })
  doorAt(b, -1.6, 3, pal, { awning: false, glass })
  for (const [x, lean] of [
    [1.3, 0.2],
    [1.9, -0.15],
  ] as const) {
    b.sphere(0.36, 0xd8c49a, x, 0.38, 3.6, 1, 1.2, 0.8, 8)
    // Half a turn about x puts the cone's point down into the top of the sack, so it opens upwards
    // like a tied neck.
    b.add(new THREE.ConeGeometry(0.16, 0.24, 6), 0xc4ac80, matrix(x, 0.86, 3.6, Math.PI, 0, lean))
  }

  // the trough that feeds the wheel, and the axle's bearing
  b.box(1.1, 0.12, 5, 0x7a5a3e, 3.75, 5.45, -2.4)
  for (const x of [3.2, 4.3]) b.box(0.1, 0.4, 5, 0x6e4e36, x, 5.6, -2.4)
  // Ends at 2.6, the height of the axle, and overlaps the axle's outer end by 0.1.
  b.box(0.5, 2.6, 0.4, 0x6e4e36, 4.5, 1.3, 0)
  for (const z of [-4.6, -3.4]) b.box(0.2, 5.4, 0.2, 0x6e4e36, 3.75, 2.7, z)

  // The wheel's top is at 5.4 and the trough's underside at 5.39, so the trough ends right above
  // it.
  const wheel = moving(site, waterWheel(), 3.6, 2.6, 0)
  site.animate = t => {
    wheel.rotation.x = 0.6 * t
  }
}

function addTimbers(b: Builder, wood: number): void {
  // The posts stand 0.08 proud of the walls.
  for (const x of [-2.95, 2.95]) for (const z of [-2.95, 2.95]) b.box(0.26, 5, 0.26, wood, x, 2.5, z)
  for (const z of [-3, 3]) {
    for (const y of [2.15, 5]) b.box(6, 0.22, 0.12, wood, 0, y, z)
    for (const side of [-1, 1]) {
      b.add(new THREE.BoxGeometry(0.16, 2.9, 0.1), wood, matrix(side * 2.2, 3.55, z, 0, 0, side * 0.45))
      b.add(new THREE.BoxGeometry(0.16, 2.6, 0.1), wood, matrix(side * 1.35, 6, z, 0, 0, side * 0.3))
    }
  }
}

/** Stands in the plane across x. */
function waterWheel(): Builder {
  const wheel = new Builder().add(new THREE.TorusGeometry(2.6, 0.2, 6, 24).rotateY(Math.PI / 2), 0x6e4e36)
  for (let i = 0; i < 12; i++) {
    // Half a turn is enough, as each spoke crosses the hub and serves both sides.
    const turn = (i * Math.PI) / 12
    const spoke = new THREE.BoxGeometry(0.3, 5.2, 0.15)
    wheel.add(spoke, times(0x7a5a3e, i % 2 ? 1 : 1.1), matrix(0, 0, 0, turn))
    for (const end of [-1, 1]) {
      // Moved out along the spoke before the turn, so one angle places both. The paddle covers 2
      // to 2.8 from the axle and ends flush with the rim's outer edge.
      const paddle = new THREE.BoxGeometry(0.8, 0.8, 0.12).translate(0, end * 2.4, 0)
      wheel.add(paddle, 0x8a6a4a, matrix(0, 0, 0, turn))
    }
  }
  return wheel.add(new THREE.CylinderGeometry(0.3, 0.3, 1.5, 8).rotateZ(Math.PI / 2), 0x4a4038)
}
