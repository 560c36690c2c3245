/** Loads the photographs that surfaces are grained with. */
import { assetUrl } from '../../core/assets.ts'
import { downloads } from '../../core/downloads.ts'
import { fetchFile } from '../../core/fetch-file.ts'
import { markShared } from '../dispose.ts'
import { THREE } from '../three.ts'

/** Tileable grey photographs whose brightness varies around one half. */
const NAMES = ['grass', 'ground', 'paving', 'rock', 'bark'] as const
export type PhotoName = (typeof NAMES)[number]

const cells = new Map<PhotoName, THREE.IUniform<THREE.Texture>>()
let neutral: THREE.DataTexture | undefined

/** Asks for all of them before anything else that can wait: the ground had better not change before one's eyes. */
export function sendForPhotos(): void {
  for (const name of NAMES) photoDetail(name)
}

/** The photo as a uniform that all materials share: plain grey until the file has arrived. */
export function photoDetail(name: PhotoName): THREE.IUniform<THREE.Texture> {
  const known = cells.get(name)
  if (known) return known
  neutral ??= neutralGrey()
  const cell: THREE.IUniform<THREE.Texture> = { value: neutral }
  cells.set(name, cell)
  loadPhoto(`textures/${name}.jpg`, photo => {
    photo.wrapS = THREE.RepeatWrapping
    photo.wrapT = THREE.RepeatWrapping
    photo.anisotropy = 4
    cell.value = photo
  })
  return cell
}

/** Hands the photo over once it is there. Until then everything drawn has a plain form. */
export function loadPhoto(path: string, use: (photo: THREE.Texture) => void): void {
  const photo = downloads.add(async () => {
    const address = URL.createObjectURL(await fetchFile(assetUrl(path)))
    try {
      return markShared(await new THREE.TextureLoader().loadAsync(address))
    } finally {
      URL.revokeObjectURL(address)
    }
  })
  photo.ask('ahead').catch(() => {})
  void photo.arrival.then(use)
}

function neutralGrey(): THREE.DataTexture {
  const texture = new THREE.DataTexture(new Uint8Array([128, 128, 128, 255]), 1, 1)
  texture.needsUpdate = true
  return markShared(texture)
}
