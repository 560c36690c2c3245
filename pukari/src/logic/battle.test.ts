/*
 * Plays short battles and compares the events, the health and the state they leave. Builders make
 * creatures with fixed values, a battle between them and the choices for a turn; the dice hand out
 * listed draws in order and then the middle, so a test can steer one chance by placing its number
 * at the right position. A slot without a choice still acts by itself, which is why many turns get
 * an empty list. The battle changes the creatures it was given, so tests read results from those
 * same objects and make new ones for each independent fight.
 */
import { expect, test } from 'vitest'
import { createRng } from '../core/rng.ts'
import { MOVES, type MoveId, type StatusId } from '../data/moves.ts'
import {
  type BattleChoice,
  type BattleEvent,
  type BattleOptions,
  type BattleState,
  battleSummary,
  calcDamage,
  catchChance,
  createBattle,
  playerOptions,
  replace,
  replaceFoe,
  runTurn,
} from './battle.ts'
import { type Monster, makeMonster, maxHp } from './monster.ts'

/**
 * Cloned for each creature, so that no two of them share the inner iv object.
 */
const AVERAGE = { iv: { hp: 0, atk: 0, def: 0, speed: 0 }, nature: 6 }

/** A creature without surprises; it is called by its uid. */
function creature(
  uid: string,
  id: string,
  lv: number,
  moves: MoveId[],
  extra: Partial<Monster> = {},
): Monster {
  // Moves start with their full uses from MOVES, so a test can count what a turn takes away.
  const known = moves.map(move => ({ id: move, pp: MOVES[move].pp }))
  const m = makeMonster(id, lv, createRng(1), { ...structuredClone(AVERAGE), uid, moves: known, ...extra })
  if (extra.hp !== undefined) m.hp = extra.hp
  return m
}

/** Draws the given numbers, then always the middle. */
function dice(...draws: number[]) {
  // Only an exhausted list falls back to 0.5; a listed 0 is kept, because ?? reacts to undefined
  // and not to zero.
  return { next: () => draws.shift() ?? 0.5 }
}

/**
 * Options replace whole entries and are not merged: a test that passes `foe` or `player` must name
 * the team there again.
 */
function battle(own: Monster[], foes: Monster[], options: Partial<BattleOptions> = {}): BattleState {
  return createBattle({
    rng: dice(),
    kind: 'trainer',
    player: { team: own },
    foe: { team: foes },
    ...options,
  })
}

/**
 * What is given in `more` comes last and so can override slot 0.
 */
const use = (move: MoveId, more: { slot?: number; target?: number; star?: boolean } = {}): BattleChoice => ({
  slot: 0,
  type: 'move',
  move,
  ...more,
})

const kinds = (events: BattleEvent[]) => events.map(event => event.t)
const movers = (events: BattleEvent[]) => events.flatMap(event => (event.t === 'move' ? event.uid : []))
/**
 * Events without a text keep their place as undefined, so an index here is the same as in the
 * event list.
 */
const texts = (events: BattleEvent[]) => events.map(event => ('text' in event ? event.text : undefined))

// Zuckli at level 50: attack 60, defence 45, speed 95, 100 HP; Glutzahn: attack 57, defence 48, speed 70, 104 HP.
// A hit of power 40 from attack 60 on defence 48: 22 × 40 × 60 / 48 / 50 + 2 = 24
test.each<[string, MoveId, Partial<Monster>, Partial<Monster>, { crit?: boolean; weather?: string }, number]>(
  [
    ['plain', 'stoss', {}, {}, {}, 24],
    ['own type', 'funken', {}, {}, {}, 40],
    ['very effective', 'schlammwurf', {}, {}, {}, 53],
    ['hardly effective', 'ranke', {}, {}, {}, 13],
    ['critical', 'stoss', {}, {}, { crit: true }, 36],
    ['burned', 'stoss', { status: 'brand' }, {}, {}, 12],
    ['strong band', 'stoss', { held: 'kraftband' }, {}, {}, 26],
    ['last third of the HP, own first type', 'funken', { hp: 33 }, {}, {}, 52],
    ['last third of the HP, other type', 'stoss', { hp: 33 }, {}, {}, 24],
    ['thunderstorm', 'funken', {}, {}, { weather: 'storm' }, 52],
    ['rain on fire', 'glut', {}, {}, { weather: 'rain' }, 9],
    ['sky without effect', 'stoss', {}, {}, { weather: 'snow' }, 24],
  ],
)('damage: %s', (_, move, user, target, { crit = false, weather = null }, damage) => {
  // Rows build on the plain 24: a critical hit makes 24 × 1.5 = 36, a burn halves it to 12, and
  // the band gives 26. The storm's factor of 1.3 lifts the 40 of the own type to 52, as the last
  // third of the health does.
  const own = creature('own', 'blitzi', 50, ['stoss'], user)
  const foe = creature('foe', 'glutzahn', 50, ['stoss'], target)
  // The weather goes in through the battle, since calcDamage gets no weather of its own. Snow has
  // no entry in BATTLE_WEATHER and leaves the 24 as it is.
  const b = battle([own], [foe], { weather })
  expect(calcDamage(b, own, foe, MOVES[move], crit).dmg).toBe(damage)
})

