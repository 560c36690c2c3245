/** The battle's menu: asks the player what each of their creatures shall do in this turn. */
import { ITEMS, type ItemId } from '../../data/items.ts'
import type { Move } from '../../data/moves.ts'
import { SPECIES } from '../../data/species.ts'
import { effectiveness, TYPES } from '../../data/types.ts'
import {
  activeList,
  activeMon,
  type MoveOption,
  type PlayerOptions,
  playerOptions,
  STATUS,
  targetsFor,
} from '../../logic/battle.ts'
import { count } from '../../logic/items.ts'
import type { Monster } from '../../logic/monster.ts'
import { nameOf } from '../common.ts'
import type { BattleScene } from './base.ts'
import { back, catchHint, cmd, list, monCmd } from './buttons.ts'
import type { Answer } from './choice.ts'
import { type Menu, openMenu } from './menu.ts'

const PLAYER = 0
const FOE = 1
/** What is left to a creature whose moves are all used up. */
const STRUGGLE = 'verzweiflung'

interface Turn {
  scene: BattleScene
  menu: Menu<Answer>
  slot: number
  m: Monster
  options: PlayerOptions
  /** Whether the player can return to the creature before. */
  canBack: boolean
  /** The next move reaches the star stage. */
  star: boolean
}

/** `called` are places in the team whose creatures already come in for another one this turn. */
export async function chooseAction(
  scene: BattleScene,
  slot: number,
  canBack: boolean,
  called: readonly number[] = [],
): Promise<Answer> {
  const m = activeMon(scene.b, PLAYER, slot)
  const options = playerOptions(scene.b, slot)
  if (!m || !options) throw new Error(`Nobody stands in slot ${slot}`)
  options.switchTargets = options.switchTargets.filter(({ i }) => !called.includes(i))
  const plate = scene.huds.get(m.uid)
  plate?.classList.add('turn')
  const answer = await openMenu<Answer>(scene, `Was soll ${nameOf(m)} tun?`, 'cancel', menu =>
    mainPage({ scene, menu, slot, m, options, canBack, star: false }),
  )
  plate?.classList.remove('turn')
  return answer
}

function mainPage(turn: Turn): void {
  const { scene, menu, options, canBack } = turn
  const previous = canBack ? () => menu.answer('back') : undefined
  menu.show(
    [
      cmd('fight', '⚔️', 'Kampf', options.struggle ? 'Keine AP mehr' : '', {
        'data-autofocus': true,
        onclick: () => movePage(turn),
      }),
      cmd('team', '◉', 'Pukaris', '', { onclick: () => switchPage(turn) }),
      cmd('bag', '🎒', 'Tasche', '', { onclick: () => bagPage(turn) }),
      scene.opts.online
        ? cmd('run', '🏳️', 'Aufgeben', '', { onclick: () => giveUp(turn) })
        : cmd(
            options.canRun ? 'run' : 'run disabled',
            '🏃',
            'Flucht',
            options.canRun ? '' : 'Nicht möglich',
            {
              onclick: () => runAway(turn),
            },
          ),
      // fingers have no key for it
      ...(previous ? [back(previous)] : []),
    ],
    previous,
  )
}

function runAway({ scene, menu, slot, options }: Turn): void {
  if (options.canRun) menu.answer({ slot, type: 'run' })
  else scene.ui.toast('Aus diesem Kampf kannst du nicht fliehen!')
}

async function giveUp({ scene, menu, slot }: Turn): Promise<void> {
  if (await isSure(scene)) menu.answer({ slot, type: 'forfeit' })
}

/** Whether the player means to let the other one win. */
async function isSure({ ui, opts }: BattleScene): Promise<boolean> {
  const question = `Wirklich aufgeben? Dann gewinnt ${opts.online?.name}.`
  return (await ui.ask(question, ['Weiterkämpfen', 'Aufgeben'], { cancelIndex: 0 })) === 1
}

/** While the other player takes their time. False when the menu was cancelled, as it is once they have chosen. */
export function offerRetreat(scene: BattleScene, waiting: string): Promise<boolean> {
  return openMenu(scene, waiting, false, menu => {
    const leave = async () => {
      if (await isSure(scene)) menu.answer(true)
    }
    menu.show([cmd('run', '🏳️', 'Aufgeben', '', { onclick: leave })])
  })
}

function movePage(turn: Turn): void {
  const { scene, menu, slot, options } = turn
  if (options.struggle) {
    const [target = 0] = targetsFor(scene.b, PLAYER)
    menu.answer({ slot, type: 'move', move: STRUGGLE, target, star: false })
    return
  }
  const toMain = () => mainPage(turn)
  menu.show(
    [
      ...options.moves.map(option => moveButton(turn, option)),
      ...(options.canStar ? [starButton(turn)] : []),
      back(toMain),
    ],
    toMain,
  )
}

