/** Loads the files once and makes any number of figures from them. */

import type { AnimationClip, Texture } from 'three'
import type { GLTF, GLTFLoader } from 'three/addons/loaders/GLTFLoader.js'
import { Figure } from './figure.ts'
import { strandTexture } from './hair.ts'
import { colourReader, dressed, type FigureLook, fromRoster, type RosterLook, usualLook } from './look.ts'
import { type Measures, measure } from './measure.ts'
import type { Three } from './three.ts'
import type { Workshop } from './workshop.ts'

export interface KitOptions {
  /** By default the page global. */
  THREE?: Three
  /** By default the one that comes with the 3D library. */
  GLTFLoader?: typeof GLTFLoader
  /** Folder of the figures' files, ending in "/". */
  base?: string
  /** The game's renderer puts out sRGB. */
  srgb?: boolean
}

export interface FigureKit {
  make(look?: FigureLook): Promise<Figure>
  /** Null for whoever is no human. */
  fromRoster(look: RosterLook): FigureLook | null
  /** Gets all files in advance. */
  load(): Promise<void>
  /** Gets one body in advance: "w" or the other one. */
  preload(body?: string): Promise<void>
}

const fileOf = (body: string | undefined) => (body === 'w' ? 'frau' : 'mann')

export function createKit(options: KitOptions = {}): FigureKit {
  const page = globalThis as { THREE?: Three & { GLTFLoader?: typeof GLTFLoader } }
  const three = options.THREE ?? page.THREE
  if (!three) throw new Error('The figures need the 3D library.')
  const Loader = options.GLTFLoader ?? (three as typeof page.THREE)?.GLTFLoader
  if (!Loader) throw new Error('The figures need the glTF loader.')
  const { base = '../figuren/', srgb = false } = options

  const loader = new Loader()
  const files = new Map<string, Promise<GLTF>>()
  const measures = new Map<string, Measures>()
  let strands: Texture | null | undefined
  const workshop: Workshop = {
    three,
    colour: colourReader(three, srgb),
    strands() {
      if (strands === undefined) strands = strandTexture(three)
      return strands
    },
  }

  function load(name: string): Promise<GLTF> {
    let file = files.get(name)
    if (!file) {
      file = loader.loadAsync(`${base}${name}.glb`).then(gltf => {
        if (!srgb) drawAsWritten(gltf)
        return gltf
      })
      files.set(name, file)
    }
    return file
  }

  return {
    async make(wanted) {
      const look = dressed(usualLook, wanted)
      const name = fileOf(look.body)
      const [body, moves] = await Promise.all([load(name), load('anim').then(clipsInPlace)])
      let measured = measures.get(name)
      if (!measured) {
        measured = measure(three, name, body.scene, srgb)
        measures.set(name, measured)
      }
      return new Figure(workshop, body.scene, measured, moves, look)
    },
    fromRoster,
    load: () => Promise.all(['mann', 'frau', 'anim'].map(load)).then(() => {}),
    preload: body => load(fileOf(body)).then(() => {}),
  }
}

/** Older versions of the library name a texture's colours otherwise. */
function drawAsWritten({ scene }: GLTF): void {
  scene.traverse(node => {
    const { material = [] } = node as { material?: object | object[] }
    for (const each of [material].flat() as { map?: Texture; emissiveMap?: Texture }[]) {
      for (const texture of [each.map, each.emissiveMap]) {
        if (!texture) continue
        if ('colorSpace' in texture) texture.colorSpace = ''
        else Object.assign(texture, { encoding: 3000 })
        texture.needsUpdate = true
      }
    }
  })
}

const inPlace = new WeakSet<GLTF>()

/** The game moves its figures, so the clips must not. */
function clipsInPlace(file: GLTF): AnimationClip[] {
  if (!inPlace.has(file)) {
    for (const clip of file.animations)
      clip.tracks = clip.tracks.filter(({ name }) => name !== 'root.position')
    inPlace.add(file)
  }
  return file.animations
}