// The first type of each gives the ability.
test.each<[string, string, MoveId, string, boolean, number]>([
  ['a flying creature hits slower ones harder', 'flatterling', 'fluegel', 'samenling', false, 67],
  ['a skin of earth softens every hit', 'blitzi', 'hieb', 'form_0_12', false, 23],
  ['a ghost softens very effective hits', 'blitzi', 'spuk', 'geisterchen', false, 53],
  ['a thick coat takes the extra out of critical hits', 'blitzi', 'stoss', 'fellino', true, 21],
])('ability: %s', (_, user, move, target, crit, damage) => {
  // No turn is run, so neither order nor accuracy plays a part; whether the hit is critical is
  // handed over and not drawn.
  const own = creature('own', user, 50, [move])
  const foe = creature('foe', target, 50, ['stoss'])
  expect(calcDamage(battle([own], [foe]), own, foe, MOVES[move], crit).dmg).toBe(damage)
})

// Ignoring works only in favour of the one who hits: stages that already help a critical hit still
// count.
test('a critical hit passes over lowered attack and raised defence only', () => {
  const own = creature('own', 'blitzi', 50, ['stoss'])
  const foe = creature('foe', 'glutzahn', 50, ['stoss'])
  const b = battle([own], [foe])
  const damage = (atk: number, def: number, crit: boolean) => {
    // Stages are kept by uid in the battle and not on the creature. Both are written on each call,
    // so no case inherits from the one before.
    b.vol['own']!.atk = atk
    b.vol['foe']!.def = def
    return calcDamage(b, own, foe, MOVES.stoss, crit).dmg
  }
  // Two stages down halve the attack, and two up double the defence. The 22 of the plain hit
  // becomes 11, and the fixed 2 makes it 13.
  expect([damage(-2, 0, false), damage(0, 2, false)]).toEqual([13, 13])
  expect([damage(-2, 0, true), damage(0, 2, true)]).toEqual([36, 36])
  // Helpful stages double the 22 to 44; with the fixed 2 that is 46, and × 1.5 it is 69.
  expect([damage(2, 0, true), damage(0, -2, true)]).toEqual([69, 69])
})

// Each step settles what the one before left open: a move of a higher bracket beats speed, speed
// beats luck, and luck decides only between equals.
test('a turn runs by bracket, speed and luck', () => {
  const slow = () => creature('slow', 'glutzahn', 50, ['stoss', 'blitzsprung'])
  const fast = () => creature('fast', 'blitzi', 50, ['stoss', 'blitzsprung'])
  // Creatures and battle are new for each call, because a turn takes health and uses away. The
  // foe's choice stays stoss, so a difference comes from the other side or the draws.
  const first = (own: Monster, foe: Monster, choice: BattleChoice, rng = dice()) =>
    movers(runTurn(battle([own], [foe], { rng }), [choice], [use('stoss')]))[0]
  expect(first(slow(), fast(), use('stoss'))).toBe('fast')
  expect(first(slow(), fast(), use('blitzsprung'))).toBe('slow')
  // Paralysis pulls the speed of 95 below the 70 of the other one.
  const lame = fast()
  lame.status = 'paralyse'
  expect(first(slow(), lame, use('stoss'))).toBe('slow')
  const twin = () => creature('twin', 'glutzahn', 50, ['stoss'])
  // Equal speeds leave it to the first two draws. The player's creature goes first when the first
  // draw is the lower one.
  expect(first(slow(), twin(), use('stoss'), dice(0.9, 0.1))).toBe('twin')
  expect(first(slow(), twin(), use('stoss'), dice(0.1, 0.9))).toBe('slow')
})

