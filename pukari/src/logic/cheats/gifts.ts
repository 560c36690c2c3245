/** Cheats that give something, and take it back when they are switched off. */
import { own } from '../../core/lookup.ts'
import type { Rng } from '../../core/rng.ts'
import { ITEM_ORDER, ITEMS } from '../../data/items.ts'
import { movesAtLevel, SPECIES_IDS, type SpeciesId } from '../../data/species.ts'
import { add, count, remove } from '../items/bag.ts'
import { evolutionChain, MAX_LEVEL, makeMonster, maxHp, teachMove } from '../monster.ts'
import { isRecord, listOf, recordOf, wholeOf } from '../save/read.ts'
import {
  type CheatUndo,
  type CreatureBefore,
  cleanMonster,
  type DexBefore,
  everyone,
  fillTeam,
  MAX_COINS,
  type Save,
} from '../save.ts'
import { CHEAT_COINS, CHEAT_LEVEL, type CheatId, type GiftId, ITEM_COUNT } from './table.ts'

/** Only gifts give something. */
export function give(save: Save, id: CheatId, undo: CheatUndo, rng?: Rng): void {
  if (id === 'allmons') undo.allmons = giveAllSpecies(save, rng)
  if (id === 'maxevo') undo.maxevo = evolveTeam(save)
  if (id === 'items') undo.items = fillBag(save)
}

/** The record may have come from a spoiled file. */
export function takeBack(save: Save, id: CheatId, undo: CheatUndo): void {
  if (id === 'allmons') takeSpecies(save, recordOf(undo.allmons))
  if (id === 'maxevo') restoreTeam(save, recordOf(undo.maxevo))
  if (id === 'items') takeItems(save, recordOf(undo.items))
  delete undo[id as GiftId]
}

type Taken<Gift extends keyof CheatUndo> = Partial<Record<keyof NonNullable<CheatUndo[Gift]>, unknown>>

function giveAllSpecies(save: Save, rng?: Rng): CheatUndo['allmons'] & {} {
  const owned = new Set(everyone(save).map(m => m.id))
  const dex: DexBefore = {}
  const uids: string[] = []
  for (const id of SPECIES_IDS) {
    markCaught(save, id, dex)
    if (owned.has(id)) continue
    const m = makeMonster(id, CHEAT_LEVEL, rng)
    save.box.push(m)
    uids.push(m.uid)
  }
  return { dex, uids }
}

function takeSpecies(save: Save, { dex, uids }: Taken<'allmons'>): void {
  const gifted = new Set(listOf(uids))
  for (const m of everyone(save)) {
    // the creature was a gift, what it holds is not
    if (gifted.has(m.uid) && m.held) add(save.bag, m.held)
  }
  save.team = save.team.filter(m => !gifted.has(m.uid))
  save.box = save.box.filter(m => !gifted.has(m.uid))
  save.daycare.mons = save.daycare.mons.filter(({ m }) => !gifted.has(m.uid))
  fillTeam(save)
  if (gifted.has(save.companion)) delete save.companion
  restoreDex(save, dex)
}

function evolveTeam(save: Save): CheatUndo['maxevo'] & {} {
  const before: Record<string, CreatureBefore> = {}
  const dex: DexBefore = {}
  for (const m of save.team) {
    const { id, lv, xp, hp, status } = m
    before[m.uid] = { id, lv, xp, hp, status, moves: m.moves.map(move => ({ ...move })) }
    m.id = evolutionChain(id).at(-1) ?? id
    m.lv = MAX_LEVEL
    m.xp = 0
    for (const move of movesAtLevel(m.id, m.lv)) teachMove(m, move)
    m.hp = maxHp(m)
    m.status = null
    markCaught(save, m.id, dex)
  }
  return { before, dex }
}

/** Wherever the creatures are by now. */
function restoreTeam(save: Save, { before, dex }: Taken<'maxevo'>): void {
  for (const m of everyone(save)) {
    const old = own(recordOf(before), m.uid)
    const restored = isRecord(old) && cleanMonster({ ...m, ...old })
    if (!restored) continue
    const { id, lv, xp, moves, status } = restored
    Object.assign(m, { id, lv, xp, moves })
    // one that fainted since stays so
    if (m.hp > 0) m.hp = Math.max(1, restored.hp)
    if (status) m.status = status
  }
  restoreDex(save, dex)
}

function fillBag(save: Save): CheatUndo['items'] & {} {
  const added: Record<string, number> = {}
  for (const id of ITEM_ORDER) {
    const missing = ITEM_COUNT - count(save.bag, id)
    if (ITEMS[id].category === 'key' || missing <= 0) continue
    added[id] = missing
    add(save.bag, id, missing)
  }
  const coins = Math.min(CHEAT_COINS, MAX_COINS - save.coins)
  save.coins += coins
  return { added, coins }
}

/** What the player has already spent of it is forgiven. */
function takeItems(save: Save, { added, coins }: Taken<'items'>): void {
  for (const [id, n] of Object.entries(recordOf(added))) {
    remove(save.bag, id, Math.min(count(save.bag, id), wholeOf(n, 0, ITEM_COUNT, 0)))
  }
  save.coins = Math.max(0, save.coins - wholeOf(coins, 0, CHEAT_COINS, 0))
}

function markCaught(save: Save, id: SpeciesId, dex: DexBefore): void {
  const before = save.dex[id] ?? 0
  if (before === 2) return
  dex[id] = before
  save.dex[id] = 2
}

/** What is still owned stays caught. */
function restoreDex(save: Save, dex: unknown): void {
  const owned = new Set<string>(everyone(save).map(m => m.id))
  for (const [id, before] of Object.entries(recordOf(dex))) {
    if (owned.has(id)) continue
    if (before === 1) save.dex[id] = 1
    else delete save.dex[id]
  }
}
