/** The plates of the creatures that fight, and both teams at a glance. */
import { own } from '../../core/lookup.ts'
import { STATUS } from '../../data/moves.ts'
import { TYPES } from '../../data/types.ts'
import type { SideIndex } from '../../logic/battle.ts'
import { genderOf, type Monster, species, TEAM_SIZE, xpToNext } from '../../logic/monster.ts'
import { type Children, h, hpBar } from '../../ui/ui.ts'
import { nameOf } from '../common.ts'
import type { BattleScene } from './base.ts'
import { catchUp, tell, toldOf, xpAt } from './story.ts'

const SIDES = ['me', 'foe'] as const

/** Milliseconds that a bar runs: at least, for each point, and at most. */
const RUN = { least: 250, point: 12, most: 900 }
const XP_RUN = 450

/** In place of an earlier one. */
export function buildHUD(scene: BattleScene): void {
  scene.hudEl?.remove()
  scene.hudEl = h('div#battle.layer', null, [sideRoom('foe'), sideRoom('me')])
  scene.ui.root.append(scene.hudEl)
  scene.huds.clear()
  scene.partyEls = []
  catchUp(scene.story, scene.b)
  renderHUD(scene)
}

/** Where the plates and the team bar of a side stand. */
const sideRoom = (side: (typeof SIDES)[number]): HTMLElement =>
  h('div.bside', { class: side }, h('div.bplates'))

const roomOf = ({ hudEl }: BattleScene, side: SideIndex): Element | null | undefined =>
  hudEl?.querySelector(`.bside.${SIDES[side]}`)

export function renderHUD(scene: BattleScene): void {
  const { hudEl, huds, story, hudHidden } = scene
  if (!hudEl) return
  const fighting = new Set(story.field.flat())
  for (const [uid, plate] of huds) {
    if (fighting.has(uid)) continue
    plate.remove()
    huds.delete(uid)
  }
  for (const side of [0, 1] as const) {
    for (const [slot, uid] of story.field[side].entries()) {
      const m = uid && scene.findMon(uid)
      if (!m) continue
      const plate = huds.get(m.uid) ?? newPlate(scene, m, side, slot)
      plate.hidden = hudHidden
      fillHud(scene, plate, m, side)
    }
  }
  drawTeams(scene)
}

function newPlate(scene: BattleScene, m: Monster, side: SideIndex, slot: number): HTMLElement {
  const plate = h('div.bhud', { class: slot === 1 ? `${SIDES[side]} second` : SIDES[side] })
  roomOf(scene, side)?.firstElementChild?.append(plate)
  scene.huds.set(m.uid, plate)
  return plate
}

export function fillHud(
  scene: BattleScene,
  plate: HTMLElement,
  m: Monster,
  side: SideIndex,
  hp = toldOf(scene.story, m).hp,
  xp = toldOf(scene.story, m).xp,
): void {
  const { lv, max } = toldOf(scene.story, m)
  plate.replaceChildren(
    h('div.top', null, [
      h('span.lv', null, `Lv. ${lv}`),
      genderMark(m),
      knownMark(scene, m, side),
      condition(scene, m),
      kinds(m),
    ]),
    h('div.name', null, `${nameOf(m)}${m.shiny ? ' ✨' : ''}`),
    hpBar(hp, max),
  )
  if (side === 1) return
  plate.append(h('div.num', null, points(hp, max)), xpBar(xp, lv))
}

const points = (hp: number, max: number): string => `${Math.max(0, Math.round(hp))}/${max}`

const xpBar = (xp: number, lv: number): HTMLElement => {
  const share = Math.min(100, (xp / xpToNext(lv)) * 100)
  return h('div.bar.xp', null, h('i', { style: { width: `${share}%` } }))
}

function genderMark(m: Monster): Children {
  const gender = genderOf(m)
  if (!gender) return null
  const [sign, title] = gender === 'w' ? ['♀', 'weiblich'] : ['♂', 'männlich']
  return h('span.sex', { class: gender, title }, sign)
}

function knownMark({ b, game }: BattleScene, m: Monster, side: SideIndex): Children {
  const known = side === 1 && b.kind === 'wild' && game.save.dex[m.id] === 2
  return known && h('span.known', { title: 'Schon gefangen' }, '◉')
}

function condition({ story }: BattleScene, m: Monster): Children {
  const status = own(STATUS, toldOf(story, m).status)
  return status && h('span.status', { style: { '--status': status.color } }, status.short)
}

function kinds(m: Monster): HTMLElement {
  const { type, type2 } = species(m)
  const types = [type, ...(type2 ? [type2] : [])].map(id => TYPES[id])
  const title = types.map(({ name }) => name).join(' / ')
  return h('span.kinds', { title }, types.map(({ icon }) => icon).join(''))
}

function drawTeams(scene: BattleScene): void {
  const { b, story, hudHidden } = scene
  for (const bar of scene.partyEls) bar.remove()
  const sides = b.kind === 'wild' ? ([0] as const) : ([0, 1] as const)
  scene.partyEls = sides.map(side => {
    const { team } = b.sides[side]
    const marks = Array.from({ length: TEAM_SIZE }, (_, i) => h('i', { class: markOf(team[i]) }))
    const bar = h('div.bparty', { class: SIDES[side] }, marks)
    bar.hidden = hudHidden
    roomOf(scene, side)?.append(bar)
    return bar
  })

  function markOf(m: Monster | undefined): string {
    if (!m) return 'empty'
    const { hp, status } = toldOf(story, m)
    return hp <= 0 ? 'out' : status ? 'st' : ''
  }
}

/** Lets the plate's health run from one value to the other. */
export async function tweenHp(scene: BattleScene, m: Monster, from: number, to: number): Promise<void> {
  tell(scene.story, m.uid, { hp: to })
  const plate = scene.huds.get(m.uid)
  const bar = plate?.querySelector('.bar')
  if (!plate || !bar) return
  const { max } = toldOf(scene.story, m)
  const number = plate.querySelector('.num')
  const duration = Math.min(RUN.most, RUN.least + Math.abs(from - to) * RUN.point)
  let shown = bar
  await scene.clock.tween(duration, u => {
    const hp = from + (to - from) * u
    const next = hpBar(hp, max)
    shown.replaceWith(next)
    shown = next
    if (number) number.textContent = points(hp, max)
  })
}

/** Lets the plate's experience grow up to what it is now, or to the next level if the creature reaches it. */
export async function tweenXp(scene: BattleScene, m: Monster): Promise<void> {
  const { xp: from, lv } = toldOf(scene.story, m)
  const to = xpAt(m, lv)
  tell(scene.story, m.uid, { xp: to })
  let bar = scene.huds.get(m.uid)?.querySelector('.bar.xp')
  if (!bar) return
  await scene.clock.tween(XP_RUN, u => {
    const next = xpBar(from + (to - from) * u, lv)
    bar?.replaceWith(next)
    bar = next
  })
}