// The foe's blitzsprung goes ahead of faster creatures, yet it still comes after the switch.
test('a switch comes before every move, and the newcomer takes the hit', () => {
  const b = battle(
    [creature('a', 'glutzahn', 50, ['stoss']), creature('b', 'glutzahn', 50, ['stoss'])],
    [creature('foe', 'blitzi', 50, ['blitzsprung'])],
  )
  // Set by hand so that there is something to lose: leaving the field must clear the stages.
  b.vol['a']!.atk = 3
  const events = runTurn(b, [{ slot: 0, type: 'switch', to: 1 }])
  expect(kinds(events)).toEqual(['switchOut', 'switchIn', 'move', 'damage'])
  expect(events.at(-1)).toMatchObject({ uid: 'b' })
  // The turn in which a creature comes in already counts, hence turnsIn 1 at its end.
  runTurn(b, [{ slot: 0, type: 'switch', to: 0 }])
  expect(b.vol['a']).toEqual({ atk: 0, def: 0, speed: 0, turnsIn: 1 })
})

test('a move without uses falls back to the next, then to the last resort', () => {
  const m = creature('own', 'blitzi', 50, ['stoss', 'funken'])
  // steinpanzer does no damage, so the creature under test lives through both turns whatever it
  // uses.
  const b = battle([m], [creature('foe', 'panzerlon', 60, ['steinpanzer'])])
  const used = () => runTurn(b, [use('stoss')]).flatMap(e => (e.t === 'move' && e.side === 0 ? e.move : []))
  m.moves[0]!.pp = 0
  expect(used()).toEqual(['funken'])
  // One use of funken is gone, and the empty stoss does not fall below zero. The last resort later
  // costs no uses at all.
  expect(m.moves.map(move => move.pp)).toEqual([0, 24])
  m.moves[1]!.pp = 0
  expect(used()).toEqual(['verzweiflung'])
  expect(m.moves.map(move => move.pp)).toEqual([0, 0])
})

// The limit of 20 turns turns an endless fight into a failed check instead of a test that hangs.
test('two ghosts without uses still come to an end', () => {
  const [own, foe] = ['own', 'foe'].map(uid => creature(uid, 'geisterchen', 20, ['spuk']))
  for (const m of [own!, foe!]) m.moves[0]!.pp = 0
  const b = battle([own!], [foe!])
  while (!b.result && b.turnNo < 20) runTurn(b, [])
  expect(b.phase).toBe('end')
})

// The count goes down before the creature acts, and at zero it wakes and moves in the same turn.
// From 3 that makes two lost turns; without a count it behaves here as with 2.
test.each([
  [1, ['cure', 'move']],
  [3, ['statusBlock', 'statusBlock', 'cure', 'move']],
  [undefined, ['statusBlock', 'cure', 'move']],
])('sleep with a count of %s', (statusTurns, story) => {
  const sleeper = creature('own', 'panzerlon', 50, ['steinpanzer'], { status: 'schlaf' })
  if (statusTurns) sleeper.statusTurns = statusTurns
  const b = battle([sleeper], [creature('foe', 'glutzahn', 50, ['aufheizen'])])
  const seen: string[] = []
  while (!seen.includes('move')) {
    // Its stat events are left out, because steinpanzer raises its defence after the move and the
    // story is only about sleep.
    seen.push(...runTurn(b, []).flatMap(e => ('uid' in e && e.uid === 'own' && e.t !== 'stat' ? e.t : [])))
  }
  expect(seen).toEqual(story)
})

// Only what happens before the foe's own move is compared. This relies on blitzi being first and
// on the foe acting at all: without a foe's move findIndex gives −1, and the slice would drop just
// the last event.
test('a status move does nothing to creatures that are immune or have another condition', () => {
  const after = (id: string, move: MoveId, status: StatusId | null) => {
    const foe = creature('foe', id, 10, ['aufheizen'], { status })
    const events = runTurn(battle([creature('own', 'blitzi', 50, [move])], [foe]), [use(move)])
    return kinds(
      events.slice(
        0,
        events.findIndex(e => e.t === 'move' && e.side === 1),
      ),
    )
  }
  expect(after('glutzahn', 'spannungsfeld', null)).toEqual(['move', 'status'])
  expect(after('glutzahn', 'spannungsfeld', 'gift')).toEqual(['move', 'text'])
  expect(after('blitzor', 'spannungsfeld', null)).toEqual(['move'])
})

