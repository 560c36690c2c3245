import { expect, test } from 'vitest'
import { createRng } from '../core/rng.ts'
import { type BattleState, createBattle, replace, replaceFoe, runTurn } from './battle.ts'
import {
  applySnapshot,
  applyTrade,
  battleTeam,
  cleanChoices,
  cleanHello,
  cleanLook,
  hello,
  isCode,
  mirrorEvents,
  newCode,
  normCode,
  packMon,
  snapshot,
  unpackMon,
  unpackTeam,
} from './link.ts'
import { type Monster, makeMonster, maxHp } from './monster.ts'
import { newSave } from './save.ts'

const creature = (id: string, extra: Partial<Monster> = {}) => makeMonster(id, 20, createRng(id), extra)

/** What a message looks like on the other device. */
const sent = <T>(message: T): T => JSON.parse(JSON.stringify(message))

test('codes may be typed in small letters, with spaces and dashes', () => {
  expect(normCode('ab-cd e12')).toBe('ABCDE')
  expect(['ABCDE', 'ABCD1', 'ABCDI', 'ABCD', 'ABCDEF'].map(isCode)).toEqual([
    true,
    false,
    false,
    false,
    false,
  ])
  expect(newCode(() => 0.999)).toBe('99999')
  expect(isCode(newCode())).toBe(true)
  expect(normCode(undefined)).toBe('')
})

test('names with messages, telephone numbers or insults are replaced', () => {
  const letter = { nick: 'Hast du Snap?', ot: '0170 1234567' }
  expect(unpackMon(packMon(creature('blitzi', letter)))).toMatchObject({ ot: '?' })
  expect(unpackMon(packMon(creature('blitzi', letter)))?.nick).toBeFalsy()
  expect(cleanHello({ ...hello(newSave()), name: 'Du Hurensohn' })?.name).toBe('Trainer')
})

test('a traded creature arrives healthy, with a new uid and at most the friendship of a stranger', () => {
  const m = creature('blitzi', { friendship: 200, nick: '<b>Funki', held: 'heilbeere', nature: 3 })
  m.hp = 1
  m.status = 'gift'
  const arrived = unpackMon({ ...sent(packMon(m)), hp: 3, uid: m.uid, status: 'gift' }, { ot: 'Mia <3' })!
  expect(arrived).toMatchObject({
    id: 'blitzi',
    lv: 20,
    iv: m.iv,
    nature: 3,
    held: 'heilbeere',
    status: null,
  })
  expect(arrived).toMatchObject({ hp: maxHp(arrived), friendship: 70, ot: 'Mia 3', nick: 'bFunki' })
  expect(arrived.uid).not.toBe(m.uid)
  const packed = packMon(creature('blitzi', { friendship: 30, ot: 'x'.repeat(40) }))
  expect(unpackMon(packed)).toMatchObject({ friendship: 30, ot: 'x'.repeat(20) })
  expect(unpackMon(packMon(m))?.ot).toBe('?')
  for (const nobody of [null, 'blitzi', [], {}, { id: 'constructor' }]) expect(unpackMon(nobody)).toBeNull()
})

test('a trade puts the newcomer where the other one was', () => {
  const save = newSave()
  const [friend, rest] = [creature('blitzi'), creature('glutzahn')]
  save.team = [friend]
  save.box = [rest]
  save.companion = friend.uid
  expect(applyTrade(save, friend, creature('samenling'))).toEqual({
    ok: false,
    text: 'Dein letztes Pukari im Team kannst du nicht tauschen.',
  })
  expect(applyTrade(save, rest, null).text).toBe('Tausch fehlgeschlagen.')
  const theirs = creature('samenling', { nick: 'Moosi' })
  expect(applyTrade(save, rest, theirs)).toEqual({
    ok: true,
    inTeam: false,
    text: 'Moosi ist jetzt bei dir im Lager.',
  })
  expect(applyTrade(save, rest, theirs).text).toBe('Dieses Pukari gehört nicht (mehr) dir.')
  save.team.push(creature('plaetscher'))
  const next = creature('blitzor')
  expect(applyTrade(save, friend, next)).toMatchObject({ ok: true, inTeam: true })
  expect([save.team[0], save.box, save.companion]).toEqual([next, [theirs], null])
  expect([save.dex.blitzor, save.stats.trades]).toEqual([2, 2])
})

const HOST = ['glutzahn', 'blitzi', 'samenling'].map(id => creature(id, { nick: `Host ${id}` }))
const GUEST = ['plaetscher', 'blitzor', 'panzerlon'].map(id => creature(id, { nick: `Gast ${id}` }))

