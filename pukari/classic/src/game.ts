/** Starts the classic edition. Whatever fails here shows on the page that loads it. */
import '../../../cloud/shared/older-browsers.ts'
import './scene/three.ts'
import { guardHaste } from '../../../cloud/shared/haste.ts'
import { applyControls } from './input/apply.ts'
import { listenToJoystick, resetJoystick } from './input/joystick.ts'
import { listenToKeys } from './input/keyboard.ts'
import { interact } from './interact.ts'
import { run } from './loop.ts'
import { KEY, readControls } from './save/controls.ts'
import { openSlots } from './save/slots.ts'
import { createScene } from './scene/scene.ts'
import { mapView } from './screens/journey.ts'
import { dex, mainMenu, team } from './screens/menu.ts'
import { $, stats } from './shell.ts'
import { toggleSound } from './sound.ts'
import { forest, game, play } from './state.ts'
import { showTitle, wireTitle } from './title.ts'

guardHaste()

const { slots, save } = openSlots(localStorage)
game.slots = slots
play(save)
const scene = createScene(forest)

const buttons = { team, dex, map: mapView, menu: mainMenu, sound: toggleSound, interact }
for (const [id, action] of Object.entries(buttons)) {
  $(id).onclick = () => {
    // or the space bar would press it again on the way
    $(id).blur()
    action()
  }
}

game.controls = readControls(localStorage.getItem(KEY))
listenToKeys(resetJoystick)
listenToJoystick()
applyControls()
wireTitle()
stats()
showTitle()
run(scene)
