import { expect, test } from 'vitest'
import { ANCIENT_IDS, SPECIES, SPECIES_IDS, type SpeciesId, STARTERS, speciesByType } from '../species.ts'

const dex = SPECIES_IDS.map(id => SPECIES[id])
const hex = (color: number) => `0x${color.toString(16).padStart(6, '0')}`

test('every species keeps the place in the dex that saves know', () => {
  expect(new Set(SPECIES_IDS).size).toBe(dex.length)
  expect(Object.keys(SPECIES)).toEqual(SPECIES_IDS)
  expect(dex.map(species => species.dexNo)).toEqual(dex.map((_, at) => at + 1))
  const landmarks: [SpeciesId, number][] = [
    ['blitzi', 1],
    ['schlummi', 17],
    ['form_0_0', 18],
    ['form_11_15', 209],
    ['auraflamme', 210],
    ['schnurrik', 214],
    ['magmadrach', 215],
    ['sporenfuerst', 260],
    ['fenro', 261],
    ['hutzel', 262],
    ['erzzauberer', 318],
  ]
  expect(landmarks.map(([id]) => [id, SPECIES[id].dexNo])).toEqual(landmarks)
})

test('evolutions form lines of up to three stages, without loops and shared targets', () => {
  const targets = dex.flatMap(species => species.evo?.to ?? [])
  expect(new Set(targets).size).toBe(targets.length)
  expect(targets.filter(id => !SPECIES[id])).toEqual([])

  const lengths = dex
    .filter(species => !targets.includes(species.id))
    .map(first => {
      let length = 1
      for (let evo = first.evo; evo; evo = SPECIES[evo.to].evo) length++
      return length
    })
  expect(Math.max(...lengths)).toBe(3)
  // a ring has no first stage, so its members would be missing here
  expect(lengths.reduce((sum, length) => sum + length)).toBe(dex.length)
})

test('among regional forms, item rules belong to Kristall and Raureif, night rules to Mond', () => {
  const special = dex.filter(({ lineage, evo }) => lineage !== undefined && (evo?.item || evo?.night))
  expect(special.map(({ id, evo }) => `${id} ${evo?.item ?? `night ${evo?.level}`}`)).toEqual([
    ...[1, 4, 7, 10, 13].map(index => `form_1_${index} eiskristall`),
    ...[1, 4, 7, 10, 13].map(index => `form_6_${index} kristallsplitter`),
    ...[1, 4, 7, 10, 13].map(index => `form_9_${index} night 41`),
  ])
})

// biome-ignore format: one species a line
test.each([
  ['form_0_0', 'Moosling', 'pflanze', '68/68/68/75', 0.58, '0x60cc5c 0x572eb8 0xcbebd5', 'shy', 'sprout', 0.62, 0, 0],
  ['form_0_1', 'Moosdorn', 'pflanze', '89/98/107/80', 0.38, '0x42cc3e 0x4f2aa7 0xcbebd5', 'aggressive', 'sprout', 0.92, 0, 1],
  ['form_0_2', 'Moosfeder', 'pflanze/flug', '109/120/98/142', 0.18, '0x2fc02a 0x482697 0xcbebd5', 'curious', 'sprout', 1.22, 0, 2],
  ['form_0_15', 'Moosgeist', 'geist', '91/121/91/132', 0.18, '0x3e4ecc 0xa7452a 0xd2cbeb', 'shy', 'wisp', 0.92, 5, 1],
  ['form_1_1', 'Raureifdorn', 'eis', '90/99/108/81', 0.36, '0x3ea8cc 0xa72a4f 0xcbd9eb', 'shy', 'biped', 0.92, 6, 1],
  ['form_3_4', 'Schattenglut', 'feuer', '89/115/80/97', 0.32, '0xb63ecc 0x64a72a 0xebcbe5', 'aggressive', 'biped', 0.92, 19, 1],
  ['form_6_13', 'Kristallgolem', 'erde/gestein', '108/99/126/54', 0.34, '0x763ecc 0x71a72a 0xe3cbeb', 'curious', 'golem', 1.02, 40, 1],
  ['form_9_1', 'Monddorn', 'geist', '94/103/112/84', 0.36, '0x553ecc 0x62a72a 0xdbcbeb', 'curious', 'biped', 0.92, 54, 1],
  ['form_10_0', 'Waldling', 'pflanze', '73/73/73/80', 0.54, '0x8bcc5c 0xb82eac 0xceebcb', 'shy', 'insect', 0.62, 60, 0],
  ['form_11_15', 'Dünengeist', 'elektro', '96/128/96/138', 0.12, '0x3ecc8c 0xa73f2a 0xcbebe8', 'playful', 'wisp', 0.92, 71, 1],
] as const)('the regional form %s is bred as it always was', (id, ...expected) => {
  const { name, type, type2, hp, atk, def, speed, catch: rate, look, behavior, family, stage } = SPECIES[id]
  expect([
    name, type2 ? `${type}/${type2}` : type, `${hp}/${atk}/${def}/${speed}`, rate, look.colors.map(hex).join(' '),
    behavior, look.plan, look.size, family, stage,
  ]).toEqual(expected)
})