/** The battle as it begins on each device. */
function online(): { host: BattleState; guest: BattleState } {
  const lists = [HOST, GUEST].map(team => sent(team.map(packMon)))
  const teams = () => [unpackTeam(lists[0], 'h')!, unpackTeam(lists[1], 'g')!] as const
  const start = (own: Monster[], foe: Monster[]) =>
    createBattle({
      rng: createRng('online'),
      kind: 'trainer',
      pvp: true,
      starUnlocked: true,
      player: { team: own },
      foe: { team: foe },
    })
  const [host, guest] = teams()
  const [far, near] = teams()
  return { host: start(host, guest), guest: start(near, far) }
}

test('both devices build the same teams, or none', () => {
  const { host, guest } = online()
  expect(host.sides[0].team).toEqual(guest.sides[1].team)
  // nobody receives the own team
  expect(battleTeam(HOST, 'h')).toEqual(host.sides[0].team)
  expect(host.sides[0].team.map(({ uid, lv }) => [uid, lv])).toEqual([
    ['h0_glutzahn', 50],
    ['h1_blitzi', 50],
    ['h2_samenling', 50],
  ])
  expect(battleTeam([...HOST, ...GUEST], 'h')).toHaveLength(3)
  expect([unpackTeam([], 'g'), unpackTeam('team', 'g'), unpackTeam([packMon(HOST[0]!), {}], 'g')]).toEqual([
    null,
    null,
    null,
  ])
})

test('the guest sees the whole battle from its own side', () => {
  const { host, guest } = online()
  while (!host.result) {
    const next = (side: 0 | 1) => host.sides[side].team.findIndex(m => m.hp > 0)
    const ev = host.foeReplace.flatMap(slot => replaceFoe(host, slot, next(1)).ev)
    ev.push(...host.needReplace.flatMap(slot => replace(host, slot, next(0)).ev))
    ev.push(...runTurn(host, [], cleanChoices(host, 1, [{ slot: 0, type: 'move', star: true }])))
    const events = mirrorEvents(sent(ev), guest, { hostName: 'Mia' })
    expect(events).toHaveLength(ev.length)
    applySnapshot(guest, sent(snapshot(host)), true)
    expect(guest.sides[0].team).toEqual(host.sides[1].team)
    expect(guest.sides.map(side => side.active)).toEqual(host.sides.map(side => side.active).reverse())
    expect([guest.phase, guest.turnNo, guest.vol]).toEqual([host.phase, host.turnNo, host.vol])
    expect(guest.needReplace).toEqual(host.foeReplace)
  }
  expect([host.result.outcome, guest.result?.outcome].sort()).toEqual(['lose', 'win'])
})

test("the guest's device writes the texts anew from its own side", () => {
  const { host, guest } = online()
  const see = (event: object) => mirrorEvents([event], guest, { hostName: 'Mia' })[0]
  const place = { slot: 0, text: '…' }
  expect(see({ t: 'switchIn', side: 1, uid: 'g1_blitzor', ...place })).toMatchObject({
    side: 0,
    text: 'Los, Gast blitzor!',
  })
  expect(see({ t: 'switchOut', side: 0, uid: 'h0_glutzahn', ...place })).toMatchObject({
    side: 1,
    text: 'Mia ruft Host glutzahn zurück.',
  })
  expect(see({ t: 'star', side: 0, uid: 'h0_glutzahn', text: '' })).toMatchObject({
    text: 'Das gegnerische Host glutzahn erreicht die Sternstufe! Alle Werte steigen!',
  })
  expect(see({ t: 'end', outcome: 'lose', text: '' })).toEqual({
    t: 'end',
    outcome: 'win',
    text: 'Du hast Mia besiegt!',
  })
  expect(see({ t: 'needReplace', slots: [0], foe: [] })).toEqual({ t: 'needReplace', slots: [], foe: [0] })
  expect(host.format).toBe(1)
})

