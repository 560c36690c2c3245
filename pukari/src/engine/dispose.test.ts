/*
 * Checks what disposeTree frees by listening for the dispose events of three.js, which push names
 * to a list that is then compared. The bare import comes first because it publishes the library
 * that the later modules use.
 */
import '../../../lib/three.ts'
import { expect, test } from 'vitest'
import { disposeTree, markShared } from './dispose.ts'
import { THREE } from './three.ts'

test('tearing a scene down frees its own resources once each and spares shared ones', () => {
  const freed: string[] = []
  const track = <T extends THREE.EventDispatcher<{ dispose: object }>>(name: string, resource: T): T => {
    resource.addEventListener('dispose', () => freed.push(name))
    return resource
  }
  const box = track('box', new THREE.BoxGeometry())
  const ball = markShared(track('shared ball', new THREE.SphereGeometry()))
  const sign = track('sign', new THREE.Texture())
  const photo = markShared(track('shared photo', new THREE.Texture()))
  const own = track('material', new THREE.MeshLambertMaterial({ map: sign, emissiveMap: photo }))
  // Its map is not marked, yet it stays: textures are looked up only through materials that were
  // collected, and a shared one is not.
  const common = markShared(
    track('shared material', new THREE.MeshLambertMaterial({ map: new THREE.Texture() })),
  )

  const root = new THREE.Group()
  const inner = new THREE.Group()
  // Box and own each hang on two meshes, so a second event would show up as a repeated name. The
  // instanced mesh is freed during the walk and is missing from the counts.
  inner.add(new THREE.Mesh(box, [own, common]), track('instances', new THREE.InstancedMesh(ball, common, 3)))
  root.add(inner, new THREE.Mesh(box, own))

  expect(disposeTree(root)).toEqual({ geometries: 1, materials: 1, textures: 1 })
  expect(freed.sort()).toEqual(['box', 'instances', 'material', 'sign'])
})

test('shadow maps and the poses of skeletons go with the scene', () => {
  const freed: string[] = []
  const sun = new THREE.DirectionalLight()
  sun.shadow.map = new THREE.WebGLRenderTarget(1, 1)
  sun.shadow.map.addEventListener('dispose', () => freed.push('shadow map'))
  const figure = new THREE.SkinnedMesh(markShared(new THREE.BufferGeometry()))
  figure.bind(new THREE.Skeleton([new THREE.Bone()]))
  // The bone texture is null until this call, so there would be nothing to listen to.
  figure.skeleton.computeBoneTexture()
  figure.skeleton.boneTexture!.addEventListener('dispose', () => freed.push('pose'))

  // The last mesh was never bound and has no skeleton, which the walk must survive.
  disposeTree(new THREE.Group().add(sun, figure, new THREE.SkinnedMesh()))
  expect(freed).toEqual(['shadow map', 'pose'])
})
