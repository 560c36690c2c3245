/** The portal's start page: the way to everything that stands, and where a device is paired. */
import { existsSync } from 'node:fs'
import { join } from 'node:path'
import { readGames } from '../games.ts'
import { document, html } from './html.ts'

const places = [
  ['pukari/', '✨ Pukari', 'Das Abenteuer'],
  ['pukari/classic/', '🕹 Pukari Classic', 'Die frühere Fassung'],
  ['heute.html', '🎯 Heute', 'Das Spiel des Tages'],
  ['ranglisten.html', '🏆 Ranglisten', 'Wer führt wo?'],
  ['erfolge.html', '🏅 Erfolge', 'Über alle Spiele hinweg'],
  ['profil.html', '🙂 Profil & Freunde', 'Zeig dich und lade ein'],
  ['chat.html', '💬 Chat', 'Räume für jedes Spiel'],
  ['konto.html', '👤 Mein Konto', 'Spielstände und Anmeldung'],
  ['radio-erfolge.html', '🦊 Radio-Erfolge', 'Fürs Zuhören'],
  ['radio-profil.html', '📻 Radio-Profile', 'Wer hört was?'],
  ['bug.html', '🐞 Fehler melden', 'Damit es besser wird'],
] as const

export function homePage(site: string): string {
  const stands = (path: string) => existsSync(join(site, path.endsWith('/') ? `${path}index.html` : path))
  const others = readGames().map(({ path, icon, title }) => [
    path,
    `${icon} ${title.split(' – ')[0]}`,
    'Ein Beispiel',
  ])
  const links = [...places.filter(([path]) => stands(path)), ...others].map(
    ([path, name, about], at) =>
      // the games lead out of this page, and controllers would begin behind them
      html`<li><a href="/${path}"${at ? html`` : html` data-pad-first`}><span>${name}<small>${about}</small></span></a></li>`,
  )
  // the prefix belongs to no key: the page signs in and pairs, and has nothing to save
  const cloud = html`<script defer src="/cloud/velmora-cloud.js" data-game="portal" data-prefix="velmora-portal-ohne-spielstand" data-sync="off" data-board="off" data-mount="#cloudMount" data-hint="Mit Google anmelden – einmal für alle Spiele."></script>`
  return document(
    'Ludovista',
    html`<ul class="list">${links}</ul><div id="cloudMount"></div>`,
    stands('cloud/velmora-cloud.js') ? cloud : html``,
  )
}
