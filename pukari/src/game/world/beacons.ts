/** Pillars of light that show from afar where an adventure waits. */

import { SUMMIT } from '../../data/regions.ts'
import { markShared } from '../../engine/dispose.ts'
import { patchMaterial, type ShaderPatch } from '../../engine/materials/patch.ts'
import { glowMaterial } from '../../engine/materials.ts'
import { THREE } from '../../engine/three.ts'
import { MARK_STYLE, regionMarks } from '../../logic/marks.ts'
import type { World } from './base.ts'

const HEIGHT = 30
const OPACITY = 0.55
/** Sunk into the ground, which may slope. */
const FOOT = 0.5
/** Closer by, it would hide what it points to. */
const HIDDEN_WITHIN = 14

const materials = new Map<string, THREE.MeshBasicMaterial>()
let pillar: THREE.BufferGeometry | undefined
let fade: THREE.Texture | undefined

export function refreshBeacons(world: World): void {
  const { current, save, scene } = world
  for (const beacon of world.beacons) beacon.removeFromParent()
  world.beacons = []
  if (current?.type !== 'region' || current.region === SUMMIT) return

  for (const { kind, x, z, beacon } of regionMarks(save, current.layout, current.region)) {
    if (!beacon) continue
    const light = new THREE.Mesh(pillarShape(), beaconMat(MARK_STYLE[kind].color))
    light.position.set(x, current.height(x, z) - FOOT, z)
    light.renderOrder = 2
    scene.add(light)
    world.beacons.push(light)
  }
}

/** `t` in seconds of animation. */
export function pulseBeacons({ beacons, player, cine }: World, t: number): void {
  if (!player) return
  const { x, z } = player.root.position
  for (const beacon of beacons) {
    beacon.material.opacity = OPACITY + 0.12 * Math.sin(2.2 * t)
    const { position } = beacon
    beacon.visible = !cine && Math.hypot(position.x - x, position.z - z) >= HIDDEN_WITHIN
  }
}

function pillarShape(): THREE.BufferGeometry {
  pillar ??= markShared(new THREE.CylinderGeometry(1.1, 1.1, HEIGHT, 14, 1, true).translate(0, HEIGHT / 2, 0))
  return pillar
}

function beaconMat(color: string): THREE.MeshBasicMaterial {
  const known = materials.get(color)
  if (known) return known
  const material = patchMaterial(markShared(glowMaterial(color, OPACITY)), SOFT_EDGES)
  material.map = fadeUpwards()
  // light that is only added would not show before snow or a bright sky
  material.blending = THREE.NormalBlending
  material.side = THREE.DoubleSide
  materials.set(color, material)
  return material
}

/** Light has no outline: it thins out to both sides. */
const SOFT_EDGES: ShaderPatch = {
  name: 'soft edges',
  uniforms: () => ({}),
  vertex: {
    declare: 'varying float vFacing;',
    world: 'vFacing = dot(normalize(normalMatrix * normal), normalize(mvPosition.xyz));',
  },
  fragment: {
    declare: 'varying float vFacing;',
    diffuse: 'diffuseColor.a *= pow(abs(vFacing), 4.0);',
  },
}

/** Solid at the foot, gone at the top. */
function fadeUpwards(): THREE.Texture {
  if (fade) return fade
  const canvas = document.createElement('canvas')
  canvas.width = 4
  canvas.height = 64
  const pen = canvas.getContext('2d')!
  const gradient = pen.createLinearGradient(0, 0, 0, canvas.height)
  gradient.addColorStop(0, 'rgb(255 255 255 / 0)')
  gradient.addColorStop(0.7, 'rgb(255 255 255 / 0.55)')
  gradient.addColorStop(1, 'rgb(255 255 255 / 1)')
  pen.fillStyle = gradient
  pen.fillRect(0, 0, canvas.width, canvas.height)
  fade = markShared(new THREE.CanvasTexture(canvas))
  return fade
}
