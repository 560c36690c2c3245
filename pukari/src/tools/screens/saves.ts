/** Saves to look at screens with. */
import { createRng } from '../../core/rng.ts'
import { ITEM_ORDER } from '../../data/items.ts'
import { SPECIES_IDS } from '../../data/species.ts'
import { makeMonster } from '../../logic/monster.ts'
import { ALL_QUESTS, acceptQuest } from '../../logic/progress.ts'
import { playedSave } from '../../logic/save/fixtures.ts'
import { newSave, type Save } from '../../logic/save.ts'

/** "new", "rich" or "all": everything caught, a box of 600. */
export function saveNamed(name: string): Save {
  if (name === 'new') return newSave({ name: 'Rio', gender: 'm' })
  const save = playedSave()
  // The fixed seed lets the box be made from the same random sequence each time.
  const rng = createRng('rich')
  // Amounts run from 1 to 12 and start over: the 12th item gets 12, the 13th gets 1.
  save.bag = Object.fromEntries(ITEM_ORDER.map((id, i) => [id, 1 + (i % 12)]))
  save.updated = '2026-12-31T18:24:00.000Z'
  // The first seven quests are accepted and left open; the next fifteen are entered as finished.
  for (const quest of ALL_QUESTS.slice(0, 7)) acceptQuest(save, quest)
  for (const quest of ALL_QUESTS.slice(7, 22))
    save.quests[quest.id] = { step: quest.steps.length, done: true }
  const all = name === 'all'
  const species = all ? SPECIES_IDS : SPECIES_IDS.filter((_, i) => i % 3 !== 1)
  species.forEach((id, i) => {
    // Reads as `(all || i % 4) ? 2 : 1`: outside "all", indexes 0, 4, 8 and so on get 1.
    save.dex[id] = all || i % 4 ? 2 : 1
  })
  // Levels go from 5 to 54, then start over at index 50.
  save.box = Array.from({ length: all ? 600 : 48 }, (_, i) =>
    makeMonster(SPECIES_IDS[(i * 7) % SPECIES_IDS.length]!, 5 + (i % 50), rng),
  )
  return save
}
