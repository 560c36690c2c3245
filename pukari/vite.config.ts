/** How the creature game is bundled. Its root is the whole collection, whose folders its pages reach. */
import { cp, mkdir } from 'node:fs/promises'
import { dirname, join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { defineConfig, type Plugin, type UserConfig } from 'vite'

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
      target: 'es2022',
      // the code finds the game's files beside the folder that it runs from
      assetsDir: 'pukari/src',
      rolldownOptions: { input: join(root, 'pukari', 'index.html') },
    },
    plugins: [copyLibrary(join(site, 'lib', 'three.js'))],
  }
}

export default defineConfig(gameConfig(join(root, 'dist')))