// konzentration adds two stages, so three turns reach 6 and the fourth can only report that
// nothing changes.
test('a stat changes by six stages at most, and the text says so', () => {
  const b = battle(
    [creature('own', 'blitzi', 50, ['konzentration'])],
    [creature('foe', 'glutzahn', 50, ['aufheizen'])],
  )
  for (let turn = 0; turn < 3; turn++) runTurn(b, [])
  expect(b.vol['own']!.atk).toBe(6)
  expect(texts(runTurn(b, []))).toContain('Angriff von Zuckli kann sich nicht weiter verändern.')
})

test('a held band saves a healthy creature once, but not from a cheat', () => {
  // Level 70 against level 5: without the band each of these hits is deadly.
  const fight = (held: Partial<Monster>, options: Partial<BattleOptions> = {}) => {
    const foe = creature('foe', 'glutzahn', 5, ['aufheizen'], { held: 'fokusband', ...held })
    const events = runTurn(battle([creature('own', 'blitzi', 70, ['funken'])], [foe], options), [])
    return { foe, events }
  }
  const saved = fight({})
  // Saved at 1 HP, and the band is used up. At 10 HP the creature is no longer at full health, so
  // it does not help.
  expect([saved.foe.hp, saved.foe.held]).toEqual([1, undefined])
  expect(texts(saved.events)).toContain('Glutzahn hält sich dank Haltegurt auf den Beinen!')
  expect(fight({ hp: 10 }).foe.hp).toBe(0)
  const cheated = fight({}, { cheat: { ohko: true } })
  // The cheat passes the band by without using it, so the creature faints with it still in hand.
  expect([cheated.foe.hp, cheated.foe.held]).toEqual([0, 'fokusband'])
})

test('berries heal or cure as soon as they can and are gone', () => {
  const hungry = creature('own', 'glutzahn', 50, ['aufheizen'], { held: 'heilbeere', hp: 60 })
  runTurn(battle([hungry], [creature('foe', 'blitzi', 50, ['stoss'])]), [])
  // 104 HP: 60 − 22, then a quarter of them back
  expect([hungry.hp, hungry.held]).toEqual([64, undefined])
  const healthy = creature('own', 'glutzahn', 50, ['aufheizen'], { held: 'klarbeere' })
  const events = runTurn(battle([healthy], [creature('foe', 'blitzi', 50, ['spannungsfeld'])]), [])
  // The cure follows the condition at once, before the creature's own move, so it never acts while
  // paralysed.
  expect(kinds(events).slice(0, 3)).toEqual(['move', 'status', 'cure'])
  expect([healthy.status, healthy.held]).toEqual([null, undefined])
})

// Neither move does damage, so the conditions alone explain the loss. Shares are rounded down: 104
// HP lose 13 to poison and end at 91.
test('burn and poison wear down at the end of a turn', () => {
  const burned = creature('own', 'panzerlon', 50, ['steinpanzer'], { status: 'brand' })
  const poisoned = creature('foe', 'glutzahn', 50, ['aufheizen'], { status: 'gift' })
  const full = [maxHp(burned), maxHp(poisoned)]
  runTurn(battle([burned], [poisoned]), [])
  expect([burned.hp, poisoned.hp]).toEqual([
    full[0]! - Math.floor(full[0]! / 16),
    full[1]! - Math.floor(full[1]! / 8),
  ])
})

test('high friendship can leave 1 hit point and cure a status condition', () => {
  const loyal = () => creature('own', 'glutzahn', 10, ['aufheizen'], { friendship: 220 })
  // tie, tie, accuracy, critical, spread, love
  const fight = (m: Monster, ...draws: number[]) =>
    runTurn(
      battle([m], [creature('foe', 'blitzi', 70, ['stoss'])], { rng: dice(...draws) }),
      [],
      [use('stoss', { target: 0 })],
    )
  const held = loyal()
  // 0.14 saves and 0.15 does not, so the chance at this friendship is 0.15 with the limit itself
  // excluded.
  fight(held, 0, 0, 0, 0.9, 0, 0.14)
  expect(held.hp).toBe(1)
  const lost = loyal()
  fight(lost, 0, 0, 0, 0.9, 0, 0.15)
  expect(lost.hp).toBe(0)
  const sick = creature('own', 'glutzahn', 50, ['aufheizen'], { friendship: 220, status: 'gift' })
  // Nothing but the ties draws before the cure here. Full health at the end shows that the cure
  // comes before poison takes its share.
  const rng = dice(0, 0, 0.19)
  runTurn(battle([sick], [creature('foe', 'glutzahn', 50, ['aufheizen'])], { rng }), [], [use('aufheizen')])
  expect([sick.status, sick.hp]).toEqual([null, maxHp(sick)])
})

