/** What the sixteen regions offer: their people, healing, chests and riddles, champions, legends and travel. */
import { counted } from '../../../src/core/german.ts'
import { pukarisOf } from '../../../src/data/types.ts'
import { TYPES } from '../data/moves.ts'
import type { Marker, Resident } from '../data/places.ts'
import { GUILD_SITES, REGIONS, type Region } from '../data/regions.ts'
import { SPECIES, SPECIES_IDS } from '../data/species.ts'
import { make, restore } from '../rules/creature.ts'
import { isOpen } from '../rules/progress.ts'
import { isMarked, mark, ownedSpecies } from '../save/record.ts'
import { type Button, choice, close, dialog, stats, toast } from '../shell.ts'
import { game, notePosition, placePlayer } from '../state.ts'
import { battle } from './battle.ts'
import { mainMenu } from './menu.ts'

/**
 * A resident at place 1 to 6 speaks the line at index place - 1. Place 0 is the professor, who has
 * no line here.
 */
const LINES = [
  'Auf den Wegen warten Trainer und spannende Kämpfe.',
  'In dieser Stadt kannst du versteckte Truhen entdecken.',
  'Unsere Arenaprüfung beginnt erst nach dem Siegelrätsel.',
  'Die örtlichen Pukaris unterscheiden sich von denen anderer Städte.',
  'Die Luftschiff-Bande wurde in der Nähe gesichtet!',
  'Man sagt, einige Pukaris seien uralte Wächter.',
]

/**
 * Any place above 0 gives one spoken line and returns. Place 0 goes on to the professor, who tells
 * of the region's types, counts the species caught and offers healing.
 */
export function regionalTalk({ region: id, place }: Resident): void {
  const { name, professor, types } = REGIONS[id]!
  if (place > 0) {
    dialog(`Bewohner von ${name}`, `„${LINES[place - 1]}“`, choice())
    return
  }
  const famous = types.map(pukarisOf).join(' und ')
  dialog(
    `${professor} · ${name}`,
    [
      `„Unsere Region ist berühmt für ${famous}. Halte Ausschau nach besonderen Pukaris!“`,
      `Dein Pukaribuch: ${counted(ownedSpecies(game.save).length, 'Art', 'Arten')} gefangen.`,
    ],
    [
      [
        'Team versorgen',
        () => {
          // Heals before close(), which ends in stats() and so saves the healed team without a
          // call of its own here.
          restore(game.save.team)
          close()
          toast(`${professor} hat dein Team geheilt.`)
        },
      ],
      ['Über die Region', regionSelect],
      ['Weiter', close],
    ],
  )
}

/**
 * Whatever is neither "heal" nor "chest" counts as the riddle, so a new kind of marker needs its
 * own branch before the last one.
 */
export function regionAction({ kind, region }: Marker): void {
  if (kind === 'heal') heal(REGIONS[region]!)
  else if (kind === 'chest') openChest(region)
  else riddle(REGIONS[region]!)
}

function heal({ name }: Region): void {
  // The dialog itself saves nothing. The stats() after this line is what writes the healed team to
  // the slot.
  restore(game.save.team)
  stats()
  dialog(
    `Heilzentrum · ${name}`,
    'Deine Pukaris sind vollständig geheilt. Auch alle Attackenpunkte wurden aufgefüllt.',
    choice(),
  )
}

/**
 * A chest pays once per region: the mark in save.chests is checked first, and a marked chest gives
 * a toast and nothing else.
 */
function openChest(region: number): void {
  const { save } = game
  if (isMarked(save.chests, region)) {
    toast('Diese Schatztruhe wurde bereits geöffnet.')
    return
  }
  // Later regions pay more: region 0 gives 80 coins, region 15 gives 230.
  const coins = 80 + 10 * region
  // The mark and the goods change in one go before stats() saves them, so no save made here holds
  // the goods without the mark.
  mark(save, 'chests', region)
  save.balls += 4
  save.potions += 2
  save.coins += coins
  stats()
  dialog(
    'Schatztruhe geöffnet!',
    `Du findest 4 Pukaribälle, 2 Heiltropfen und ${coins} Sternmünzen.`,
    choice(),
  )
}

