/** Saves as players have them, for tests. */
import { createRng } from '../../core/rng.ts'
import { makeMonster } from '../monster.ts'
import { newSave, type Save } from './record.ts'

/** Some hours in: a full team, a box, a guest in the daycare, an egg, quests, a tower run and cheats. */
export function playedSave(): Save {
  const rng = createRng('played')
  const creature = (id: string, lv: number) => makeMonster(id, lv, rng)
  const ids = ['glutdrach', 'blitzi', 'flatterling', 'quappi', 'felsling', 'funkli']
  const save: Save = {
    ...newSave({
      name: 'Mia',
      preset: 'lea',
      look: { nimbrel: 'Mage', outfit: 0xd8483a, cap: null },
      gender: 'w',
    }),
    playTime: 25_310,
    team: ids.map((id, place) => creature(id, 18 + place)),
    box: ['knister', 'geisterchen', 'kaeferli'].map(id => creature(id, 12)),
    bag: { pukariball: 12, trank: 4, disk_hieb: 1, pfadkarte: 1 },
    coins: 4120,
    badges: 5,
    champions: { 0: true, 1: true, 2: true, 3: true, 4: true },
    location: { map: 'region:5', x: 12.35, z: -40.2, ry: 1.57 },
    lastHeal: { map: 'region:5', x: 0, z: 34 },
    visited: { 0: true, 1: true, 2: true, 3: true, 4: true, 5: true },
    flags: { metUlme: true, starterChosen: true, starter: 'glutzahn', firstQuest: true, 'pzhint:2': 3 },
    quests: { q0_mira: { step: 1, done: true }, prof_5: { step: 1 } },
    trainers: { route_0_0: true, leader_0: true },
    puzzles: { 'region:0': true, 'gym:0': true },
    chests: { 'region:0': true },
    found: { 'crystal:Mondhöhle:1': true },
    guild: { 0: 'done' },
    daycare: { mons: [{ m: creature('knister', 14), steps: 420, startLv: 12 }], steps: 0, egg: false },
    eggs: [
      {
        id: 'blitzi',
        iv: { hp: 3, atk: 15, def: 8, speed: 12 },
        nature: 4,
        eggMoves: ['hieb'],
        shiny: false,
        total: 1000,
        left: 640,
      },
    ],
    daily: { wheel: '2026-12-20', campDay: '2026-12-20', camp: {}, 'raid:3': '2026-12-20:3' },
    rematch: { leader_0: '2026-12-20' },
    story: { chapter: 1 },
    stats: { wins: 84, caught: 12, battles: 97, losses: 4, steps: 20_115, 'caughtIn:0': 5 },
    worldTime: 1310,
    cheats: { on: { turbo: true }, undo: {} },
  }
  const [leader, second, third] = save.team as [Save['team'][0], Save['team'][0], Save['team'][0]]
  Object.assign(leader, { nick: 'Funke', held: 'heilbeere', shiny: true, caughtIn: 0, ball: 'pukariball' })
  Object.assign(second, { hp: 0, status: 'gift', ot: 'Jonas', g: 'w' })
  save.dex = Object.fromEntries([...save.team, ...save.box].map(({ id }) => [id, 2]))
  save.dex.schlummi = 1
  save.tower = { best: 9, tp: 14, run: { uids: [leader, second, third].map(m => m.uid), streak: 2, seed: 5 } }
  save.companion = leader.uid
  return save
}

/** The record of the game's first version, as its edition writes it. */
export function classicSave(): Record<string, unknown> {
  return {
    team: [
      { id: 'plaetscher', lv: 17, xp: 120, hp: 21, pp: { spritzer: 10 } },
      { id: 'felsling', lv: 9, xp: 0, hp: 0, pp: {} },
    ],
    box: [{ id: 'kaeferli', lv: 7, xp: 3, hp: 1, pp: { stoss: 20, ranke: 10 } }],
    badges: 5,
    balls: 11,
    potions: 0,
    coins: 960,
    dex: { plaetscher: 2, felsling: 2, kaeferli: 2, funkli: 1 },
    x: -12.5,
    z: 31,
    wins: 43,
    metProfessor: true,
    visited: { 'Professor Ulmes Labor': true, Moosbach: true },
    chests: { 0: true },
    puzzles: { 0: true, 1: true },
    champions: { 0: true, 1: true, 2: true, 3: true },
    trainers: { 0: 1, 1: 1, 3: 1, 200: 1 },
    guild: { 0: true, 1: true },
    quests: { Moosbach: true, Winddorf: true },
    crystals: { 'Flüsterhöhle:0': true, 'Mondhöhle:2': true },
    league: 0,
  }
}
