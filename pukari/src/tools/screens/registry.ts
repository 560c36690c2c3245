/**
 * Every screen that can be looked at, one a line. Modules are loaded when they are shown, so that a half-written
 * one disturbs nobody. What has an `update` gets each frame's time in seconds.
 */
import type { StandIn } from './stand-in.ts'

type Show = (game: StandIn, query: URLSearchParams) => Promise<unknown>

export const SCREENS: Readonly<Record<string, Show>> = {
  index: async () => listScreens(),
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
  ask: async ({ ui }) =>
    void ui.ask({ who: 'Mira', text: 'Hilfst du mir?' }, ['Ja, mache ich', 'Später'], { cancelIndex: 1 }),
  text: async ({ ui }) => void ui.textEntry({ title: 'Spitzname', max: 14, placeholder: 'Glutdrach' }),
  code: async ({ ui }) => void ui.textEntry({ title: 'Raumcode', max: 5, digits: true }),
  toast: async ({ ui }) => ui.toast('Spielstand exportiert', '💾'),
}

async function listScreens(): Promise<void> {
  const names = Object.keys(SCREENS).filter(name => name !== 'index')
  document.body.insertAdjacentHTML(
    'beforeend',
    `<ul style="position:relative">${names.map(name => `<li><a href="?screen=${name}">${name}</a></li>`).join('')}</ul>`,
  )
}
