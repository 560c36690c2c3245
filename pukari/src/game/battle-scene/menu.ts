/** A question to the player whose answers are the buttons beside the log. */
import { bench } from '../../logic/battle.ts'
import type { Screen } from '../../ui/screen.ts'
import { FocusNav, h } from '../../ui/ui.ts'
import type { BattleScene } from './base.ts'
import { list, monCmd } from './buttons.ts'
import { showLine } from './log.ts'

export interface Menu<Answer> {
  /** Replaces the buttons; `back` is what that key does now. */
  show(buttons: readonly HTMLElement[], back?: () => void): void
  answer(value: Answer): void
}

/** `draw` shows the first buttons. Whoever calls `cancelChoice` meanwhile closes the menu with `cancelled`. */
export function openMenu<Answer>(
  scene: BattleScene,
  question: string,
  cancelled: Answer,
  draw: (menu: Menu<Answer>) => void,
): Promise<Answer> {
  const { ui } = scene
  scene.menuArea([])
  showLine(scene, question)
  const nav = new FocusNav(scene.actEl!)
  const screen: Screen = { el: h('div'), nav }
  return new Promise(resolve => {
    // a dialog over the menu may be answered when the menu has long been closed
    const open = () => ui.stack.includes(screen)
    const menu: Menu<Answer> = {
      show(buttons, back) {
        if (!open()) return
        scene.menuArea(buttons)
        screen.onBack = back
        nav.ensure()
      },
      answer(value) {
        if (!open()) return
        if (scene.cancelChoice === cancel) scene.cancelChoice = null
        ui.pop(screen)
        scene.menuArea([])
        resolve(value)
      },
    }
    function cancel(): void {
      while (open() && ui.top !== screen) ui.pop()
      menu.answer(cancelled)
    }
    ui.push(screen)
    scene.cancelChoice = cancel
    draw(menu)
  })
}

/** Which creature takes a fainted one's place; −1 when the menu was cancelled. */
export function chooseSwitch(scene: BattleScene): Promise<number> {
  return openMenu(scene, 'Welches Pukari soll kämpfen?', -1, menu => {
    const waiting = bench(scene.b.sides[0])
    menu.show([list(waiting.map(({ i, m }) => monCmd(m, '', { onclick: () => menu.answer(i) })))])
  })
}
