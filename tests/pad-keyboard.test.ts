/** Typing by controller, on the keyboard that the controller layer shows. */
import type { BrowserContext, Page } from 'playwright-core'
import { beforeEach, expect, test } from 'vitest'
import { openPage, type Pad, plugIn } from './pad.ts'
import { sharedBrowser } from './site.ts'

/**
 * Tests the on-screen keyboard of the controller layer on small pages written inline: when it
 * opens, what its keys type and how it hands a form over. Before each test a fresh browser context
 * gets a virtual controller. The test then opens its own page and keeps it in the shared variable,
 * which has to happen before the helpers that look at the keyboard are called.
 */
let context: BrowserContext
let pad: Pad
let page: Page

beforeEach(async () => {
  context = await (await sharedBrowser()).newContext({ viewport: { width: 800, height: 600 } })
  pad = await plugIn(context)
  // Vitest runs a returned function after the test. Just the context is closed, because the
  // browser is shared.
  return () => context.close()
})

/**
 * Answers at once without waiting, so a test that expects no keyboard has to give it time to
 * appear first.
 */
const isOpen = () => page.locator('.lx-pad-keyboard').isVisible()
const shown = () => page.locator('.lx-pad-keyboard > .text').innerText()

/**
 * Keeps the page from navigating and notes each form as an object of its named fields. The tests
 * read the list by evaluating its name in the page.
 */
const sending = `<script>
  const sent = []
  addEventListener('submit', event => {
    event.preventDefault()
    sent.push(Object.fromEntries(new FormData(event.target)))
  })
</script>`

test('a form is filled in and sent by controller alone', async () => {
  page = await openPage(
    context,
    `<form style="display: grid; width: 300px">
      <input name="name" maxlength="3" /><input name="age" type="number" step="any" required />
      <textarea name="text"></textarea><button>Senden</button>
    </form>${sending}`,
  )
  // Moving the ring across fields must not open anything by itself.
  await pad.press(page, 'down', 'up', 'up', 'up')
  expect(await isOpen()).toBe(false)
  // Shift holds for one letter, and three fill the field
  await pad.press(page, 'a', 'y', 'a', 'a', 'right', 'a', 'a')
  expect(await shown()).toBe('Ssd')
  // The caret steps back before the d and the s is erased, which leaves Sd. Start then tries to
  // send the form, but the required age is still empty.
  await pad.press(page, 'lb', 'b', 'start')
  // the browser points out what is still missing
  await expect.poll(shown).toBe('')
  await pad.press(page, 'a')
  expect(await shown()).toBe('-')
  // Types 2 and then the comma, which the field's value holds as a point: -2,0 is sent as -2.0.
  await pad.press(page, 'up', 'up', 'a', 'down', 'down', 'left', 'left', 'left', 'a')
  expect(await shown()).toBe('-2,')
  await pad.press(page, 'up', 'up', 'a')
  expect(await page.evaluate('sent')).toEqual([])
  await pad.press(page, 'start')
  // Taking the entries out empties the list, so the next check sees only what is sent after this.
  expect(await page.evaluate('sent.splice(0)')).toEqual([{ name: 'Sd', age: '-2.0', text: '' }])
  // a text of several lines is sent by its button alone
  await pad.press(page, 'down', 'a', 'a', 'start')
  expect(await page.evaluate('sent')).toEqual([])
  await pad.press(page, 'down', 'a')
  expect(await page.evaluate('sent')).toEqual([{ name: 'Sd', age: '-2.0', text: 's' }])
})

