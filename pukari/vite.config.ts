/** How the creature game is bundled. Its root is the whole collection, whose folders its pages reach. */
import { createHash } from 'node:crypto'
import { existsSync, readFileSync } from 'node:fs'
import { cp, mkdir } from 'node:fs/promises'
import { dirname, join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { type CSSOptions, defineConfig, type Plugin, type UserConfig } from 'vite'
import { serveFile } from './tools/serve.ts'

const root = dirname(dirname(fileURLToPath(import.meta.url)))

/** The built page loads the 3D library from the `lib` folder beside its own, as the source page does. */
function copyLibrary(library: string): Plugin {
  let outDir = ''
  return {
    name: 'copy-3d-library',
    apply: 'build',
    configResolved: config => {
      outDir = config.build.outDir
    },
    closeBundle: async () => {
      await mkdir(join(outDir, 'lib'), { recursive: true })
      await cp(library, join(outDir, 'lib', 'three.js'))
    },
  }
}

/** The name of a built file with a mark that changes with it, which brings a new one past the browser's cache. */
export function marked(folder: string, file: string): string {
  const digest = createHash('sha256')
    .update(readFileSync(join(folder, file)))
    .digest('hex')
  return `${file}?v=${digest.slice(0, 8)}`
}

/**
 * The scripts that the page shares with others keep their names from one version to the next. Browsers may keep them
 * for hours, and the game must not get those of another version.
 */
function markVersions(site: string): Plugin {
  return {
    name: 'mark-versions',
    apply: 'build',
    transformIndexHtml: {
      order: 'post',
      handler: html =>
        html.replace(/(?<= src="\.\.\/)(?:cloud|lib|runtime)\/[\w-]+\.js/g, script => marked(site, script)),
    },
  }
}

/**
 * What only the build makes (classic scripts, figures, textures) comes from the built site in development too:
 * the bundler's own server would answer with modules, which the page's plain script tags can't run.
 */
function serveBuilt(site: string): Plugin {
  return {
    name: 'serve-built-files',
    configureServer: ({ middlewares }) => {
      middlewares.use((request, response, next) => {
        const path = decodeURIComponent((request.url ?? '/').split('?', 1)[0]!)
        if (path.endsWith('/') || existsSync(join(root, path)) || !existsSync(join(site, path))) next()
        else serveFile(site, request, response).catch(next)
      })
    },
  }
}

/** Children play on phones that others have put aside: newer ways of writing are put into older ones. */
export const browsers = ['es2022', 'safari16']

/** Those that don't tell the screen's height with their own bars from that without them get the latter. */
export const css: CSSOptions = {
  postcss: {
    plugins: [
      {
        postcssPlugin: 'screen-heights',
        Declaration: declaration => {
          const value = declaration.value.replace(/(?<=\d)dvh\b/g, 'vh')
          if (value !== declaration.value) declaration.cloneBefore({ value })
        },
      },
    ],
  },
}

/**
 * One file for each room of the code, lower rooms first: the bar of the loading screen moves with every one that is
 * here, and on a line that comes and goes those stay.
 */
const rooms = [
  // what scripts of the whole site share lies below the game's rooms; older browsers need some of it first
  { name: 'core', test: /\/cloud\/shared\/|\/pukari\/src\/core\// },
  ...['data', 'logic', 'engine', 'world', 'ui', 'game'].map(name => ({ name, test: `/pukari/src/${name}/` })),
]

/** `site` is the built site, whose `lib` folder holds the bundled libraries. */
export function gameConfig(site: string, outDir = join(root, 'pukari', 'dist')): UserConfig {
  return {
    root,
    base: './',
    publicDir: false,
    css,
    server: { host: '0.0.0.0', open: '/pukari/' },
    build: {
      outDir,
      emptyOutDir: true,
      target: browsers,
      // the code finds the game's files beside the folder that it runs from
      assetsDir: 'pukari/src',
      // it would ask for everything once more where the browser doesn't preload
      modulePreload: { polyfill: false },
      rolldownOptions: {
        input: join(root, 'pukari', 'index.html'),
        output: { codeSplitting: { groups: rooms } },
      },
    },
    plugins: [copyLibrary(join(site, 'lib', 'three.js')), markVersions(site), serveBuilt(site)],
  }
}

export default defineConfig(gameConfig(join(root, 'dist')))
