/** The community pages: one frame around the content of each, and the scripts that it needs. */
import { cp, readFile, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import type { Installation } from '../installation/installation.ts'
import { readInstallation } from './installation.ts'

interface Page {
  title: string
  heading: string
  /** What the cloud-save script is told besides the page's name; without it the page knows no player. */
  cloud?: Readonly<Record<string, string>>
  /** In the folder of the cloud scripts, in the order in which they run. */
  scripts?: readonly string[]
}

const mounted = (hint: string) => ({ mount: '#cloudMount', hint })

const pages: Readonly<Record<string, Page>> = {
  bug: {
    title: 'Fehler melden',
    heading: '🐞 Fehler melden',
    cloud: mounted('Mit Google anmelden – einmal für alle Spiele.'),
    scripts: ['velmora-bug'],
  },
  chat: {
    title: 'Chat',
    heading: '💬 Chat',
    cloud: mounted('Mit Google anmelden – einmal für alle Spiele und den Chat.'),
    scripts: ['velmora-board', 'velmora-chatfilter', 'velmora-chat'],
  },
  erfolge: {
    title: 'Erfolge',
    heading: '🏅 Erfolge',
    cloud: { ui: 'off' },
    scripts: ['velmora-board', 'velmora-ach', 'velmora-gameach'],
  },
  heute: {
    title: 'Heute',
    heading: '🎯 Heute',
    cloud: mounted('Mit Google anmelden, um dich einzutragen.'),
    scripts: ['velmora-board', 'velmora-ach', 'velmora-engage', 'velmora-chatfilter'],
  },
  konto: {
    title: 'Konto',
    heading: '👤 Mein Konto',
    cloud: mounted('Mit Google anmelden – einmal für alle Spiele.'),
    scripts: ['velmora-account', 'velmora-board', 'velmora-ach', 'velmora-gameach'],
  },
  'konto-loeschen': {
    title: 'Konto löschen',
    heading: '🗑 Konto löschen',
    cloud: mounted('Melde dich an, um dein Konto zu löschen.'),
    scripts: ['velmora-board'],
  },
  profil: {
    title: 'Profil & Freunde',
    heading: '🙂 Profil & Freunde',
    cloud: mounted('Mit Google anmelden.'),
    scripts: [
      'velmora-board',
      'velmora-ach',
      'velmora-gameach',
      'velmora-chat',
      'velmora-chatfilter',
      'velmora-engage',
    ],
  },
  'radio-erfolge': {
    title: 'Radio-Erfolge',
    heading: '',
    cloud: mounted('Mit Google anmelden, um deine Radio-Erfolge zu sehen.'),
    scripts: ['radio-erfolge'],
  },
  'radio-profil': {
    title: 'Profile',
    heading: '',
    cloud: mounted('Mit Google anmelden, um ein eigenes Profil anzulegen.'),
    scripts: ['radio-erfolge', 'radio-profil'],
  },
  ranglisten: {
    title: 'Ranglisten',
    heading: '🏆 Ranglisten',
    cloud: { ui: 'off' },
    scripts: ['velmora-board', 'velmora-chatfilter'],
  },
  datenschutz: { title: 'Datenschutz', heading: 'Datenschutz' },
  impressum: { title: 'Impressum', heading: 'Impressum' },
}

const escaped = (text: string): string => text.replace(/[&<>"]/g, sign => `&#${sign.charCodeAt(0)};`)

/** The prefix belongs to no key, so that the cloud-save script signs in and has nothing to save. */
function cloudTag(name: string, options: Readonly<Record<string, string>>): string {
  const attributes = {
    game: name,
    prefix: `velmora-${name}-ohne-spielstand`,
    ...options,
    sync: 'off',
    board: 'off',
  }
  const list = Object.entries(attributes).map(([key, value]) => ` data-${key}="${escaped(value)}"`)
  return `<script defer src="cloud/velmora-cloud.js"${list.join('')}></script>`
}

function frame(name: string, { title, heading, cloud, scripts = [] }: Page, content: string): string {
  const deferred = [...scripts.map(script => `cloud/${script}`), `pages/${name}`, 'runtime/gamepad']
  const tags = cloud
    ? [cloudTag(name, cloud), ...deferred.map(path => `<script defer src="${path}.js"></script>`)]
    : []
  return `<!doctype html>
<html lang="de">
<head>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1, viewport-fit=cover">
<meta name="theme-color" content="#0b1020">
<title>${escaped(title)} – ludovista</title>
<link rel="icon" href="data:,">
<link rel="preload" href="pages/baloo-2.woff2" as="font" type="font/woff2" crossorigin>
<link rel="preload" href="lib/emoji.woff2" as="font" type="font/woff2" crossorigin>
<link rel="stylesheet" href="lib/emoji.css">
<link rel="stylesheet" href="pages/style.css">
${tags.join('\n')}
</head>
<body class="${name}">
<script src="pages/frame.js"></script>
<header class="top">
${heading ? `<h1>${escaped(heading)}</h1>` : '<span></span>'}
<button type="button" class="back">← Spiele</button>
</header>
<main>
${content.trim()}
</main>
<footer><a href="datenschutz.html">Datenschutz</a> · <a href="impressum.html">Impressum</a></footer>
</body>
</html>
`
}

/** Replaces `{{name}}` by the operator's particulars. */
function filledIn(content: string, operator: Installation['operator']): string {
  return content.replace(/\{\{(\w+)\}\}/g, (_, name: string) => {
    if (!Object.hasOwn(operator, name)) throw new Error(`The installation knows no operator's "${name}".`)
    return escaped(operator[name as keyof typeof operator]).replaceAll('\n', '<br>')
  })
}

/** Their code is built with the other scripts. */
export async function buildPages(root: string, out: string): Promise<void> {
  const { operator } = await readInstallation()
  await Promise.all(
    Object.entries(pages).map(async ([name, page]) => {
      const content = await readFile(join(root, 'pages', `${name}.html`), 'utf8')
      await writeFile(join(out, `${name}.html`), frame(name, page, filledIn(content, operator)))
    }),
  )
  const fonts = join(root, 'node_modules', '@fontsource', 'baloo-2')
  await cp(join(fonts, 'files', 'baloo-2-latin-700-normal.woff2'), join(out, 'pages', 'baloo-2.woff2'))
  await cp(join(fonts, 'LICENSE'), join(out, 'pages', 'baloo-2-licence.txt'))
}