test('it opens by itself for a single new question only', async () => {
  page = await openPage(context, '<input value="Suche" /><div id="more"></div>')
  // Replaces the question, waits and tells whether the keyboard has opened. Asking for nothing in
  // between clears the page, so that the next field counts as new.
  const ask = async (html: string) => {
    // a question is the answer to a press
    await pad.press(page, 'y')
    await page.evaluate(content => {
      document.getElementById('more')!.innerHTML = content
    }, html)
    // fields are looked for a few times a second
    await page.waitForTimeout(800)
    return isOpen()
  }
  expect(await ask('<input /><input />')).toBe(false)
  expect(await ask('')).toBe(false)
  expect(await ask('<select><option>Absturz</option></select><textarea></textarea>')).toBe(false)
  expect(await ask('')).toBe(false)
  expect(await ask('<input data-pad-skip />')).toBe(false)
  expect(await ask('<input value="Mara" />')).toBe(false)
  // At 900 pixels down, the field lies below the window's 600. Scrolling to it later doesn't make
  // it a new question either.
  expect(await ask('<input style="margin-top: 900px" />')).toBe(false)
  await page.evaluate('scrollTo(0, 900)')
  await page.waitForTimeout(800)
  expect(await isOpen()).toBe(false)
  expect(await ask('')).toBe(false)
  expect(await ask('<input placeholder="Nachricht" />')).toBe(false)
  expect(await ask('')).toBe(false)
  // Unlike the field before, this one is in a fixed paragraph that floats above the page, and so
  // it opens the keyboard.
  expect(await ask('<p style="position: fixed; top: 300px"><input placeholder="Dein Name" /></p>')).toBe(true)
  // An empty field shows its placeholder as the text.
  expect(await shown()).toBe('Dein Name')
  // the question was taken back
  expect(await ask('')).toBe(false)
})

test('a field that the page shows of its own accord waits until it is chosen', async () => {
  page = await openPage(
    context,
    `<button id="play">Spielen</button><script>
      setTimeout(() => document.body.insertAdjacentHTML('beforeend',
        '<p style="position: fixed; top: 300px"><input id="name" placeholder="Dein Name" /></p>'), 500)
      addEventListener('click', ({ target }) => document.body.append(target.id))
    </script>`,
  )
  await page.locator('#name').waitFor()
  await page.waitForTimeout(800)
  expect(await isOpen()).toBe(false)
  // the ring is elsewhere, whatever has the focus
  await page.evaluate(() => LudovistaPad!.focus(document.getElementById('play')))
  // The browser's focus goes to the field while the ring stays on the button. A press must follow
  // the ring, so the click handler adds "play" to the page.
  await page.focus('#name')
  await pad.press(page, 'a')
  expect([await isOpen(), await page.innerText('body')]).toEqual([false, expect.stringMatching(/play$/)])
  await pad.press(page, 'down', 'a')
  expect(await isOpen()).toBe(true)
  // whoever has a real keyboard at hand
  await page.keyboard.press('m')
  expect([await isOpen(), await page.inputValue('#name')]).toEqual([false, 'm'])
})

test('mouse and fingers press its keys too, in a dialog as well', async () => {
  // A modal dialog makes everything outside it inert, so the keys must remain clickable even then.
  page = await openPage(
    context,
    `<dialog style="height: 90%; width: 90%"><input id="name" /></dialog>
    <script>document.querySelector('dialog').showModal()</script>`,
  )
  await pad.press(page, 'a')
  const keyboard = page.locator('.lx-pad-keyboard')
  // Shift turns ß into SS and is used up by it, so the ä that follows is small again.
  for (const key of ['⇧', 'SS', 'ä']) await keyboard.getByText(key, { exact: true }).click()
  expect(await page.inputValue('#name')).toBe('SSä')
  // Clicking keys must not take the focus away from the field.
  expect(await page.evaluate('document.activeElement.id')).toBe('name')
  await page.mouse.click(100, 100)
  expect(await isOpen()).toBe(false)
})

test('B erases, and leaves an empty field without sending it', async () => {
  page = await openPage(context, `<form><input name="name" value="a🦊" /></form>${sending}`)
  await page.focus('input')
  // The fox takes two UTF-16 units, yet a single B has to remove it whole.
  await pad.press(page, 'a', 'b')
  expect(await shown()).toBe('a')
  // The first B erases the a, the second finds nothing left and leaves the field.
  await pad.press(page, 'b', 'b')
  expect(await isOpen()).toBe(false)
  expect(await page.evaluate('[sent.length, document.activeElement.tagName]')).toEqual([0, 'BODY'])
})
