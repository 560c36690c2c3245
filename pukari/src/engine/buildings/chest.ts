/** A treasure chest. */
import { Builder, matrix } from '../geometry.ts'
import { THREE } from '../three.ts'
import { solid } from './finish.ts'

const GOLD = 0xd9a650
/** Turn of the lid about its hinge, in radians. */
const OPEN = -1.9

/** The group's user data names the `lid`, which turns about x. */
export function chestModel(open = false): THREE.Group {
  const body = new Builder().box(1.1, 0.6, 0.75, 0x8b5b35, 0, 0.3, 0, 0, { shade: 0.2 })
  for (const y of [0.12, 0.55]) body.box(1.16, 0.08, 0.8, GOLD, 0, y, 0)

  // empty: whoever opens it takes what it held
  body.box(0.94, 0.02, 0.6, 0x2c1c12, 0, 0.6, 0)

  // seen from the hinge, which is the body's upper back edge
  const vault = new THREE.CylinderGeometry(0.38, 0.38, 1.1, 10, 1, false, 0, Math.PI).rotateZ(Math.PI / 2)
  const top = new Builder()
    .add(vault, 0x9a6a3e, matrix(0, 0, 0.37))
    .box(1.1, 0.02, 0.76, 0x5a3a22, 0, 0.02, 0.37)
    .box(0.14, 0.2, 0.06, 0xffd770, 0, 0, 0.77)
  for (const x of [-0.42, 0.42]) {
    const strap = new THREE.CylinderGeometry(0.395, 0.395, 0.1, 10, 1, true, 0, Math.PI).rotateZ(Math.PI / 2)
    top.add(strap, GOLD, matrix(x, 0, 0.37))
  }

  const lid = new THREE.Group().add(solid(top))
  lid.position.set(0, 0.6, -0.37)
  lid.rotation.x = open ? OPEN : 0
  const chest = new THREE.Group().add(solid(body), lid)
  chest.userData['lid'] = lid
  return chest
}
