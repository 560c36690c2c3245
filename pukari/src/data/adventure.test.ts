import { expect, test } from 'vitest'
import { AMBUSHES, ARRIVALS, JUNA } from './adventure.ts'
import { REGIONS } from './regions.ts'

const scenes = Object.entries(AMBUSHES)

test('the guild waits on a path wherever it has no camp', () => {
  const campless = REGIONS.filter(region => region.guild === undefined).map(region => region.id)
  expect(Object.keys(AMBUSHES).map(Number)).toEqual(campless)
})

test.each(scenes)('region %s: the caught creature is named and no other placeholder is left', (_, scene) => {
  expect(scene.win.some(line => line.text.includes('{mon}'))).toBe(true)
  const filled = [...scene.intro, ...scene.win].map(line => line.text.replaceAll('{mon}', 'Pelzlo'))
  expect(filled.filter(text => /[{}]/.test(text))).toEqual([])
})

test.each(scenes)('region %s: the gang on the path is the one that speaks', (_, scene) => {
  const gang = { kett: ['Kett', 'Kora'], grunt: ['Gildenhelfer', 'Gildenhelferin'] }[scene.member]
  const present = scene.format === 'double' ? gang : gang.slice(0, 1)
  const absent = ['Erzähler', 'Kommandantin Varga', 'Brix']
  const speakers = new Set([...scene.intro, ...scene.win].map(line => line.who))
  expect([...speakers].filter(who => !who || ![...present, ...absent].includes(who))).toEqual([])
})

test('every region but the first has an arrival, and every region a lost note', () => {
  expect(ARRIVALS.map(text => text !== '')).toEqual(REGIONS.map(region => region.id > 0))
  expect(JUNA.notes).toHaveLength(REGIONS.length)
})