test('regional forms round exact halves up and keep two decimals', () => {
  const { hp, atk, def, speed } = SPECIES.form_0_8
  expect([hp, atk, def, speed]).toEqual([118, 118, 118, 118])
  const forms = dex.filter(species => species.lineage !== undefined)
  expect(forms).toHaveLength(192)
  expect(Math.min(...forms.map(form => form.catch))).toBe(0.12)
  expect(forms.filter(form => form.catch === 0.12)).toHaveLength(18)
  expect(forms.filter(form => form.type2 === form.type)).toEqual([])
  expect(forms.filter(form => form.look.plan === 'bird')).toHaveLength(9)
})

// biome-ignore format: one species a line
test.each([
  ['hutzel', '72/66/84/78', 0.42, ['ranke', 'stoss'], 18],
  ['hutzelhut', '110/110/110/110', 0.2, ['ranke', 'stoss'], 34],
  ['pilzkoenig', '156/114/156/94', 0.12, ['ranke', 'spuk'], undefined],
  ['alpuff', '69/75/66/90', 0.42, ['fluegel', 'frosthauch'], 26],
  ['glubbadon', '141/103/141/85', 0.12, ['spritzer', 'spuk'], undefined],
  ['kosmolino', '108/118/103/141', 0.12, ['funken', 'spuk'], undefined],
  ['ninjo', '72/66/84/78', 0.42, ['stoss', 'stoss'], 26],
  ['hopplord', '108/146/108/108', 0.12, ['stoss', 'schlammwurf'], undefined],
] as const)('the model species %s draws its values from stage and temperament', (id, ...expected) => {
  const { hp, atk, def, speed, catch: rate, moves, evo } = SPECIES[id]
  expect([`${hp}/${atk}/${def}/${speed}`, rate, moves, evo?.level]).toEqual(expected)
})

test('creatures that share a model differ in their hue', () => {
  const looks = dex.flatMap(({ look }) => (look.plan === 'model' ? [`${look.model} ${look.tint?.hue}`] : []))
  expect(looks.filter((look, i) => looks.indexOf(look) < i)).toEqual([])
  expect(SPECIES.maskerado.look).toMatchObject({ tint: { hue: 0, glow: true } })
})

test('no two creatures share a name or a description, and none lacks one', () => {
  for (const texts of [dex.map(species => species.name), dex.map(species => species.bio)]) {
    expect(new Set(texts).size).toBe(texts.length)
    expect(texts.every(text => text.trim().length > 3)).toBe(true)
  }
})

test('legends and the guild cat stay out of the pools that wild creatures come from', () => {
  expect(ANCIENT_IDS).toEqual(['auraflamme', 'tiefenlied', 'sturmkron', 'mondhueter'])
  expect(STARTERS.map(id => SPECIES[id].type)).toEqual(['feuer', 'wasser', 'pflanze'])
  expect(speciesByType('normal')).not.toContain('fenro')
  expect(speciesByType('normal', { includeAncient: true })).toContain('fenro')
  expect(speciesByType('normal', { includeAncient: true })).not.toContain('schnurrik')
  expect(speciesByType('flug').slice(0, 3)).toEqual(['flatterling', 'form_0_2', 'form_1_2'])
  expect(speciesByType('constructor')).toEqual([])
})

test('names of object members and unknown forms are no species', () => {
  const ids: string[] = ['constructor', '__proto__', 'form_12_0']
  expect(ids.map(id => SPECIES[id])).toEqual([undefined, undefined, undefined])
})
