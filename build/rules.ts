/**
 * The access rules of an installation. `tsx build/rules.ts <folder>` writes them, ready to be deployed to
 * the cloud project, for the installation that the variable INSTALLATION names.
 */
import { copyFileSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { fileURLToPath, pathToFileURL } from 'node:url'
import type { Installation } from '../installation/installation.ts'
import { readInstallation } from './installation.ts'

const source = fileURLToPath(new URL('../cloud/', import.meta.url))
const placeholder = "'operator@installation.invalid'"

export function accessRules({ operatorEmail }: Pick<Installation, 'operatorEmail'>): string {
  if (/['\\\s]/.test(operatorEmail)) throw new Error(`Not an address that rules can hold: ${operatorEmail}`)
  const [before, after, ...more] = readFileSync(join(source, 'firestore.rules'), 'utf8').split(placeholder)
  if (after === undefined || more.length > 0) throw new Error(`The rules must name ${placeholder} once.`)
  return `${before}'${operatorEmail.toLowerCase()}'${after}`
}

if (import.meta.url === pathToFileURL(process.argv[1] ?? '').href) {
  const [, , folder] = process.argv
  if (!folder) {
    console.error('Usage: tsx build/rules.ts <folder>')
    process.exit(2)
  }
  mkdirSync(folder, { recursive: true })
  writeFileSync(join(folder, 'firestore.rules'), accessRules(await readInstallation()))
  for (const name of ['firestore.indexes.json', 'firebase.json']) {
    copyFileSync(join(source, name), join(folder, name))
  }
}
