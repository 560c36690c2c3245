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

const piecesOf = (file: ModelFile, hue: number | undefined, shiny: boolean) =>
  meshesOf(file.scene).map(({ geometry, material }) => ({
    geometry,
    // files keep their colours in linear light
    colour: recoloured(material.color.clone().convertLinearToSRGB(), hue, shiny),
  }))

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
