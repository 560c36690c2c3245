/** Colours a creature from a file: its few plain colours become one skin. */
import { markShared } from '../dispose.ts'
import { type ModelFile, meshesOf } from '../rigged/file.ts'
import { Skin } from '../rigged/skin.ts'

const skins = new WeakMap<ModelFile, Map<string, Skin>>()

/** All figures of one appearance share it. `hue` is an evolved form's. */
export function modelSkin(file: ModelFile, hue: number | undefined, shiny: boolean): Skin {
  const known = skins.get(file) ?? new Map<string, Skin>()
  skins.set(file, known)
  const key = `${hue} ${shiny}`
  const skin = known.get(key) ?? markShared(new Skin(piecesOf(file, hue, shiny)))
  known.set(key, skin)
  return skin
}

function piecesOf(file: ModelFile, hue: number | undefined, shiny: boolean) {
  const pieces = meshesOf(file.scene).map(({ geometry, material }) => ({
    geometry,
    // files keep their colours in linear light
    colour: material.color.clone().convertLinearToSRGB(),
  }))
  const main = hueOfMost(pieces)
  return pieces.map(({ geometry, colour }) => {
    const { h, s } = colour.getHSL({ h: 0, s: 0, l: 0 })
    const apart = Math.abs(((h - main + 1.5) % 1) - 0.5)
    const worn = recoloured(colour, hue, shiny)
    // a tiger without a second colour still needs its stripes
    if (hue !== undefined && s > 0.12 && apart > 0.12) worn.multiplyScalar(0.5)
    return { geometry, colour: worn }
  })
}

/** The hue that most of a figure has, 0 to 1. */
function hueOfMost(pieces: readonly { geometry: THREE.BufferGeometry; colour: THREE.Color }[]): number {
  let [hue, most] = [0, 0]
  for (const { geometry, colour } of pieces) {
    const { h, s } = colour.getHSL({ h: 0, s: 0, l: 0 })
    const { count } = geometry.getAttribute('position')
    if (s > 0.12 && count > most) [hue, most] = [h, count]
  }
  return hue
}

/** Evolved forms wear the colours of their earlier form in one hue, in degrees; white, grey and black stay. */
export function recoloured(colour: THREE.Color, hue: number | undefined, shiny: boolean): THREE.Color {
  const { s: saturation } = colour.getHSL({ h: 0, s: 0, l: 0 })
  if (hue !== undefined && saturation > 0.12) {
    const { l } = colour.getHSL({ h: 0, s: 0, l: 0 })
    colour.setHSL(hue / 360, Math.min(1, saturation * 1.1), l)
  }
  if (shiny && saturation > 0.08) {
    const { h, s, l } = colour.getHSL({ h: 0, s: 0, l: 0 })
    colour.setHSL((h + 0.14) % 1, Math.min(1, s + 0.15), Math.min(0.8, l * 1.08 + 0.04))
  }
  return colour
}