function moveButton(turn: Turn, { move, pp, max, disabled }: MoveOption): HTMLElement {
  // whom it hits is chosen later: until then it promises what it can do at best
  const factor = Math.max(...activeList(turn.scene.b, FOE).map(foe => factorOn(foe.m, move)))
  const { icon, color } = TYPES[move.type]
  const kind = ['move', disabled && 'disabled', move.power > 0 && factor > 1 && 'eff'].filter(Boolean)
  const onclick = () => {
    if (disabled) turn.scene.audio.sfx('error')
    else aim(turn, move)
  }
  return cmd(
    kind.join(' '),
    icon,
    move.name,
    `${effectWord(move, factor)} · AP\u00a0${pp}/${max}`,
    { onclick },
    color,
  )
}

const factorOn = (foe: Monster, { type }: Move): number => effectiveness(type, SPECIES[foe.id])

function effectWord({ power }: Move, factor: number): string {
  if (!power) return 'Status'
  if (factor > 1) return 'Sehr effektiv'
  if (factor === 0) return 'Wirkungslos'
  return factor < 1 ? 'Kaum effektiv' : `Stärke ${power}`
}

function starButton(turn: Turn): HTMLElement {
  const { star, scene } = turn
  const onclick = () => {
    turn.star = !star
    scene.audio.sfx('confirm')
    movePage(turn)
  }
  return cmd(
    star ? 'star on' : 'star',
    '★',
    star ? 'Sternstufe AN' : 'Sternstufe aus',
    'Einmal pro Kampf: alle Werte steigen',
    { onclick },
  )
}

/** Asks for the target where there is more than one. */
function aim(turn: Turn, move: Move): void {
  const { scene, menu, slot, star } = turn
  const foes = activeList(scene.b, FOE)
  const choose = (target: number) => menu.answer({ slot, type: 'move', move: move.id, target, star })
  // an attack may help its user, too
  if ((move.target === 'self' && !move.power) || foes.length < 2) {
    choose(foes[0]?.slot ?? 0)
    return
  }
  const toMoves = () => movePage(turn)
  const buttons = foes.map(({ slot: target, m }) => {
    const place = target === 0 ? 'links' : 'rechts'
    const effect = move.power > 0 ? ` · ${effectWord(move, factorOn(m, move))}` : ''
    return cmd('fight', '🎯', `Ziel: ${SPECIES[m.id].name}`, place + effect, {
      onclick: () => choose(target),
    })
  })
  menu.show([...buttons, back(toMoves)], toMoves)
}

function switchPage(turn: Turn): void {
  const { scene, menu, slot, options } = turn
  if (options.switchTargets.length === 0) {
    scene.ui.toast('Keine weiteren kampffähigen Pukaris.')
    return
  }
  const toMain = () => mainPage(turn)
  const buttons = options.switchTargets.map(({ i, m }) =>
    monCmd(m, '', { onclick: () => menu.answer({ slot, type: 'switch', to: i }) }),
  )
  menu.show([list(buttons), back(toMain)], toMain)
}

function bagPage(turn: Turn): void {
  const { scene, menu, options } = turn
  const items = options.items.filter(id => options.canCatch || ITEMS[id].category !== 'ball')
  if (items.length === 0) {
    scene.ui.toast('Keine einsetzbaren Gegenstände.')
    return
  }
  const toMain = () => mainPage(turn)
  menu.show([list(items.map(id => itemButton(turn, id))), back(toMain)], toMain)
}

function itemButton(turn: Turn, item: ItemId): HTMLElement {
  const { scene, menu, slot, m } = turn
  const { b } = scene
  const { name, desc, category } = ITEMS[item]
  const capsule = category === 'ball'
  const onclick = () => {
    if (capsule) menu.answer({ slot, type: 'item', item })
    else if (category === 'battle') menu.answer({ slot, type: 'item', item, target: m.uid })
    else patientPage(turn, item)
  }
  return cmd(
    'bag',
    capsule ? '🔴' : '🧪',
    `${name} ×${count(b.bag, item)}`,
    capsule ? `Fangchance ${catchHint(b, item)}` : desc,
    { onclick },
  )
}

/** Who gets the medicine. */
function patientPage(turn: Turn, item: ItemId): void {
  const { scene, menu, slot } = turn
  const toBag = () => bagPage(turn)
  const buttons = scene.b.sides[PLAYER].team.map(m =>
    monCmd(m, m.status ? STATUS[m.status].name : '', {
      onclick: () => menu.answer({ slot, type: 'item', item, target: m.uid }),
    }),
  )
  menu.show([list(buttons), back(toBag)], toBag)
}
