/**
 * Every screen that can be looked at, one a line. Modules are loaded when they are shown, so that a half-written
 * one disturbs nobody. What has an `update` gets each frame's time in seconds.
 */
import type { StandIn } from './stand-in.ts'

type Show = (game: StandIn, query: URLSearchParams) => Promise<unknown>

export const SCREENS: Readonly<Record<string, Show>> = {
  index: async () => listScreens(),
  // `void` drops what `say` returns. Were a pending promise handed back, the page would wait for
  // the dialogue, while the frames that pass input to the UI would not have started.
  say: async ({ ui }) =>
    void ui.say([
      {
        who: 'Professorin Ulme',
        text: 'Willkommen im Moostal! Hier leben Menschen und Pukari Seite an Seite.',
      },
      'Ein Schild: Moosbach, 300 Schritte.',
    ]),
  guild: async ({ ui }) =>
    void ui.say({ who: 'Kommandantin Varga', text: 'Ihr kommt zu spät!' }, { guild: true }),
  // `cancelIndex` counts from 0, so cancelling stands for "Später".
  ask: async ({ ui }) =>
    void ui.ask({ who: 'Mira', text: 'Hilfst du mir?' }, ['Ja, mache ich', 'Später'], { cancelIndex: 1 }),
  text: async ({ ui }) => void ui.textEntry({ title: 'Spitzname', max: 14, placeholder: 'Glutdrach' }),
  code: async ({ ui }) => void ui.textEntry({ title: 'Raumcode', max: 5, digits: true }),
  // The cast only satisfies the type; any text in `tab` is passed on unchecked. `only` counts by
  // its presence, so `only=0` turns it on too.
  menu: async (game, query) =>
    (await import('../../ui/menus.ts')).openPauseMenu(game, (query.get('tab') ?? 'team') as 'team', {
      only: query.has('only'),
    }),
  status: async game => (await import('../../ui/menus.ts')).openStatus(game, game.save.team[0]!),
  // The callback is empty, as nothing here has to go on after the move manager.
  moves: async game =>
    (await import('../../ui/menus.ts')).openMoveManager(game, game.save.team[0]!, () => {}),
  dexentry: async (game, query) =>
    (await import('../../ui/menus.ts')).openDexEntry(game, (query.get('id') ?? 'glutdrach') as 'glutdrach'),
  held: async game => (await import('../../ui/menus.ts')).openHeldPicker(game, game.save.team[0]!, () => {}),
  // `id` picks the item and isn't checked against the known ones.
  use: async (game, query) =>
    (await import('../../ui/menus.ts')).useItemFlow(game, (query.get('id') ?? 'trank') as 'trank', () => {}),
  shop: async game => void (await import('../../ui/menus.ts')).openShop(game, 'Händlerin Pia'),
  storage: async game => void (await import('../../ui/menus.ts')).openStorage(game),
  travel: async game => void (await import('../../ui/menus.ts')).openTravel(game),
  // The result must be passed on, not dropped with `void`: its `update` is what advances and draws
  // the battle.
  battle: async (game, query) => (await import('./battle.ts')).showBattle(game, query),
  cheats: async game => void (await import('../../ui/cheats.ts')).openCheats(game),
  daycare: async game => void (await import('../../ui/extras.ts')).openDaycare(game),
  camp: async game => void (await import('../../ui/extras.ts')).openCamp(game),
  wheel: async game => void (await import('../../ui/extras.ts')).openWheel(game),
  tower: async game => void (await import('../../ui/extras.ts')).openTower(game),
  towershop: async game => void (await import('../../ui/extras.ts')).openTowerShop(game),
  radio: async game => void (await import('../../ui/radio.ts')).openRadio(game),
  album: async game => (await import('../../ui/photo.ts')).openAlbum(game),
  /** `part`: start, lobby, trade, team, scene, room or wonder. */
  online: async (game, query) => (await import('./online.ts')).showOnline(game, query),
  title: async (game, query) => (await import('./world.ts')).showTitle(game, query),
  slots: async game => void (await import('../../ui/screens.ts')).slotScreen(game),
  /** `mode`: new, upgrade or wardrobe. */
  creator: async (game, query) => (await import('./world.ts')).showCreator(game, query),
  intro: async game => void (await import('../../ui/screens.ts')).introSlides(game),
  starter: async (game, query) =>
    void (await import('../../ui/screens.ts')).starterPreview(
      game,
      (query.get('id') ?? 'samenling') as 'samenling',
    ),
  /** `region` 0 to 16; `plain` shows the screen of shorter waits. */
  loading: async (game, query) => (await import('./world.ts')).showLoading(game, query),
  // The HUD is handed back, so an `update` on it would run each frame.
  hud: async (game, query) => (await import('./world.ts')).showHud(game, query),
  toast: async ({ ui }) => ui.toast('Spielstand exportiert', '💾'),
}

/**
 * Shown when the query names no screen. `index` is left out so that the list doesn't link to
 * itself. The HTML is inserted at the end of the body, which leaves the elements already there,
 * such as the UI's root, untouched. Each link replaces the whole query, so options like `save` or
 * `device` have to be added again.
 */
async function listScreens(): Promise<void> {
  const names = Object.keys(SCREENS).filter(name => name !== 'index')
  document.body.insertAdjacentHTML(
    'beforeend',
    `<ul style="position:relative">${names.map(name => `<li><a href="?screen=${name}">${name}</a></li>`).join('')}</ul>`,
  )
}
