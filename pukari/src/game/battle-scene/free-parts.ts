/** Where in the picture each side of a battle can be seen: below or above its plates, and above words and buttons. */
import type { Part } from '../framing.ts'
import type { BattleScene } from './base.ts'

const BOXES = '.bhud, .bparty, .blog, .bacts, .dlg, .dlg .who, .choices'
/** Share of the picture that stays free at its edges. */
const EDGE = 0.03
/** Whoever reads a tall list doesn't look at the fight. */
const LEAST = 0.48

/** The player's side and the opponent's. The page has to lay itself out for an answer. */
export function freeParts({ hudEl }: BattleScene): readonly [Part, Part] {
  const parts = [0, 1].map(() => ({ left: EDGE, right: 1 - EDGE, top: EDGE, bottom: 1 - EDGE }))
  const [own, foe] = parts as [Part, Part]
  for (const element of hudEl?.parentElement?.querySelectorAll(BOXES) ?? []) {
    const { top, bottom, left, width } = element.getBoundingClientRect()
    if (width === 0 || element.childNodes.length === 0) continue
    const { classList } = element
    if (!classList.contains('foe')) cut(own, top / innerHeight, bottom / innerHeight)
    if (classList.contains('me')) continue
    // a wide picture has more room beside the plate than below it
    if (classList.contains('foe') && left > innerHeight) foe.right = Math.min(foe.right, left / innerWidth)
    else cut(foe, top / innerHeight, bottom / innerHeight)
  }
  return [own, foe]
}

/** Whether all of that part of the picture can be seen. */
export function isUncovered({ hudEl }: BattleScene, { left, right, top, bottom }: Part): boolean {
  if (left < 0 || right > 1 || top < 0 || bottom > 1) return false
  for (const element of hudEl?.parentElement?.querySelectorAll(BOXES) ?? []) {
    const box = element.getBoundingClientRect()
    if (box.width === 0 || element.childNodes.length === 0) continue
    const isBeside = box.left > right * innerWidth || box.right < left * innerWidth
    if (!isBeside && box.top < bottom * innerHeight && box.bottom > top * innerHeight) return false
  }
  return true
}

function cut(part: Part, top: number, bottom: number): void {
  if (top + bottom < 1) part.top = Math.max(part.top, bottom)
  else part.bottom = Math.max(LEAST, Math.min(part.bottom, top - EDGE / 2))
}
