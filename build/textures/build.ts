/** Paints the game's photo-like textures. Each is kept in the cache until the code that paints it changes. */
import { createHash } from 'node:crypto'
import { copyFile, mkdir, readdir, readFile, rename, rm, writeFile } from 'node:fs/promises'
import { dirname, join } from 'node:path'
import { fileURLToPath } from 'node:url'
import sharp from 'sharp'
import { bark, grass, ground, paving, rock, SIZE } from './grounds.ts'
import { SKY_HEIGHT, SKY_WIDTH, sky } from './sky.ts'

const here = dirname(fileURLToPath(import.meta.url))
const root = dirname(dirname(here))
const cacheFolder = join(root, '.cache', 'textures')

interface Picture {
  bytes: Uint8Array
  width: number
  height: number
  channels: 1 | 3
}

const grey = (bytes: Uint8Array): Picture => ({ bytes, width: SIZE, height: SIZE, channels: 1 })

const PICTURES: Readonly<Record<string, () => Picture>> = {
  grass: () => grey(grass()),
  ground: () => grey(ground()),
  paving: () => grey(paving()),
  rock: () => grey(rock()),
  bark: () => grey(bark()),
  sky: () => ({ bytes: sky(), width: SKY_WIDTH, height: SKY_HEIGHT, channels: 3 }),
}

/** Writes the files into the folder `out`. */
export async function buildTextures(out: string): Promise<void> {
  await Promise.all([out, cacheFolder].map(folder => mkdir(folder, { recursive: true })))
  const version = await sourceHash()
  const kept = await readdir(cacheFolder)
  for (const [name, paint] of Object.entries(PICTURES)) {
    const file = `${name}-${version}.jpg`
    if (!kept.includes(file)) await keep(file, await encode(paint()))
    await copyFile(join(cacheFolder, file), join(out, `${name}.jpg`))
  }
}

async function sourceHash(): Promise<string> {
  const modules = (await readdir(here))
    .filter(name => name.endsWith('.ts') && !name.endsWith('.test.ts'))
    .sort()
  const files = [...modules.map(name => join(here, name)), join(root, 'pukari/src/core/rng.ts')]
  const hash = createHash('sha256')
  for (const file of files) hash.update(await readFile(file))
  return hash.digest('hex').slice(0, 16)
}

function encode({ bytes, width, height, channels }: Picture): Promise<Buffer> {
  // colour at full resolution, since the sky's tells where the clouds are
  return sharp(bytes, { raw: { width, height, channels } })
    .jpeg({ quality: 84, chromaSubsampling: '4:4:4' })
    .toBuffer()
}

/** Under its final name a file is always complete, whoever builds beside us. Older versions go. */
async function keep(file: string, content: Buffer): Promise<void> {
  const path = join(cacheFolder, file)
  await writeFile(`${path}.${process.pid}`, content)
  await rename(`${path}.${process.pid}`, path)
  const name = file.slice(0, file.indexOf('-') + 1)
  const older = (await readdir(cacheFolder)).filter(other => other.startsWith(name) && other.endsWith('.jpg'))
  for (const other of older) if (other !== file) await rm(join(cacheFolder, other), { force: true })
}
