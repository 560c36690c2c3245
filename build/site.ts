/** Builds the deployable site: `tsx build/site.ts [folder]`, by default into `dist/`. */
import { existsSync } from 'node:fs'
import { cp, mkdir, readdir, readFile, rename, rm, writeFile } from 'node:fs/promises'
import { dirname, join, relative, resolve } from 'node:path'
import { fileURLToPath, pathToFileURL } from 'node:url'
import { build, type InlineConfig, type Plugin } from 'vite'
import { browsers, css, gameConfig, marked } from '../pukari/vite.config.ts'
import { buildCard } from './card.ts'
import { buildEmojiFont } from './emoji.ts'
import { DIGEST_FILE, digestSources } from './fresh.ts'
import { readInstallation } from './installation.ts'
import { buildModels } from './models/build.ts'
import { buildPages } from './pages.ts'
import { buildTextures } from './textures/build.ts'

export const root = dirname(dirname(fileURLToPath(import.meta.url)))

/** The operator's installation module takes the place of the local one. */
const installation = process.env.INSTALLATION
const alias = installation ? { '#installation': resolve(installation) } : {}

const shared = {
  configFile: false,
  root,
  logLevel: 'warn',
  publicDir: false,
  css,
  resolve: { alias },
} satisfies InlineConfig

/** Each script lying directly in one of these folders is a classic script; its modules lie in folders below. */
const scriptFolders = ['cloud', 'runtime', 'runtime/figuren', 'lib', 'pages']

async function scriptsIn(folder: string): Promise<string[]> {
  const names = await readdir(join(root, folder)).catch(() => [])
  return names
    .filter(name => name.endsWith('.ts') && !name.endsWith('.test.ts'))
    .map(name => `${folder}/${name.slice(0, -3)}`)
}

/** What a script publishes, for those that also run where there are modules and no page. */
const moduleExports: Readonly<Record<string, string>> = {
  'cloud/velmora-ach': 'VelmoraAch',
  'cloud/velmora-bug': 'VelmoraBug',
  'cloud/velmora-chat': 'VelmoraChat',
  'cloud/velmora-chatfilter': 'VelmoraChatFilter',
  'cloud/velmora-engage': 'VelmoraEngage',
  'cloud/velmora-gameach': 'VelmoraGameAch',
}

/** Any of them may be the first script of a page, so each brings what older phones lack. */
function forOlderPhones(name: string): Plugin {
  const older = JSON.stringify(join(root, 'cloud/shared/older-browsers.ts'))
  return {
    name: 'for-older-phones',
    transform: (code, id) => (id === join(root, `${name}.ts`) ? `import ${older}\n${code}` : undefined),
  }
}

/** Other pages include these under fixed names, so nothing is hashed into them. */
async function buildScript(name: string, out: string): Promise<void> {
  const published = moduleExports[name]
  const library = name.startsWith('lib/')
  // the bundler takes such a line out of the code itself
  const footer = published && `typeof module === 'object' && (module.exports = globalThis.${published})`
  await build({
    ...shared,
    plugins: library ? [] : [forOlderPhones(name)],
    build: {
      outDir: out,
      emptyOutDir: false,
      target: browsers,
      modulePreload: false,
      chunkSizeWarningLimit: 2000,
      // their authors ask that the licences travel with the libraries
      license: library && { fileName: `${name}-licence.md` },
      rolldownOptions: {
        input: join(root, `${name}.ts`),
        output: {
          format: 'iife',
          entryFileNames: `${name}.js`,
          comments: { legal: true },
          ...(footer && { footer }),
        },
      },
    },
  })
}

/** Pages name them, too, and older phones leave out whole rules that are written in a newer way. */
export async function buildStyles(name: string, out: string): Promise<void> {
  await build({
    ...shared,
    base: './',
    build: {
      outDir: join(out, dirname(name)),
      emptyOutDir: false,
      target: browsers,
      rolldownOptions: {
        input: join(root, `${name}.css`),
        // typefaces are copied beside them
        external: /\.woff2$/,
        output: { assetFileNames: '[name][extname]' },
      },
    },
  })
}

/** The development tools run from the built tree, where the folder two levels above them is the site's root. */
async function buildTools(out: string): Promise<void> {
  const names = await scriptsIn('pukari/tools')
  await build({
    ...shared,
    ssr: { target: 'node' },
    build: {
      ssr: true,
      outDir: join(out, 'pukari', 'tools'),
      emptyOutDir: false,
      target: 'node20',
      minify: false,
      rolldownOptions: {
        input: names.map(name => join(root, `${name}.ts`)),
        // each tool stays a file of its own, since it looks whether it was the one that was started
        output: {
          preserveModules: true,
          preserveModulesRoot: join(root, 'pukari', 'tools'),
          entryFileNames: '[name].js',
        },
      },
    },
  })
}

