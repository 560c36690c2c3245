// Runs one of the project's commands. Plain JavaScript, since it must work before anything is installed.
import { spawnSync } from 'node:child_process'
import { createHash } from 'node:crypto'
import { existsSync, readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { findBrowser } from '../pukari/tools/browser.js'

const root = dirname(dirname(fileURLToPath(import.meta.url)))
const tsx = ['--import', 'tsx']

/** Whether the command ended well. @param {string} command @param {string[]} args */
function succeeds(command, args) {
  return spawnSync(command, args, { cwd: root, stdio: 'inherit' }).status === 0
}

/** @param {string} command @param {string[]} args */
function run(command, args) {
  const { status, error } = spawnSync(command, args, { cwd: root, stdio: 'inherit' })
  if (error) console.error(error.message)
  if (status !== 0) process.exit(status ?? 1)
}

/** @param {string[]} args */
const node = (...args) => run(process.execPath, args)
/** @param {string} name @param {string[]} args */
const tool = (name, ...args) => run(join(root, 'node_modules', '.bin', name), args)

/** Installs the packages when the lock file is another than the one they were installed from. */
function installPackages() {
  const stamp = join(root, 'node_modules', '.installed')
  const lock = createHash('sha256')
    .update(readFileSync(join(root, 'package-lock.json')))
    .digest('hex')
  if (existsSync(stamp) && readFileSync(stamp, 'utf8') === lock) return
  // no package needs its install script
  run('npm', ['ci', '--no-audit', '--no-fund', '--ignore-scripts'])
  writeFileSync(stamp, lock)
}

function installBrowser() {
  if (findBrowser()) return
  const asRoot = process.getuid?.() === 0
  if (asRoot && spawnSync('apt-get', ['--version']).status === 0) {
    const install = ['install', '-y', '-q', '--no-install-recommends', 'chromium']
    if (succeeds('apt-get', ['update', '-q']) && succeeds('apt-get', install) && findBrowser()) return
  }
  console.error('The browser tests need Chromium: install it, or name its program in the variable CHROMIUM.')
  process.exit(1)
}

function check() {
  tool('tsc', '--noEmit')
  tool('biome', 'ci')
}

/** @type {Record<string, (args: string[]) => void>} */
const commands = {
  build: args => node(...tsx, 'build/site.ts', ...args),
  start: args => {
    // Ctrl-C reaches the server as well, which closes first
    process.on('SIGINT', () => {})
    node(...tsx, 'build/site.ts')
    node(...tsx, 'local/start.ts', ...args)
  },
  check,
  test: args => {
    installBrowser()
    check()
    node(...tsx, 'build/site.ts')
    tool('vitest', 'run', '--project=headless', '--project=browser', ...args)
  },
  play: args => {
    installBrowser()
    node(...tsx, 'build/site.ts')
    tool('vitest', 'run', '--project=play', ...args)
  },
  bench: names => {
    installBrowser()
    const all = readdirSync(join(root, 'build', 'bench')).map(file => file.replace('.ts', ''))
    let inBudget = true
    for (const name of names.length ? names : all) {
      console.log(`\n${name}`)
      inBudget = succeeds(process.execPath, [...tsx, `build/bench/${name}.ts`]) && inBudget
    }
    if (!inBudget) process.exit(1)
  },
}

const [name = '', ...args] = process.argv.slice(2)
const command = Object.hasOwn(commands, name) ? commands[name] : undefined
if (!command) {
  console.error(`Commands: ${Object.keys(commands).join(', ')}`)
  process.exit(2)
}
installPackages()
command(args)
