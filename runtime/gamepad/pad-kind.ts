/** What a connected device is, by the name it gives itself. */
export type PadKind = 'xbox' | 'ps' | 'switch'

/** Phones report their fingerprint readers, keys and sensors as controllers. */
const NO_PAD =
  /uinput|fpc|goodix|fingerprint|fortsense|silead|egistec|synaptics_?fp|chipone|gf\d{3}|sec_touch|touchscreen|gpio|qpnp|pmic|hall|accel|gyro|sensor|keypad|volume|headset|stylus|(?:pon|pen|power)(?![a-z\d])/i

const KINDS: readonly [PadKind, RegExp][] = [
  ['xbox', /xbox|045e|xinput/i],
  ['ps', /054c|playstation|dualsense|dualshock|wireless controller/i],
  ['switch', /057e|nintendo|pro controller|joy-?con|switch/i],
]

export const notPad = (pad: Gamepad | null | undefined): boolean =>
  !pad || (pad.buttons.length < 4 && pad.axes.length < 2) || NO_PAD.test(pad.id)

export const detect = (id: string): PadKind => KINDS.find(([, names]) => names.test(id))?.[0] ?? 'xbox'