test('the host plays only what the guest may choose', () => {
  const { host } = online()
  const [active, , benched] = host.sides[1].team
  benched!.hp = 0
  const clean = (...list: unknown[]) => cleanChoices(host, 1, list)
  const fallback = { slot: 0, type: 'move', move: active!.moves[0]!.id, target: 0, star: false }
  expect(clean({ slot: 0, type: 'switch', to: 1 })).toEqual([{ slot: 0, type: 'switch', to: 1 }])
  for (const trick of [
    { slot: 0, type: 'switch', to: 0 },
    { slot: 0, type: 'switch', to: 2 },
    { slot: 0, type: 'switch', to: 'length' },
    { slot: 0, type: 'item', item: 'vitaltrank' },
    { slot: 0, type: 'run' },
    { slot: 0, type: 'move', move: 'sonnenflamme', star: 1 },
    { slot: 0, type: 'move', move: { toString: 1 } },
  ]) {
    expect(clean(trick)).toEqual([fallback])
  }
  const second = active!.moves[1]!.id
  expect(clean({ slot: 0, type: 'move', move: second, target: 1.7, star: true }, { slot: 0 })).toEqual([
    { slot: 0, type: 'move', move: second, target: 1, star: true },
  ])
  expect([clean({ slot: 1 }, null, 'x'), cleanChoices(host, 1, 'x')]).toEqual([[], []])
  for (const move of active!.moves) move.pp = 0
  expect(clean({ slot: 0, type: 'move', move: second })).toMatchObject([{ move: 'verzweiflung' }])
})

test("the guest's device ignores impossible values from the host", () => {
  const { host, guest } = online()
  const truth = sent(snapshot(host))
  const [own] = guest.sides[0].team
  for (const nonsense of [
    null,
    'x',
    [],
    { mons: 5, active: {}, vol: [], star: 3, need: 'x', phase: 'party' },
  ]) {
    applySnapshot(guest, nonsense, true)
    expect([guest.phase, guest.sides[0].active, own!.hp]).toEqual(['choose', [0], maxHp(own!)])
  }
  const state = { hp: 9999, status: 'constructor', statusTurns: 'x', pp: [-5, 'x'], held: 'trank' }
  const lies = {
    ...truth,
    mons: { [own!.uid]: state },
    result: { outcome: 'caught' },
    star: ['g0_nobody', 5],
  }
  for (const active of [
    [[0], [7]],
    [[0], [0.5]],
    [[0], ['0']],
    [[0], [0, 1]],
  ]) {
    applySnapshot(guest, { ...lies, active }, true)
    expect(guest.sides[0].active).toEqual([0])
  }
  expect(own).toMatchObject({ hp: maxHp(own!), status: null, statusTurns: 0 })
  expect(own!.moves[0]!.pp).toBe(0)
  expect([own!.held, guest.result, guest.star]).toEqual([undefined, null, [null, null]])

  const hit = { t: 'damage', side: 1, slot: 0, uid: own!.uid, amount: 5, hp: 9999, eff: 1, text: '<b>Autsch' }
  const see = (event: unknown) => mirrorEvents([event], guest, { hostName: 'Mia' })
  expect(see(hit)).toMatchObject([{ side: 0, hp: maxHp(own!), max: maxHp(own!), text: 'bAutsch' }])
  for (const wrong of [
    { uid: 'nobody' },
    { side: 2 },
    { slot: 4 },
    { amount: 'x' },
    { hp: undefined },
    { t: 'constructor' },
  ]) {
    expect(see({ ...hit, ...wrong })).toEqual([])
  }
  expect(mirrorEvents({ length: 3 }, guest, { hostName: 'Mia' })).toEqual([])
  const endless = Array(20_000).fill({ t: 'text', text: 'Noch eine Zeile' })
  expect(mirrorEvents(endless, guest, { hostName: 'Mia' }).length).toBeLessThan(30)
})

test('a greeting carries name, look and progress, each within its limits', () => {
  const save = newSave({ name: 'Rio', look: { hair: 'kurz' } })
  save.badges = 3
  save.dex = { blitzi: 2, glutzahn: 1 }
  expect(cleanHello(sent(hello(save)))).toEqual({
    v: 1,
    name: 'Rio',
    look: { hair: 'kurz' },
    badges: 3,
    caught: 1,
  })
  expect(cleanHello({ t: 'hello', v: 'x', name: ' <> ', look: [], badges: 99, caught: -4 })).toEqual({
    v: 0,
    name: 'Trainer',
    look: null,
    badges: 16,
    caught: 0,
  })
  expect([cleanHello(null), cleanHello({ t: 'bye' })]).toEqual([null, null])
})

test('a look brings plain values only, of the kind that the figure expects', () => {
  const base = { hair: 'kurz', height: 1, cape: false }
  const look = JSON.parse(
    `{ "hair": "<${'x'.repeat(30)}", "height": "riesig", "cape": true, "hat": 3, "bag": {}, "__proto__": "x" }`,
  )
  expect(cleanLook(look, base)).toEqual({ hair: 'x'.repeat(24), height: 1, cape: true, hat: 3 })
  expect(cleanLook(null, base)).toEqual(base)
})