const RUNES = ['Kristall', 'Flamme', 'Stern']
/**
 * One answer serves all regions. It has to be among RUNES, or no button could solve the riddle,
 * and the hint prints it word for word.
 */
const RIGHT_RUNE = 'Stern'

/**
 * Each rune's button hands its own name to chooseRune(), which judges it. The region's id counts
 * from 0, so the hint for id 4 speaks of the fifth path.
 */
function riddle(region: Region): void {
  if (isMarked(game.save.puzzles, region.id)) {
    toast('Dieses Rätsel wurde bereits gelöst.')
    return
  }
  const runes = RUNES.map((rune): Button => [rune, () => chooseRune(region, rune)])
  dialog(
    `Siegelrätsel · ${region.name}`,
    `Ein altes Steintor zeigt drei Runen. Hinweis: Der ${region.id + 1}. Pfad trägt das Zeichen „${RIGHT_RUNE}“. Wähle die richtige Rune.`,
    [...runes, ['Später', close]],
  )
}

/**
 * A wrong rune costs nothing and leaves the record as it was; "Noch einmal" leads back through
 * riddle(). The right one sets the mark that makes riddle() refuse a second reward.
 */
function chooseRune(region: Region, rune: string): void {
  if (rune !== RIGHT_RUNE) {
    dialog('Die Rune erlischt', 'Nicht ganz! Beobachte den Hinweis und versuche es erneut.', [
      ['Noch einmal', () => riddle(region)],
      ['Zurück', close],
    ])
    return
  }
  mark(game.save, 'puzzles', region.id)
  game.save.coins += 100
  stats()
  dialog(
    'Rätsel gelöst!',
    'Das Siegel leuchtet auf. Du erhältst 100 Sternmünzen und darfst die regionale Arena herausfordern.',
    choice(),
  )
}

/**
 * `site` is an index into GUILD_SITES and also the key of the mark in save.guild. Nothing is
 * marked here: the fight is only told its kind and site.
 */
export function shadowGuildEvent(site: number): void {
  if (isMarked(game.save.guild, site)) {
    dialog(
      'Verlassener Ballon',
      'Die Schattengilde ist aus dieser Region vertrieben. Schnurrik und die Forscher sind weitergezogen.',
      choice(),
    )
    return
  }
  // Ten levels more for each id, up to 55: id 0 gives 15, id 3 gives 45, and from id 4 on it stays
  // at 55.
  const level = Math.min(55, 15 + 10 * GUILD_SITES[site]!.id)
  dialog(
    'Schattengilde · gestohlene Pukaris',
    [
      'Über dir schwebt ein violetter Heißluftballon. Zwei Mitglieder der Schattengilde und ihr listiges Katzenpukari Schnurrik versuchen, wilde Pukaris für geheime Versuche einzufangen.',
      '„Halt! Diese Pukaris brauchen Hilfe!“',
    ],
    [
      ['Gefangene Pukaris retten', () => battle(make('schnurrik', level), { kind: 'guild', site })],
      ['Später zurückkehren', close],
    ],
  )
}

/**
 * Lists every region's champion, beaten or not. Pressing a beaten one leads to regionalChampion(),
 * which then shows a notice instead of a fight.
 */
export function championSelect(): void {
  const { badges, champions } = game.save
  dialog(
    'Regionale Champions',
    'Nach jedem Orden erwartet dich ein eigener Champion. Besiegte Champions sind dauerhaft vermerkt.',
    [
      ...REGIONS.map((region): Button => {
        const sign = isMarked(champions, region.id) ? '✓' : '⚔'
        // The third entry disables the button. With 3 badges the champions of ids 0 to 2 can be
        // pressed, while id 3 waits for the fourth badge.
        return [
          `${sign} ${region.champion} · ${region.name}`,
          () => regionalChampion(region),
          badges <= region.id,
        ]
      }),
      ['Zurück', mainMenu],
    ],
  )
}