async function buildGame(out: string): Promise<void> {
  // builds into different folders may run side by side
  const bundle = out === join(root, 'dist') ? undefined : `${out}.game`
  const config = gameConfig(out, bundle)
  await build({ ...config, configFile: false, logLevel: 'warn', resolve: { alias } })
  await cp(config.build!.outDir!, out, { recursive: true })
  if (bundle) await rm(bundle, { recursive: true, force: true })
}

/** The older edition: its page loads one module, which needs nothing else. */
async function buildClassic(out: string): Promise<void> {
  const source = join(root, 'pukari', 'classic')
  const target = join(out, 'pukari', 'classic')
  await build({
    ...shared,
    build: {
      outDir: target,
      emptyOutDir: false,
      target: browsers,
      modulePreload: false,
      rolldownOptions: {
        input: join(source, 'src', 'game.ts'),
        output: { format: 'es', entryFileNames: 'game.js', codeSplitting: false },
      },
    },
  })
  const page = await readFile(join(source, 'index.html'), 'utf8')
  await writeFile(join(target, 'index.html'), page.replace('game.js', marked(target, 'game.js')))
}

/** Pages for developers, bundled apart from the game. */
async function buildViewers(out: string): Promise<void> {
  await build({
    ...shared,
    base: './',
    build: {
      outDir: out,
      emptyOutDir: false,
      target: browsers,
      assetsDir: 'pukari/src',
      rolldownOptions: {
        input: ['screens', 'viewer', 'walk'].map(page => join(root, 'pukari', 'tools', `${page}.html`)),
      },
    },
  })
}

/** Copies a folder as it is. A fresh clone lacks those that are still empty. */
async function copyFolder(folder: string, target: string): Promise<void> {
  const source = join(root, folder)
  if (existsSync(source)) await cp(source, target, { recursive: true })
}

const copied = ['sync', 'pukari/assets']
const styles = ['pages/style', 'pukari/classic/style']

export async function buildSite(out = join(root, 'dist')): Promise<void> {
  // what changes while the build runs must count as newer
  const sources = await digestSources()
  await rm(out, { recursive: true, force: true })
  await mkdir(out, { recursive: true })
  const scripts = (await Promise.all(scriptFolders.map(scriptsIn))).flat()
  await Promise.all([
    ...scripts.map(name => buildScript(name, out)),
    ...styles.map(name => buildStyles(name, out)),
    buildTools(out),
    buildClassic(out),
  ])
  await Promise.all([buildPages(root, out), ...copied.map(folder => copyFolder(folder, join(out, folder)))])
  const assets = join(out, 'pukari', 'assets')
  await buildTextures(join(assets, 'textures'))
  await buildModels(assets)
  // these belong to every game, not just to this one
  await rename(join(assets, 'figuren'), join(out, 'figuren'))
  await buildGame(out)
  await buildCard(join(root, 'pukari'), join(out, 'pukari'))
  await buildViewers(out)
  // the licences of what the game is bundled with ask to travel with it
  for (const [licence, name] of [
    ['@fontsource/baloo-2/LICENSE', 'baloo-2'],
    ['meshoptimizer/LICENSE.md', 'meshoptimizer'],
  ] as const) {
    await cp(join(root, 'node_modules', licence), join(out, `pukari/src/${name}-licence.txt`))
  }
  await buildEmojiFont(out)
  await writeFile(join(out, DIGEST_FILE), sources)
}

function fail(reason: string): never {
  console.error(reason)
  process.exit(1)
}

if (import.meta.url === pathToFileURL(process.argv[1] ?? '').href) {
  const started = performance.now()
  const out = resolve(process.argv[2] ?? join(root, 'dist'))
  // the folder is emptied first
  if (!relative(out, root).startsWith('..')) fail(`${out} holds the sources: choose another folder.`)
  if (installation && !existsSync(installation)) fail(`INSTALLATION names no file: ${resolve(installation)}`)
  await readInstallation().catch(({ message }: Error) => fail(message))
  if (!existsSync(join(root, '.cache')))
    console.log('The first build draws every figure, which takes a minute …')
  await buildSite(out)
  console.log(
    `Built ${relative(process.cwd(), out) || out} in ${((performance.now() - started) / 1000).toFixed(1)} s`,
  )
}