// The one at level 70 fought and gets no event, while the one at 69 is named although it stayed on
// the bench.
test('only those are said to gain experience who can still use it', () => {
  const team = [creature('top', 'blitzi', 70, ['ansturm']), creature('near', 'blitzi', 69, ['ansturm'])]
  const foe = creature('foe', 'glutzahn', 5, ['stoss'], { hp: 1 })
  const events = runTurn(battle(team, [foe]), [use('ansturm')])
  expect(events.flatMap(event => (event.t === 'xp' ? event.uid : []))).toEqual(['near'])
})

// ansturm also hurts its user, so with 1 HP each both fall to one blow and the foe never gets to
// act.
test('the player wins when the last creatures of both sides faint together', () => {
  const own = creature('own', 'blitzi', 50, ['ansturm'], { hp: 1 })
  const foe = creature('foe', 'glutzahn', 50, ['stoss'], { hp: 1 })
  const b = battle([own], [foe], { foe: { team: [foe], name: 'Mira', trainer: true } })
  const events = runTurn(b, [])
  expect([own.hp, foe.hp, b.result]).toEqual([0, 0, { outcome: 'win' }])
  expect(events.at(-1)).toEqual({ t: 'end', outcome: 'win', text: 'Du hast Mira besiegt!' })
  // A finished battle takes no more turns and throws instead of returning an empty list.
  expect(() => runTurn(b, [])).toThrow('Battle not awaiting choices: end')
})

test('each side can use the star stage once in a battle', () => {
  const own = [creature('own', 'panzerlon', 50, ['steinpanzer'])]
  const foes = [creature('foe', 'panzerlon', 50, ['steinpanzer'])]
  // Both sides need their own permission: starUnlocked serves the player and `star` the foe.
  const b = battle(own, foes, { starUnlocked: true, foe: { team: foes, star: true } })
  expect(playerOptions(b, 0)?.canStar).toBe(true)
  const stars = () =>
    runTurn(b, [use('steinpanzer', { star: true })]).flatMap(e => (e.t === 'star' ? e.uid : []))
  expect(stars()).toEqual(['own', 'foe'])
  // The star gives one stage to each stat, and steinpanzer adds two more to defence, which makes
  // 3.
  expect(b.vol['own']).toMatchObject({ atk: 1, def: 3, speed: 1 })
  const damage = () => calcDamage(b, own[0]!, foes[0]!, MOVES.springflut, false).dmg
  const shining = damage()
  // Taking the star away by hand leaves the stages as they are, so the ratio shows only its own
  // factor of 1.2 on damage. It is compared loosely because damage is a whole number.
  b.star[0] = null
  expect(shining / damage()).toBeCloseTo(1.2, 1)
  // Put back before the next turn, so that the refusal is checked in the state the battle itself
  // had produced.
  b.star[0] = 'own'
  expect(stars()).toEqual([])
  expect(playerOptions(b, 0)?.canStar).toBe(false)
})

test('a giant acts in its place and again at the end, and a helper decides for itself', () => {
  const giant = creature('giant', 'panzerlon', 50, ['steinpanzer'], { boss: 3 })
  const own = creature('own', 'blitzi', 50, ['funken'])
  // `ally` marks the second creature as one that picks for itself; the turn below gets a choice
  // for slot 0 only.
  const ally = creature('ally', 'samenling', 50, ['heilgesang', 'ranke'], { ally: 'Ranger Mika' })
  const b = battle([own, ally], [giant], { kind: 'wild', format: 'double' })
  // The copy with boss 1 gives the ordinary health, of which the giant has three times as much.
  expect(giant.hp).toBe(3 * maxHp({ ...giant, boss: 1 }))
  const events = runTurn(b, [use('funken')])
  // Speed orders the first three, and the second move of the giant follows after everybody else.
  expect(movers(events)).toEqual(['own', 'giant', 'ally', 'giant'])
  expect(events.find(e => e.t === 'move' && e.uid === 'ally')).toMatchObject({ move: 'ranke' })
})

