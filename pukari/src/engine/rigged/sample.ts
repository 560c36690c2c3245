/** For tests: a small figure in place of each model file. */
import { THREE } from '../three.ts'

/** Files that are asked for, and how each ends. Until then they are loading. */
export const requests: { address: string; arrive: () => void; fail: () => void }[] = []

const CLIPS = ['Idle', 'Walk', 'Punch', 'Death', 'Idle_A', 'Walking_A', 'Use_Item']

/** From now on, files come and fail only when a test says so. */
export function replaceLoader(): void {
  globalThis.fetch = address =>
    new Promise((resolve, reject) => {
      const arrive = () => resolve(new Response('a model'))
      requests.push({ address: String(address), arrive, fail: () => reject(new Error('offline')) })
    })
  Object.assign(THREE, {
    GLTFLoader: class {
      parseAsync = async () => sample()
    },
  })
}

const settle = () => new Promise(resolve => setTimeout(resolve, 20))

/** Answers all that is asked for, and whatever follows from it. */
export async function answerAll(how: 'arrive' | 'fail'): Promise<void> {
  for (await settle(); requests.length > 0; await settle()) {
    for (const request of requests.splice(0)) request[how]()
  }
}

function sample() {
  const bone = new THREE.Bone()
  bone.name = 'head'
  const skeleton = new THREE.Skeleton([bone])
  const scene = new THREE.Group().add(bone)
  for (const part of ['Sample_Head', 'Sample_Body', 'Sample_Hat']) {
    const box = new THREE.BoxGeometry(1, 2, 1, 1, 20, 1)
    const { count } = box.getAttribute('position')
    box.setAttribute('skinIndex', new THREE.BufferAttribute(new Uint8Array(count * 4), 4))
    const weights = Float32Array.from({ length: count * 4 }, (_, i) => Number(i % 4 === 0))
    box.setAttribute('skinWeight', new THREE.BufferAttribute(weights, 4))
    const mesh = new THREE.SkinnedMesh(
      box,
      new THREE.MeshStandardMaterial({ color: 0xff0000, map: new THREE.Texture() }),
    )
    mesh.name = part
    mesh.bind(skeleton)
    scene.add(mesh)
  }
  const turn = [0, 0, 0, 1, 0, 0, 0, 1]
  const animations = CLIPS.map(
    name =>
      new THREE.AnimationClip(name, 1, [new THREE.QuaternionKeyframeTrack('head.quaternion', [0, 1], turn)]),
  )
  return { scene, animations }
}
