/** Who lives in a region, passes through it or waits there for the story to go on. */
import { JUNA } from '../../data/adventure.ts'
import { CARD_SITE, REGIONS, SUMMIT_SITE } from '../../data/regions.ts'
import { adventurersFor } from '../../data/towns.ts'
import { GUILD_BATTLES, GUILD_MEMBERS, trainerById } from '../../data/trainers.ts'
import type { ClassicLook } from '../../engine/characters/look.ts'
import { lookForRole } from '../../engine/characters.ts'
import type { Layout, Spot } from '../../logic/layout.ts'
import type { World } from './base.ts'
import type { NpcDefinition } from './npc.ts'

/** Metres within which a trainer without eyes of his own sees. */
const SIGHT = 7

const AGENT_LOOK: ClassicLook = {
  body: 'slim',
  skin: 3,
  hair: 'ponytail',
  hairColor: 1,
  top: 'coat',
  topColor: 0x24345a,
  accent: 0xffd27a,
  bottomColor: 0x1f2433,
  scarf: 0xffd27a,
  hat: 'beret',
  hatColor: 0x24345a,
  bag: 0x5a4632,
}

/** Wherever he is: before his laboratory, in it and at the end of the journey. */
export const ULME_LOOK: ClassicLook = {
  body: 'elder',
  skin: 1,
  hair: 'short',
  hairColor: 7,
  top: 'labcoat',
  topColor: 0xf2f4f2,
  accent: 0x5d7f99,
  bottomColor: 0x5a4a3a,
  glasses: true,
  beard: 0xe8e4dc,
}

/** Whoever comes later makes room for those who stand already. */
export function spawnRegionNPCs(world: World, region: number, layout: Layout): void {
  addResidents(world, region, layout)
  addGivers(world, region, layout)
  addAdventurers(world, region, layout)
  addAgent(world, region, layout)
  if (region === 0) addOpening(world, layout)
  addTrainers(world, layout)
  addChampion(world, region, layout)
  addCamp(world, region, layout)
}

const around = ({ x, z }: Spot, radius: number, angle: number): Spot => ({
  x: x + radius * Math.cos(angle),
  z: z + radius * Math.sin(angle),
})

/** The first free one of some points in a row; the last one when all are taken. */
function firstFree(world: World, spotAt: (i: number) => Spot, tries: number): Spot {
  let i = 0
  while (i < tries && world.blocked(spotAt(i).x, spotAt(i).z)) i++
  return spotAt(i)
}

const facing = (from: Spot, to: Spot): number => Math.atan2(to.x - from.x, to.z - from.z)

function addResidents(world: World, region: number, { npcs }: Layout): void {
  const people = REGIONS[region]!.npcs
  for (const { idx, role, name, x, z, schedule } of npcs) {
    // until then he is in the camp
    if (name.startsWith('Brix') && world.save.guild[CARD_SITE] !== 'done') continue
    const data = people[idx]
    world.addNPC({ id: `npc${idx}`, role, name, x, z, schedule, talk: 'resident', ...(data && { data }) })
  }
}

/** Those who only come for an errand; professors have their labs. */
function addGivers(world: World, region: number, { plaza }: Layout): void {
  const { npcs, quests } = REGIONS[region]!
  const known = new Set(npcs.map(({ name }) => name))
  let placed = 0
  for (const { id, giver } of quests) {
    if (known.has(giver) || giver.includes('Professor')) continue
    known.add(giver)
    const spot = around(plaza, plaza.r + 3, 2.2 + 0.9 * placed++)
    world.addNPC({ id: `giver:${id}`, role: 'reisender', name: giver, talk: 'giver', quest: id, ...spot })
  }
}

function addAdventurers(world: World, region: number, { plaza }: Layout): void {
  for (const adv of adventurersFor(region)) {
    const angle = adv.idx === 0 ? 0.95 : 3.95
    const spot = firstFree(world, i => around(plaza, plaza.r + 3.5 + 0.9 * i, angle), 10)
    const { name, model } = adv
    const ry = facing(spot, plaza)
    world.addNPC({
      id: `adv${adv.idx}`,
      role: 'reisender',
      name,
      talk: 'adventurer',
      nimbrel: model,
      adv,
      ry,
      ...spot,
    })
  }
}