// Two draws go to ties, the third to the attempt. At equal speed 0.449 is enough and 0.451 is not,
// so the chance is 0.45; after one failure 0.599 is enough, in line with 0.15 more.
test('running away gets easier with speed and with every attempt', () => {
  const run = (rng: { next(): number }, own = 'glutzahn') => {
    const foe = creature('foe', 'glutzahn', 5, ['aufheizen'])
    const b = battle([creature('own', own, 5, ['aufheizen'])], [foe], { kind: 'wild', rng })
    const flee = (): BattleChoice[] => [{ slot: 0, type: 'run' }]
    const ok: boolean[] = []
    while (!b.result) {
      ok.push(runTurn(b, flee(), [use('aufheizen')]).some(e => e.t === 'run' && e.ok))
    }
    return ok
  }
  expect(run(dice(0, 0, 0.449))).toEqual([true])
  // after a failed attempt the foe's move draws nothing
  expect(run(dice(0, 0, 0.451, 0, 0, 0.599))).toEqual([false, true])
  // A trainer's battle refuses the attempt with a text, whatever the speeds are.
  const b = battle([creature('own', 'blitzi', 5, ['stoss'])], [creature('foe', 'glutzahn', 5, ['stoss'])])
  expect(texts(runTurn(b, [{ slot: 0, type: 'run' }]))[0]).toBe('Aus diesem Kampf kannst du nicht fliehen!')
})

test('weak, sleeping and small creatures are easier to catch', () => {
  const chance = (foe: Monster, ball = 'pukariball', options: Partial<BattleOptions> = {}) =>
    catchChance(battle([creature('own', 'blitzi', 10, ['stoss'])], [foe], options), foe, ball)
  const glutzahn = (extra: Partial<Monster> = {}, lv = 10) =>
    creature('foe', 'glutzahn', lv, ['stoss'], extra)
  // Full health gives 0.2728. Half of 28 HP missing multiplies that by 1.85 to about 0.505, frost
  // by 1.6 to about 0.436, and the higher level by 0.85 to about 0.232.
  expect(chance(glutzahn())).toBeCloseTo(0.44 * 0.62)
  expect(chance(glutzahn({ hp: 14 }))).toBeCloseTo(0.44 * 0.62 * (1 + (1.7 * 14) / 28))
  expect(chance(glutzahn({ status: 'frost' }))).toBeCloseTo(0.44 * 0.62 * 1.6)
  expect(chance(glutzahn({ status: 'gift' }))).toBeCloseTo(0.44 * 0.62 * 1.25)
  expect(chance(glutzahn({}, 41))).toBeCloseTo(0.44 * 0.62 * 0.85)
  // An ordinary throw stops at 0.97, however good the conditions are. Only the meisterball, even
  // on a giant, or the cheat reaches 1, and an item that is no capsule gives 0.
  expect(chance(glutzahn({ hp: 1, status: 'schlaf' }), 'sternball')).toBe(0.97)
  expect(chance(glutzahn({ boss: 6 }), 'meisterball')).toBe(1)
  expect(chance(glutzahn(), 'pukariball', { cheat: { catch: true } })).toBe(1)
  expect(chance(glutzahn(), 'trank')).toBe(0)
})

const capsule = (item: 'pukariball' | 'heilball' | 'freundball'): BattleChoice[] => [
  { slot: 0, type: 'item', item },
]

test('a caught creature keeps its state and ends the battle', () => {
  const foe = creature('foe', 'glutzahn', 10, ['stoss'], { hp: 3, status: 'schlaf', statusTurns: 3 })
  const own = creature('own', 'blitzi', 10, ['stoss'])
  const bag = { pukariball: 1 }
  // Zeros let every shake succeed. The battle works on the very bag it was given, and an item
  // whose count reaches zero disappears from it.
  const b = battle([own], [foe], { kind: 'wild', player: { team: [own], bag }, rng: dice(0, 0, 0, 0, 0, 0) })
  const events = runTurn(b, capsule('pukariball'), [use('stoss')])
  // The foe was told to strike, but the catch comes first and its move is dropped. Experience is
  // given for a catch too.
  expect(kinds(events)).toEqual(['ball', 'caught', 'xp', 'end'])
  expect(events[0]).toMatchObject({ shakes: 3, caught: true, text: 'Du wirfst eine Pukari-Kapsel!' })
  expect([bag, foe.hp, foe.status]).toEqual([{}, 3, 'schlaf'])
  expect(battleSummary(b)).toMatchObject({ outcome: 'caught', caught: foe })
  expect(b.result).toMatchObject({ ball: 'pukariball' })
})

