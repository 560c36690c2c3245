/** The site's own emoji font, for systems whose font lacks a sign: it holds only the signs that the site uses. */
import { cp, readdir, readFile, writeFile } from 'node:fs/promises'
import { createRequire } from 'node:module'
import { join } from 'node:path'
import subsetFont from 'subset-font'

const source = createRequire(import.meta.url).resolve('twemoji-colr-font/twemoji.woff2')

/** Digits are emojis to Unicode, too. A literal with this flag asks for a newer language level than the code's. */
const signs = '\\p{RGI_Emoji}|[\\p{Emoji}--\\p{ASCII}]'
const sign = new RegExp(signs, 'gv')

const css = `/* For signs that the system lacks, so name the systems' fonts before it:
   font-family: system-ui, sans-serif, "Apple Color Emoji", "Segoe UI Emoji", "Noto Color Emoji", "Ludovista Emoji";
   Preload emoji.woff2 as well, or some browsers leave a page's first sign a box. */
@font-face {
  font-family: "Ludovista Emoji";
  src: url("emoji.woff2") format("woff2");
  font-display: swap;
}
`

/** Every emoji in the texts of a built site. */
export async function signsOf(site: string): Promise<string[]> {
  const names = await readdir(site, { recursive: true })
  const texts = names
    .filter(name => /\.(html|js|css|json|svg)$/.test(name))
    .map(name => readFile(join(site, name), 'utf8'))
  return [...new Set((await Promise.all(texts)).flatMap(text => text.match(sign) ?? []))].sort()
}

/** Comes last in a build, since it reads what the others have built. */
export async function buildEmojiFont(site: string): Promise<void> {
  const lib = join(site, 'lib')
  const signs = await signsOf(site)
  // releases after 2.3 lose the colours
  const font = await subsetFont(await readFile(source), signs.join(''), { targetFormat: 'woff2' })
  await writeFile(join(lib, 'emoji.woff2'), font)
  await writeFile(join(lib, 'emoji.css'), css)
  await cp(join(source, '..', 'LICENSE'), join(lib, 'emoji-licence.md'))
}