/** She has moved on once her note is found. */
function addAgent(world: World, region: number, { plaza }: Layout): void {
  const { save } = world
  const quest = `clue_${region}`
  if (!save.flags['firstQuest'] || save.quests[quest]?.done) return
  const start = around(plaza, plaza.r + 2.5, 5.4)
  const spot = firstFree(world, i => ({ x: start.x + 1.1 * i, z: start.z - 0.7 * i }), 10)
  const ry = facing(spot, plaza)
  world.addNPC({
    id: 'juna',
    role: 'reisender',
    name: JUNA.name,
    talk: 'giver',
    quest,
    look: AGENT_LOOK,
    ry,
    ...spot,
  })
}

function addOpening(world: World, { buildings, plaza, ulme, mirror }: Layout): void {
  const { save } = world
  const lab = buildings.find(({ kind }) => kind === 'lab')
  if (lab && save.legends['fenro'] !== 'caught') {
    const { door } = lab
    const start = { x: door.x + 0.3 * (plaza.x - door.x), z: door.z + 0.3 * (plaza.z - door.z) }
    const spot = firstFree(world, i => ({ x: start.x + 1.2 * i, z: start.z + 0.6 * i }), 8)
    const look = { fenro: true } as const
    world.addNPC({
      id: 'fenroKlon',
      role: 'pukari',
      name: 'Fenro',
      talk: 'fenro',
      look,
      ry: facing(spot, plaza),
      ...spot,
    })
  }
  if (ulme && !save.flags['firstQuest']) {
    const ry = (-Math.PI / 2) * mirror
    world.addNPC({
      id: 'ulme',
      role: 'professor',
      name: 'Professor Ulme',
      talk: 'ulme',
      ry,
      ...ulme,
    })
  }
}

function addTrainers(world: World, { trainers }: Layout): void {
  for (const { id, x, z, ry } of trainers) {
    const trainer = trainerById(id)
    if (!trainer) continue
    const { cls, name, format, sight = SIGHT } = trainer
    const look = lookForRole(format === 'double' ? 'kind' : 'trainer', name)
    world.addNPC({ id, trainer: id, role: 'trainer', name: `${cls} ${name}`, x, z, ry, sight, look })
  }
}

function addChampion(world: World, region: number, { pavilion }: Layout): void {
  if (!pavilion) return
  const { name } = REGIONS[region]!.champion
  world.addNPC({
    id: 'champ',
    role: 'champion',
    name,
    x: pavilion.x,
    z: pavilion.z - 1.5,
    ry: 0,
    trainer: `champ_${region}`,
    champion: true,
    look: lookForRole('champion', name),
  })
}

function addCamp(world: World, region: number, { guild: camp }: Layout): void {
  const site = REGIONS[region]!.guild
  if (!camp || site === undefined || world.save.guild[site] === 'done') return
  const open = world.game.guildBattlesAt(site).filter(({ where }) => where !== 'station')
  const middle = (open.length - 1) / 2
  addGang(world, open, i => ({ x: camp.x + 2.2 * (i - middle), z: camp.z + 3 }))
  const last = open.at(-1)
  if (site !== CARD_SITE || !last) return
  // whoever speaks to him has to do with her from whom he has run away
  const at = { x: camp.x - 2.2 * middle - 1.8, z: camp.z + 3.4 }
  world.addNPC({ id: 'brixCamp', trainer: last.id, role: 'brix', name: 'Brix', guild: true, ry: 0, ...at })
}

function addGang(
  world: World,
  members: readonly { id: string; name: string; look: string }[],
  spotAt: (i: number) => Spot,
): void {
  for (const [i, { id, name, look }] of members.entries()) {
    world.addNPC({
      id,
      trainer: id,
      role: 'grunt',
      name,
      ry: 0,
      guild: true,
      look: lookForRole(look, name),
      ...spotAt(i),
    })
  }
}

/** Before the machine stops, and after it. */
export function spawnSummitNPCs(world: World): void {
  if (!world.save.flags['summitDone']) {
    // also those who were beaten on an earlier day: the end of the story is theirs, too
    const gang = GUILD_BATTLES[SUMMIT_SITE]!.map(({ id, member }) => {
      const { name } = GUILD_MEMBERS[member]
      return { id, name, look: member === 'kett' ? 'twin' : member }
    })
    addGang(world, gang, i => ({ x: 2.4 * (i - 1), z: -6 }))
    return
  }
  const friends: NpcDefinition[] = [
    { id: 'brixSummit', role: 'brix', name: 'Brix', talk: 'brix', x: 5, z: 4, ry: -0.6 },
    { id: 'vargaSummit', role: 'varga', name: 'Varga', talk: 'varga', x: -5, z: -6, ry: 0.4 },
  ]
  for (const friend of friends) world.addNPC(friend)
}