test("some capsules heal or befriend what they catch; none is used up on a trainer's creature", () => {
  const throwOne = (item: 'heilball' | 'freundball', kind: 'wild' | 'trainer') => {
    const foe = creature('foe', 'glutzahn', 10, ['stoss'], { hp: 3, status: 'schlaf' })
    const own = creature('own', 'blitzi', 10, ['stoss'])
    const bag = { [item]: 1 }
    const b = battle([own], [foe], { kind, player: { team: [own], bag }, rng: dice(0, 0, 0, 0, 0, 0) })
    runTurn(b, capsule(item), [use('stoss')])
    return { foe, bag }
  }
  const { foe } = throwOne('heilball', 'wild')
  expect([foe.hp, foe.status]).toEqual([maxHp(foe), null])
  expect(throwOne('freundball', 'wild').foe.friendship).toBe(160)
  // A trainer's creature can't be caught, and the refused throw leaves the capsule in the bag.
  expect(throwOne('freundball', 'trainer').bag).toEqual({ freundball: 1 })
})

test('the text after a failed catch depends on how often the capsule shook', () => {
  const own = creature('own', 'blitzi', 10, ['stoss'])
  const foe = creature('foe', 'glutzahn', 10, ['aufheizen'])
  // After the two ties, two shakes succeed and 0.9 fails the third, which gives shakes 2 and the
  // text for a near catch. The capsule is used up all the same.
  const rng = dice(0, 0, 0, 0, 0.9)
  const b = battle([own], [foe], { kind: 'wild', player: { team: [own], bag: { pukariball: 2 } }, rng })
  const events = runTurn(b, capsule('pukariball'), [use('aufheizen')])
  expect(events[0]).toMatchObject({ shakes: 2, caught: false })
  expect(events[1]).toMatchObject({ t: 'escape', text: 'Argh! Beinahe gefangen!' })
  expect(b.bag).toEqual({ pukariball: 1 })
})

test('items work on whom they were meant for, and stay when they can not help', () => {
  const own = creature('own', 'glutzahn', 50, ['aufheizen'], { hp: 50 })
  const fainted = creature('out', 'glutzahn', 50, ['aufheizen'], { hp: 0 })
  const bag = { trank: 2, angriffsplus: 1 }
  const foe = creature('foe', 'glutzahn', 50, ['aufheizen'])
  const b = battle([own, fainted], [foe], { player: { team: [own, fainted], bag } })
  // Without a target the item goes to the creature that acts. The first two kinds are enough to
  // tell a used item from a refused one, where only a text comes before the foe's move.
  const give = (item: 'trank' | 'angriffsplus', target?: string) =>
    kinds(runTurn(b, [{ slot: 0, type: 'item', item, ...(target && { target }) }])).slice(0, 2)
  expect(give('trank')).toEqual(['item', 'heal'])
  expect(own.hp).toBe(85)
  expect(give('trank', 'out')).toEqual(['text', 'move'])
  expect(give('angriffsplus')).toEqual(['item', 'stat'])
  // The only angriffsplus was used the turn before, so this one fails for lack of stock. Together
  // with the refused trank, that leaves exactly one trank in the bag.
  expect(give('angriffsplus')).toEqual(['text', 'move'])
  expect(bag).toEqual({ trank: 1 })
})

test('fighters learn from a foe, the others half as much, the fainted nothing', () => {
  const [fighter, friend, fainted] = ['a', 'b', 'c'].map(uid => creature(uid, 'blitzi', 50, ['funken']))
  fainted!.hp = 0
  const team = [fighter!, friend!, fainted!]
  const weak = () => creature('foe', 'glutzahn', 50, ['stoss'], { hp: 1 })
  // The team is shared by all four battles, but the foe is made anew, since each fight ends with
  // it fainted.
  const gains = (options: Partial<BattleOptions>) =>
    runTurn(battle(team, [weak()], options), []).flatMap(e => (e.t === 'xp' ? [[e.uid, e.amount]] : []))
  // 49 × 50 / 5
  expect(gains({})).toEqual([
    ['a', 490],
    ['b', 245],
  ])
  expect(gains({ expShare: false })).toEqual([['a', 490]])
  // The cheat multiplies by ten and keeps the half for those who only watched.
  expect(gains({ cheat: { xp: true } })).toEqual([
    ['a', 4900],
    ['b', 2450],
  ])
  expect(gains({ noXp: true })).toEqual([])
})

