/** How the creature game is bundled. Its root is the whole collection, whose folders its pages reach. */
import { existsSync } from 'node:fs'
import { cp, mkdir } from 'node:fs/promises'
import { dirname, join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { defineConfig, type Plugin, type UserConfig } from 'vite'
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

/** `site` is the built site, whose `lib` folder holds the bundled libraries. */
export function gameConfig(site: string, outDir = join(root, 'pukari', 'dist')): UserConfig {
  return {
    root,
    base: './',
    publicDir: false,
    server: { host: '0.0.0.0', open: '/pukari/' },
    build: {
      outDir,
      emptyOutDir: true,
      target: browsers,
      // the code finds the game's files beside the folder that it runs from
      assetsDir: 'pukari/src',
      rolldownOptions: { input: join(root, 'pukari', 'index.html') },
    },
    plugins: [copyLibrary(join(site, 'lib', 'three.js')), serveBuilt(site)],
  }
}

export default defineConfig(gameConfig(join(root, 'dist')))
