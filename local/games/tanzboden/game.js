/**
 * A leader dances, and everybody does the same. The large screen is the dance floor, telephones are the dancers' buttons;
 * alone, the arrow keys will do. Which of these a device is, the game kit knows.
 */
import { openPhone } from './phone.js'
import { openStage } from './stage.js'

LudovistaKit.keepAwake()
LudovistaKit.start({
  controller: room => openPhone(room),
  host: () => openStage({ hasKeys: false }),
  solo: () => openStage({ hasKeys: true }),
})