test('evolutions and new moves wait for the end of the battle', () => {
  // Four moves are already known, so a fifth can't simply be added and ends up as a request.
  const own = creature('own', 'blitzi', 16, ['stoss', 'hieb', 'kratzer', 'glut'])
  const foes = ['x', 'y'].map(uid => creature(uid, 'glutzahn', 45, ['aufheizen'], { hp: 1 }))
  const b = battle([own], foes)
  const events = [...runTurn(b, []), ...runTurn(b, [])]
  // Levels rise at once during the battle; only the change of form is put off, and so the id is
  // still the old one.
  expect(own.lv).toBe(18)
  expect(events.filter(e => e.t === 'levelup').every(e => e.uid === 'own')).toBe(true)
  expect(b.pendingEvolutions).toEqual([{ uid: 'own', to: 'blitzor' }])
  expect(b.learnRequests.length).toBeGreaterThan(0)
  expect(own.id).toBe('blitzi')
})

test('one creature left for two empty places: one is asked for, the other stays empty', () => {
  const team = ['a', 'b', 'c'].map((uid, i) =>
    creature(uid, 'glutzahn', 5, ['stoss'], { hp: i < 2 ? 1 : 20 }),
  )
  const foes = ['x', 'y'].map(uid => creature(uid, 'blitzi', 50, ['stoss']))
  const b = battle(team, foes, { format: 'double' })
  // Each foe aims at another place, so both fighters of the player fall in the same turn.
  const blows = [use('stoss', { target: 0 }), use('stoss', { slot: 1, target: 1 })]
  const events = runTurn(b, [], blows)
  expect(events.at(-1)).toEqual({ t: 'needReplace', slots: [0], foe: [] })
  // The place that is asked for still holds the fainted creature, while the one nobody can fill is
  // already null.
  expect([b.phase, b.sides[0].active]).toEqual(['replace', [0, null]])
  // Creature 1 has fainted, and place 1 was not asked for. Both tries are refused without an
  // event, and the battle goes on waiting.
  expect([replace(b, 0, 1), replace(b, 1, 2)]).toEqual([
    { ok: false, ev: [] },
    { ok: false, ev: [] },
  ])
  expect(texts(replace(b, 0, 2).ev)).toEqual(['Los, Glutzahn!'])
  expect([b.phase, b.sides[0].active]).toEqual(['choose', [2, null]])
  // Once no place is pending, a further call throws instead of returning a refusal.
  expect(() => replace(b, 0, 2)).toThrow('No replacement pending')
})

test('a double battle with an empty bench goes on with one creature', () => {
  const team = [
    creature('a', 'glutzahn', 5, ['stoss'], { hp: 1 }),
    creature('b', 'panzerlon', 70, ['steinpanzer']),
  ]
  const foes = ['x', 'y'].map(uid => creature(uid, 'blitzi', 50, ['stoss']))
  const b = battle(team, foes, { format: 'double' })
  runTurn(b, [], [use('stoss', { target: 0 }), use('stoss', { slot: 1, target: 1 })])
  // Nobody is left on the bench, so the phase goes straight back to choosing without asking for a
  // replacement.
  expect([b.phase, b.sides[0].active]).toEqual(['choose', [null, 1]])
  expect(playerOptions(b, 0)).toBeNull()
  // aims at a place that nobody holds any more
  expect(movers(runTurn(b, [], [use('stoss', { target: 0 })]))).toContain('x')
})

test('online both players choose for themselves, nobody grows and nobody cheats', () => {
  const own = [creature('a', 'glutzahn', 50, ['stoss']), creature('b', 'glutzahn', 50, ['stoss'])]
  const foes = [creature('x', 'glutzahn', 50, ['stoss'], { hp: 1 }), creature('y', 'glutzahn', 50, ['stoss'])]
  const b = battle(own, foes, { pvp: true, cheat: { god: true } })
  // Cheats are dropped when the battle is created, even if the options bring them along.
  expect(b.cheat).toBeNull()
  const events = runTurn(b, [use('stoss')], [{ slot: 0, type: 'switch', to: 1 }])
  expect(kinds(events)).toEqual(['switchOut', 'switchIn', 'move', 'damage'])
  // x comes back with 1 HP and takes the hit meant for its place. Unlike a foe that the computer
  // plays, it is not replaced by itself: the other player is asked through foeReplace.
  runTurn(b, [use('stoss')], [{ slot: 0, type: 'switch', to: 0 }])
  expect(b.foeReplace).toEqual([0])
  expect(() => replaceFoe(b, 1, 1)).toThrow('No foe replacement pending')
  expect(replaceFoe(b, 0, 1).ok).toBe(true)
  expect([b.phase, own.map(m => m.xp)]).toEqual(['choose', [0, 0]])
})
