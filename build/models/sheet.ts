/**
 * Shows figures as players will see them:
 * `tsx build/models/sheet.ts <name …> [--out picture.png] [--clip Walk] [--portrait] [--hue 28] [--size 300]`.
 * Adventurers also come `--armed`, or as trainers: `--as player,nurse`.
 */
import { mkdtemp, readFile, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { dirname, join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { parseArgs } from 'node:util'
import { NodeIO } from '@gltf-transform/core'
import { KHRMeshQuantization } from '@gltf-transform/extensions'
import { chromium } from 'playwright-core'
import { build } from 'vite'
import { own } from '../../pukari/src/core/lookup.ts'
import type { NimbrelModel } from '../../pukari/src/engine/characters/look.ts'
import { CARRIED } from '../../pukari/src/engine/nimbrel/carried.ts'
import { findBrowser, softwareWebGl } from '../../pukari/tools/browser.js'
import { buildModels, figureModules } from './build.ts'
import type { Figure } from './core/figure.ts'
import type { Picture, Request } from './sheet/page.ts'

/**
 * An option that is not listed here makes `parseArgs` throw. Numbers arrive as text and are
 * converted where they are used; the positionals are the names of figures.
 */
const { values: options, positionals: names } = parseArgs({
  allowPositionals: true,
  options: {
    out: { type: 'string', default: 'sheet.png' },
    /** Ten moments of one clip instead of the overview. */
    clip: { type: 'string' },
    /** Without clips: one picture a figure, or one figure from all sides. */
    portrait: { type: 'boolean', default: false },
    /** Shows the evolved form that is told apart by this hue. */
    hue: { type: 'string' },
    size: { type: 'string' },
    /** Where the viewer of a clip stands: degrees round the figure. */
    turn: { type: 'string', default: '50' },
    /** The head alone, from all sides. */
    close: { type: 'boolean', default: false },
    armed: { type: 'boolean', default: false },
    /** "player" or the roles of townspeople. */
    as: { type: 'string' },
  },
})

/**
 * The module is kept beside the figure because models are built by module, while names on the
 * command line mean figures.
 */
interface Found {
  module: string
  figure: Figure
}

/** Which module a figure stands in; most have one of their own name. */
async function findFigures(): Promise<Map<string, Found>> {
  // Keyed by the figure's own name, so of two figures with the same name the later one wins.
  const found = new Map<string, Found>()
  const modules = await figureModules()
  // Loads just the named modules if every name is one. A single name that is not, such as a figure
  // that shares a module with others, makes it search them all.
  const needed = names.length > 0 && names.every(name => modules.includes(name)) ? names : modules
  for (const module of needed) {
    try {
      const figures: Record<string, Figure> = await import(`./figures/${module}.ts`)
      // Takes every export of the module for a figure, so helpers must not be exported from there.
      for (const figure of Object.values(figures)) found.set(figure.name, { module, figure })
    } catch (error) {
      // somebody may be in the middle of writing it
      console.warn(`Left out ${module}: ${error instanceof Error ? error.message : error}`)
    }
  }
  return found
}

/**
 * Bundles the page's code in memory. Without code splitting the first output holds the whole
 * program, which can then go into the page as one script.
 */
async function pageScript(): Promise<string> {
  const input = join(dirname(fileURLToPath(import.meta.url)), 'sheet', 'page.ts')
  const result = await build({
    configFile: false,
    logLevel: 'warn',
    build: {
      write: false,
      minify: false,
      rolldownOptions: { input, output: { format: 'es', codeSplitting: false } },
    },
  })
  const { output } = (Array.isArray(result) ? result[0]! : result) as { output: { code?: string }[] }
  return output[0]!.code!
}

/**
 * Label and angle. The empty label is replaced by the figure's name in `picturesOf`, and its view
 * is the one that several portraits use.
 */
const round = [
  ['', 28],
  ['front', 0],
  ['side', 90],
  ['behind', 180],
] as const

/**
 * The options rank in the order of these checks: `--close` beats `--portrait`, which beats
 * `--clip`; without them comes the overview.
 */
function picturesOf(file: number, name: string, clips: string[]): Picture[] {
  const still = round.map(([label, turn]): Picture => ({ file, label: label || name, turn }))
  if (options.close) return still.map(picture => ({ ...picture, isClose: true }))
  if (options.portrait) return names.length === 1 ? still : [still[0]!]
  const { clip } = options
  if (clip) {
    // Moments run from 0 to 0.9 of the clip, so its very end is not among them. Ten pictures fill
    // two rows of five.
    return Array.from({ length: 10 }, (_, i) => {
      return { file, label: `${clip} ${i * 10} %`, turn: Number(options.turn), clip, moment: i / 10 }
    })
  }
  // Four views and the far one fill the first row of five, so the clips start on the second. Each
  // clip is shown at its middle.
  return [
    ...still,
    { file, label: '30 m', turn: 28, isFar: true },
    ...clips.map(each => ({ file, label: each, turn: 28, clip: each, moment: 0.5 })),
  ]
}

const found = await findFigures()
const shown = names.length > 0 ? names : [...found.keys()]
const unknown = shown.filter(name => !found.has(name))
if (unknown.length > 0) {
  console.error(`No figure is called ${unknown.join(' or ')}. There are: ${[...found.keys()].join(', ')}`)
  // Leaves before the temporary folder and the browser exist, so there is nothing to clean up yet.
  process.exit(2)
}
/** Adventurers find their clips in files of their own. */
const isAdventurer = ({ figure }: Found) => figure.path.startsWith('nimbrel/characters/')
const clipFiles = shown.some(name => isAdventurer(found.get(name)!))
  ? [...found.values()].filter(each => isAdventurer(each) && each.figure.name.startsWith('Rig_'))
  : []

const handsOf = (name: string) =>
  (options.armed ? (own(CARRIED, name) ?? []) : []).map(item => found.get(item)!)
/**
 * Without `--as` there is one empty role, so the loop over the roles still runs once and the page
 * dresses nobody as a trainer.
 */
const roles = options.as?.split(',') ?? ['']
const folder = await mkdtemp(join(tmpdir(), 'figures-'))
const executablePath = findBrowser()
const browser = await chromium.launch({
  args: softwareWebGl,
  ...(executablePath && { executablePath }),
})
try {
  // Things in hand and clip files must be built too, though they get no pictures of their own.
  // Repeated modules drop out in the `Set` below.
  const wanted = [...shown.flatMap(name => [found.get(name)!, ...handsOf(name)]), ...clipFiles]
  // Bundling and building do not depend on each other and run side by side, but both must be done
  // before `open` reads from the folder.
  const [script] = await Promise.all([
    pageScript(),
    buildModels(folder, { modules: [...new Set(wanted.map(({ module }) => module))] }),
  ])
  const io = new NodeIO().registerExtensions([KHRMeshQuantization])
  // Hands the file over as a data URL, so the page needs neither a server nor access to the
  // folder. The parsed copy serves for clip names and the triangle count.
  const open = async ({ path }: Figure) => {
    const bytes = await readFile(join(folder, path))
    const root = (await io.read(join(folder, path))).getRoot()
    return {
      bytes,
      root,
      address: `data:application/octet-stream;base64,${bytes.toString('base64')}`,
      clips: root.listAnimations().map(clip => clip.getName()),
    }
  }
  const common = await Promise.all(clipFiles.map(({ figure }) => open(figure)))
  const request: Request = {
    files: [],
    clipFiles: common.map(({ address }) => address),
    pictures: [],
    columns: options.close ? 4 : 5,
    size: 300,
  }
  for (const name of shown) {
    const { bytes, root, address, clips } = await open(found.get(name)!.figure)
    // Counts three indices as one triangle, so 36 indices make 12. This needs primitives that are
    // indexed and made of separate triangles.
    const triangles = root
      .listMeshes()
      .flatMap(mesh => mesh.listPrimitives())
      .reduce((sum, primitive) => sum + primitive.getIndices()!.getCount() / 3, 0)
    console.log(`${name}: ${Math.ceil(bytes.length / 1024)} KB, ${triangles} triangles`)
    const shared = isAdventurer(found.get(name)!) ? common.flatMap(file => file.clips) : []
    const hands = await Promise.all(handsOf(name).map(async ({ figure }) => (await open(figure)).address))
    for (const role of roles) {
      // For creatures this is `false`, and spreading that adds no fields.
      const person = isAdventurer(found.get(name)!) && { adventurer: name as NimbrelModel, role }
      // `push` returns the new length, so one less is the index by which the pictures refer to
      // this file.
      const file = request.files.push({ address, hands, ...person }) - 1
      // every figure starts on a row of its own
      if (!options.portrait) while (request.pictures.length % request.columns) request.pictures.push(null)
      request.pictures.push(...picturesOf(file, role ? `${name}, ${role}` : name, [...clips, ...shared]))
    }
  }
  // A small sheet is made narrower: four pictures stand two by two, and a single one gets one
  // column.
  if (request.pictures.length <= 4) request.columns = Math.ceil(request.pictures.length / 2)
  if (options.hue) request.hue = Number(options.hue)
  if (options.size) request.size = Number(options.size)
  const page = await browser.newPage()
  // Listening starts before the script is added, so that errors while it loads are printed too.
  page.on('console', message => console.log(message.text()))
  page.on('pageerror', error => console.error(error))
  await page.setContent('<!doctype html>')
  await page.addScriptTag({ content: script, type: 'module' })
  // The page's module sets `draw` in its last statement, so once it is there the whole module has
  // run.
  await page.waitForFunction(() => 'draw' in globalThis)
  const picture = await page.evaluate(
    all => (globalThis as unknown as { draw(request: Request): Promise<string> }).draw(all),
    request,
  )
  // The picture comes back as a data URL; the bytes follow the comma.
  await writeFile(options.out, Buffer.from(picture.split(',')[1]!, 'base64'))
} finally {
  await browser.close()
  await rm(folder, { recursive: true, force: true })
}
