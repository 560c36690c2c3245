/** The picture with which the games' list shows the creature game: its first town under its logo. */
import { readFile, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { townArt } from '../pukari/src/ui/brand/town-art.ts'

/** `game` is the folder of the game's page, whose logo needs no typeface. */
export async function buildCard(game: string, out: string): Promise<void> {
  const page = await readFile(join(game, 'index.html'), 'utf8')
  const logo = /<svg viewBox="0 0 600 266"[^>]*>([\s\S]*?)<\/svg>/.exec(page)?.[1]
  if (!logo) throw new Error("The game's page shows no logo.")
  const namespace = '<svg xmlns="http://www.w3.org/2000/svg" '
  const scene = townArt(0).replace('<svg ', namespace)
  const word = `<svg x="320" y="40" width="960" height="426" viewBox="0 0 600 266">${logo}</svg>`
  await writeFile(join(out, 'card.svg'), scene.replace(/<\/svg>\s*$/, `${word}</svg>`))
}
