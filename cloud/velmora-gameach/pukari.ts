/** The creature game's own achievements: its sixteen seals and its sixteen champions. */
import { keys, SLOTS } from '../../pukari/src/logic/save/keys.ts'
import type { GameAchDef, GameAchRow, UnlockMap } from '../shared/ach.ts'
import { isObject, parsed } from '../shared/local-store.ts'

// The game's own table would bring along all that its residents say; a test compares the two.
// biome-ignore format: one region a line
const REGIONS: readonly (readonly [region: string, at: string, icon: string, leader: string, arena: string, champion: string])[] = [
  ['Moostal', 'im Moostal', '🌱', 'Fels-Fiete', 'Moosgarten-Arena', 'Meisterin Lin'],
  ['Korallküste', 'an der Korallküste', '💧', 'Perla', 'Muschel-Arena', 'Kapitän Marek'],
  ['Funkenfeld', 'im Funkenfeld', '⚡', 'Käpt’n Watt', 'Generator-Arena', 'Donnerfürstin Edda'],
  ['Blütenhain', 'im Blütenhain', '🌱', 'Blüte', 'Blütenpavillon', 'Hüterin Flora'],
  ['Käferwald', 'im Käferwald', '🌱', 'Forscher Nilo', 'Heckenlabyrinth', 'Waldmeister Hagen'],
  ['Sturmklippe', 'an der Sturmklippe', '🪽', 'Jette vom Team Funke', 'Windkanal-Arena', 'Sturmmeister Arvid'],
  ['Glutland', 'im Glutland', '🔥', 'Kapitän Rumo', 'Schmiede-Arena', 'Glutkönigin Sina'],
  ['Sternenau', 'in der Sternenau', '👻', 'Meisterin Aurelia', 'Planetarium-Arena', 'Sternenhüter Aven'],
  ['Nebelmoor', 'im Nebelmoor', '👻', 'Kira vom Nebelpass', 'Nebelarena', 'Nebelkönig Nox'],
  ['Frosttal', 'im Frosttal', '❄️', 'Rokko vom Gletscher', 'Gletscher-Arena', 'Frostmeisterin Elin'],
  ['Wipfelreich', 'im Wipfelreich', '🌱', 'Taro vom Waldturm', 'Baumkronen-Arena', 'Wipfelmeister Fynn'],
  ['Donnersteppe', 'in der Donnersteppe', '⚡', 'Mira vom Sturmfeld', 'Blitzleiter-Arena', 'Donnerkönigin Ira'],
  ['Kristallberg', 'am Kristallberg', '🪨', 'Nona der Kristallhöhle', 'Kristallgrotten-Arena', 'Kristallhüter Kai'],
  ['Mondbucht', 'an der Mondbucht', '👻', 'Lio der Mondbucht', 'Gezeiten-Arena', 'Mondmeisterin Selene'],
  ['Sonnenhöhe', 'auf der Sonnenhöhe', '🔥', 'Sora vom Sonnenplateau', 'Sonnenuhr-Arena', 'Sonnenmeister Sol'],
  ['Himmelskrone', 'in Himmelskrone', '🪽', 'Großmeisterin Aurelia', 'Himmelsspiegel-Arena', 'Himmelsmeisterin Auri'],
]

export const pukari: GameAchRow = {
  title: 'PUKARI',
  keys: SLOTS.map(keys.v2),
  read,
  defs: [
    ...REGIONS.map(([region, at, icon, leader, arena], i): GameAchDef => {
      const desc = `Besiege ${leader} (${arena}) ${at} und gewinne das Licht-Siegel ${i + 1}/16.`
      return { id: `siegel${i}`, icon, title: `Licht-Siegel: ${region}`, desc }
    }),
    ...REGIONS.map(([, at, , , , champion], i): GameAchDef => {
      const desc = `Besiege ${champion} ${at}.`
      return { id: `champ${i}`, icon: '♛', title: `Champion: ${champion}`, desc }
    }),
  ],
}

function read(text: string): UnlockMap {
  const save = parsed(text)
  if (!isObject(save)) return {}
  const { champions } = save
  const badges = Math.floor(Number(save['badges']))
  const won = REGIONS.flatMap((_, i) => [
    ...(i < badges ? [`siegel${i}`] : []),
    ...(isObject(champions) && champions[i] ? [`champ${i}`] : []),
  ])
  return Object.fromEntries(won.map(id => [id, 1]))
}