function regionalChampion({ id, name, champion, championSpecies, level }: Region): void {
  if (isMarked(game.save.champions, id)) {
    dialog('Regionaler Champion', `Du hast ${champion} bereits besiegt und die Region gemeistert.`, choice())
    return
  }
  // The champion stands three levels above the region's own, at most 60: 40 becomes 43, 58 becomes
  // 60. The creature is made when the button is pressed, so each challenge gets a new one.
  const fight = () => battle(make(championSpecies, Math.min(60, level + 3)), { kind: 'champion', region: id })
  dialog(
    `Champion · ${name}`,
    `${champion} fordert dich zum letzten Kampf dieser Region heraus. Erst danach gilt die Stadt als gemeistert.`,
    [
      ['Champion herausfordern', fight],
      ['Später', close],
    ],
  )
}

export function ancientMenu(): void {
  // Keeps just the species with an `ancient` entry, which is why the `!` on it below and in
  // ancientEncounter() holds.
  const ancients = SPECIES_IDS.filter(id => SPECIES[id]!.ancient)
  dialog(
    'Die vier uralten Pukaris',
    'In besonderen Regionen erzählen sich Reisende Legenden über seltene Wächter.',
    [
      ...ancients.map((id): Button => {
        const { region } = SPECIES[id]!.ancient!
        const label = `${SPECIES[id]!.name} · ${REGIONS[region]!.name}`
        return [label, () => ancientEncounter(id), game.save.badges <= region]
      }),
      ['Zurück', mainMenu],
    ],
  )
}

/**
 * The level follows the last digit of the region's id: 7 gives 57, 12 gives 52. Unlike guild and
 * champion fights, this one passes battle() no second argument.
 */
function ancientEncounter(id: string): void {
  const { name, ancient } = SPECIES[id]!
  const { region, bio } = ancient!
  // A 2 in the dex is treated as caught. The toast doesn't close the panel, so the list of
  // ancients stays open.
  if (game.save.dex[id] === 2) {
    toast(`${name} wurde bereits gefangen.`)
    return
  }
  dialog(
    `Legende von ${REGIONS[region]!.name}`,
    [bio, 'Ein seltener Wächter erscheint nur nach Erringen des regionalen Siegels.'],
    [
      ['Begegnung beginnen', () => battle(make(id, 50 + (region % 10)))],
      ['Zurück', close],
    ],
  )
}

export function regionSelect(): void {
  const { save } = game
  dialog(
    'Pukari-Regionen',
    [
      'Jede Region besitzt zwei vorherrschende Pukari-Typen und eigene Begegnungen. Jede Stadt bietet Heilzentrum, Schatztruhe, Rätsel, Arena und Champion.',
      'Freigeschaltet sind die bisherigen und die jeweils nächste Region.',
    ],
    [
      ...REGIONS.map((region): Button => {
        const { id, name, types } = region
        // With 2 badges, ids 0 and 1 carry the tick and the rest the arrow. Whether a button can
        // be pressed is decided apart from that, by isOpen().
        const label = `${id < save.badges ? '✓' : '➜'} ${id + 1}. ${name} · ${types.map(type => TYPES[type]).join(' ')}`
        return [label, () => travelTo(region), !isOpen(save, id)]
      }),
      ['Zurück', mainMenu],
    ],
  )
}

function travelTo({ name, x, z }: Region): void {
  // Leaves the hall first, since the new position is one outside.
  game.cave = null
  // Arrives 9 and 7 units beside the region's own point, but not beyond 58: an x of 52 would give
  // 61 and becomes 58.
  placePlayer({ x: Math.min(58, x + 9), z: Math.min(58, z + 7) })
  // Has to come before close(), whose stats() saves the record, or the save would still hold the
  // old place.
  notePosition()
  close()
  toast(`Ankunft in ${name}`)
}
