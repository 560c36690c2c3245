import { expect, test } from 'vitest'
import { startSite } from './site.ts'

const site = await startSite()

/** The viewer fails where a figure stays empty. */
test.each([
  ['creatures built in code and from files', 'poses&who=glutzahn;miezo;fenro&acts=attack,faint'],
  ['townspeople, heroes and the player', 'poses&who=nurse:Ina;champion:Mira;player:w&acts=throw,defeat'],
  ['the last creatures of the dex', 'creatures&start=300&count=24'],
  ['people of all roles', 'chars'],
])('%s are drawn without a complaint', async (_, mode) => {
  const { page, errors } = await site.newDevice({ viewport: { width: 320, height: 180 } })
  await page.goto(`/pukari/tools/assets.html?mode=${mode}`)
  await page.waitForFunction(() => '__ready' in globalThis || '__error' in globalThis)
  const failure = await page.evaluate(() => (globalThis as { __error?: string }).__error)
  expect(failure).toBeUndefined()
  expect(errors).toEqual([])
})
