/** Times how long the controller's ring takes to find its next target on large pages: npx tsx build/bench/ring.ts */
import { chromium } from 'playwright-core'
import { findBrowser } from '../../pukari/tools/browser.js'
import { openPage, plugIn } from '../../tests/pad.ts'

/** Milliseconds that a press may take. */
const BUDGET = 10
const ROUNDS = 100

/** 6,000 elements each. */
const pages = {
  'long list': `<ul>${'<li><b>Fenro</b> <i>Stufe 12</i> <button>Ansehen</button></li>'.repeat(1500)}</ul>`,
  'all in sight': `<style>div { display: inline-block; width: 13px; height: 11px; background: #ccc }</style>
    ${'<div></div>'.repeat(5990)}<button>Weiter</button>`,
  'cards that react to clicks': `<style>p { float: left; width: 150px; margin: 4px; cursor: pointer }</style>
    ${'<p><b>Fenro</b><span><i>12</i></span></p>'.repeat(1500)}`,
}

/** Times the frames in which a direction of the cross goes down. As text, since tsx leaves traces in functions. */
const measure = `(async () => {
  const ask = requestAnimationFrame
  let last = 0
  requestAnimationFrame = run => ask(now => {
    const start = performance.now()
    run(now)
    last = performance.now() - start
  })
  const frame = () => new Promise(done => ask(() => setTimeout(done)))
  const times = []
  await frame()
  for (let round = 0; round < ${ROUNDS}; round++) {
    const button = fakePads[0].buttons[[13, 15, 12, 14][round % 4]]
    button.pressed = true
    await frame()
    times.push(last)
    button.pressed = false
    await frame()
  }
  return times
})()`

const executablePath = findBrowser()
const browser = await chromium.launch(executablePath ? { executablePath } : {})
console.log(`${'a press, in ms'.padEnd(28)}  fastest  a quarter below  half below`)
for (const [name, body] of Object.entries(pages)) {
  const context = await browser.newContext({ viewport: { width: 1280, height: 720 } })
  const pad = await plugIn(context)
  const page = await openPage(context, body)
  await pad.press(page, 'down')
  const times = (await page.evaluate<number[]>(measure)).sort((a, b) => a - b)
  // whatever else runs on the machine slows down the others
  const [fastest, quarter, half] = [times[0]!, times[ROUNDS >> 2]!, times[ROUNDS >> 1]!]
  const columns = [
    fastest.toFixed(1).padStart(7),
    quarter.toFixed(1).padStart(15),
    half.toFixed(1).padStart(10),
  ]
  console.log([name.padEnd(28), ...columns].join('  '))
  if (quarter > BUDGET) process.exitCode = 1
  await context.close()
}
await browser.close()
