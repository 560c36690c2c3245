/** The settings of keys, joystick, controller and picture. */
import { applyControls } from '../input/apply.ts'
import { type Controls, DEFAULTS } from '../save/controls.ts'
import { type Button, dialog, element } from '../shell.ts'
import { game } from '../state.ts'
import { mainMenu } from './menu.ts'

const KEYS = {
  up: 'Vorwärts',
  down: 'Rückwärts',
  left: 'Links',
  right: 'Rechts',
  action: 'Interaktion',
  menu: 'Pause',
  run: 'Sprinten',
} as const

export type KeyAction = keyof typeof KEYS

/** The action that waits for its key. */
let remapping: KeyAction | null = null

const round = (value: number, digits: number) => Number(value.toFixed(digits))
const GRAPHICS: Readonly<Record<Controls['graphics'], Controls['graphics']>> = {
  balanced: 'performance',
  performance: 'quality',
  quality: 'balanced',
}

export function inputSettings(): void {
  const { controls } = game
  const change = (label: string, next: Partial<Controls>): Button => [
    label,
    () => {
      Object.assign(controls, next)
      applyControls()
      inputSettings()
    },
    false,
    // numbers may be stepped through as fast as one taps, but a switch doesn't turn back
    label.replace(/\d.*/, ''),
  ]
  const { hand, joystickSize: size, joystickOpacity: opacity, deadzone, camera, graphics, speed } = controls
  const pad = element('p', '', 'Controller werden automatisch erkannt.')
  pad.id = 'padname'
  dialog(
    'Steuerung & Controller',
    [
      'Tastatur, Touch-Joystick und Standard-Gamepads. Controller: linker Stick bewegen, A bestätigen, B zurück, Start Menü, Y Team.',
      pad,
    ],
    [
      change(`Hand: ${hand === 'left' ? 'Links' : 'Rechts'}`, { hand: hand === 'left' ? 'right' : 'left' }),
      change(`Joystickgröße: ${size}px`, { joystickSize: size >= 170 ? 100 : size + 14 }),
      change(`Joystick-Sichtbarkeit: ${opacity}%`, { joystickOpacity: opacity >= 100 ? 40 : opacity + 15 }),
      change(`Joystick-Totzone: ${Math.round(100 * deadzone)}%`, {
        deadzone: deadzone >= 0.3 ? 0.08 : round(deadzone + 0.04, 2),
      }),
      change(`Kamera: ${camera === 'follow' ? 'Nah' : 'Klassisch'}`, {
        camera: camera === 'follow' ? 'classic' : 'follow',
      }),
      change(`Grafik: ${graphics}`, { graphics: GRAPHICS[graphics] }),
      change(`Lauftempo: ${speed}×`, { speed: speed >= 1.5 ? 0.7 : round(speed + 0.2, 1) }),
      ...(Object.keys(KEYS) as KeyAction[]).map(
        (action): Button => [`${KEYS[action]}: ${controls[action].toUpperCase()}`, () => askForKey(action)],
      ),
      change('Standard\u00adbelegung', DEFAULTS),
      ['Zurück', mainMenu],
    ],
  )
}

function askForKey(action: KeyAction): void {
  remapping = action
  dialog('Taste zuweisen', 'Drücke die gewünschte Tastaturtaste. Escape bricht die Belegung ab.', [
    [
      'Abbrechen',
      () => {
        remapping = null
        inputSettings()
      },
    ],
  ])
}

/** Whether the key was waited for; then it does nothing else. */
export function assignKey(key: string): boolean {
  if (!remapping) return false
  if (key !== 'escape') {
    game.controls[remapping] = key
    applyControls()
  }
  remapping = null
  inputSettings()
  return true
}
