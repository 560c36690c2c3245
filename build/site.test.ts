import { mkdtemp, readFile, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, onTestFinished, test } from 'vitest'
import { buildStyles } from './site.ts'

test.each(['pages/style', 'pukari/classic/style'])('older phones can read %s.css', async name => {
  const out = await mkdtemp(join(tmpdir(), 'ludovista-styles-'))
  onTestFinished(() => rm(out, { recursive: true }))
  await buildStyles(name, out)
  const css = await readFile(join(out, `${name}.css`), 'utf8')
  // they leave out rules within rules, and heights that follow the browser's own bars
  const rules = css.replace(/@media[^{]*\{((?:[^{}]*\{[^{}]*\})+)\}/g, '$1')
  expect(rules).not.toMatch(/(?<!@keyframes[^{]*)\{[^{}]*\{/)
  const heights = [...rules.matchAll(/\{([^{}]*?)([\w-]+:[^;{}]*\ddvh[^;{}]*)/g)]
  expect(heights).not.toEqual([])
  for (const [, before, height] of heights) expect(before).toContain(height!.replaceAll('dvh', 'vh'))
})
