/**
 * Somebody who plays the real game in a hurry. They stand where they want to be instead of walking there; talks,
 * battles, doors, gates and puzzles they meet as everybody does.
 */
import type { Page } from 'playwright-core'
import type { Game } from '../pukari/src/game/game.ts'
import type { Interactable } from '../pukari/src/game/world/interactable.ts'
import { type Push, type Puzzle, solve } from '../pukari/src/logic/puzzles.ts'

declare const __pukari: Game

/** Some of what a thing in the world is: `{ kind: 'door', target: 'arena' }`. */
export type Match = { readonly kind: Interactable['kind'] } & Readonly<Record<string, unknown>>

/** Milliseconds after which a scene that goes nowhere has failed. */
const PATIENCE = 60_000
/** How much faster the page's clock runs. */
const SPEED = 60
const SETTINGS = { graphics: 'low', muted: true, adaptive: false, textSpeed: 3 }

/** For a page before it loads: its clock runs faster, and several frames fit into one of the screen's. */
export function hurry(speed: number): void {
  const [now, later, often] = [performance.now.bind(performance), setTimeout, setInterval]
  performance.now = () => speed * now()
  window.setTimeout = ((run: () => void, ms = 0) => later(run, ms / speed)) as typeof setTimeout
  window.setInterval = ((run: () => void, ms = 0) => often(run, ms / speed)) as typeof setInterval

  // no controller is plugged in, and asking for one takes longer than all else in a frame
  navigator.getGamepads = () => []

  // of the screen's frames there are too few, above all on a busy machine
  const frame = requestAnimationFrame.bind(window)
  let steps = new Map<number, FrameRequestCallback>()
  let last = 0
  window.requestAnimationFrame = step => {
    steps.set(++last, step)
    return last
  }
  window.cancelAnimationFrame = id => steps.delete(id)
  frame(function run() {
    frame(run)
    // any longer, and what waits for a timer or a file would hold up the rest
    for (const end = now() + 3; steps.size > 0 && now() < end; ) {
      const due = steps
      steps = new Map()
      for (const step of due.values()) step(performance.now())
    }
  })
}

/** For a page that shows the title: reads on, answers with the first answer and fights until nobody asks any more. */
function playAlong(): void {
  const { renderer, ui } = __pukari
  const draw = renderer.render.bind(renderer)
  let drawn: unknown[] = []
  // each place and each battle is drawn once: without a graphics card that takes longer than all the rest
  renderer.render = (scene, camera, mood) => {
    const { battleScene, world } = __pukari
    const view = [world.current, battleScene.active && battleScene.b]
    if (view.every((part, i) => part === drawn[i])) return
    drawn = view
    draw(scene, camera, mood)
  }
  const click = (element: HTMLElement | null | undefined) => element?.click()
  const power = ({ textContent: words }: HTMLElement) => {
    if (words?.includes('Sehr effektiv')) return 1000
    if (words?.includes('Kaum effektiv')) return 1
    return Number(/Stärke (\d+)/.exec(words ?? '')?.[1] ?? 0)
  }

  setInterval(() => {
    const { top } = ui
    if (top?.el.id === 'dialog') {
      click(top.el.querySelector<HTMLElement>('.choice') ?? top.el.querySelector<HTMLElement>('.dlg'))
    } else if (top && top.el.childElementCount === 0 && __pukari.battleScene.active) {
      const buttons = [...document.querySelectorAll<HTMLElement>('.bact:not(.disabled, .out, .backbtn)')]
      const strongest = buttons.toSorted((a, b) => power(b) - power(a))[0]
      click(buttons.find(button => button.classList.contains('fight')) ?? strongest)
    } else {
      // one press ends each line of the battle's log
      __pukari.battleScene.skip = true
    }
  }, 100)
}

export class Player {
  readonly page: Page

  private constructor(page: Page) {
    this.page = page
  }

  /** Opens the game on a page that has shown nothing yet, up to the title's menu. */
  static async at(page: Page): Promise<Player> {
    await page.addInitScript(hurry, SPEED)
    await page.addInitScript(settings => {
      localStorage['pukari.settings.v3'] ??= settings
    }, JSON.stringify(SETTINGS))
    await page.goto('/pukari/')
    const player = new Player(page)
    await player.#begin()
    return player
  }

  /** Closes the game and goes on from what it has saved. */
  async reopen(): Promise<void> {
    await this.page.reload()
    await this.#begin()
    await this.press('Fortsetzen')
    await this.settle()
  }

  async #begin(): Promise<void> {
    const { page } = this
    const ready = () => (globalThis as { __pukari?: Game }).__pukari?.state === 'title'
    await page.waitForFunction(ready, undefined, { timeout: 3 * PATIENCE })
    await page.evaluate(playAlong)
    await this.click('#title')
  }

  /** A click that waits for no animation to end. */
  async click(selector: string): Promise<void> {
    await this.page
      .locator(selector)
      .first()
      .evaluate((element: HTMLElement) => element.click())
  }

  /** Presses a button by its words. */
  press(words: string): Promise<void> {
    return this.click(`button:has-text("${words}")`)
  }

  /** Until the player can walk again: all talks and battles on the way take place. */
  async settle(): Promise<void> {
    const free = () => __pukari.state === 'world' && __pukari.busy === 0 && !__pukari.ui.blocking
    // what begins by itself does so within a few frames
    await this.frames(4)
    for (let before = ''; ; ) {
      const done = this.page.waitForFunction(free, undefined, { timeout: PATIENCE, polling: 20 })
      if (await done.then(Boolean, () => false)) return
      // long battles on a busy machine take their time
      const now = await this.describe()
      if (now === before) throw new Error(`The game doesn't go on: ${now}`)
      before = now
    }
  }

  frames(count: number): Promise<void> {
    return this.page.evaluate(async count => {
      for (let i = 0; i < count; i++) await new Promise(requestAnimationFrame)
    }, count)
  }

  /** Where the game is, for messages. */
  describe(): Promise<string> {
    return this.page.evaluate(() => {
      const { state, busy, ui, world, battleScene } = __pukari
      const place = world.current?.type === 'region' ? 'region' : world.current?.kind
      const health = battleScene.active && battleScene.b.sides.map(({ team }) => team.map(({ hp }) => hp))
      const shown = health ? JSON.stringify(health) : ui.top?.el.textContent?.slice(0, 200)
      return `${state}, ${busy} flows, ${place} ${world.current?.region}, „${__pukari.objective().text}“, ${shown}`
    })
  }

  /** Goes up to a thing in the world and uses it, then sees through whatever that brings. */
  async use(match: Match): Promise<void> {
    await this.reach(match)
    await this.page.keyboard.press('e')
    await this.settle()
  }

  /** Stands so that the game offers the thing. `from` is the side to come from. */
  async reach(match: Match, from?: { x: number; z: number }): Promise<void> {
    for (let attempt = 0; attempt < 5; attempt++) {
      const found = await this.page.evaluate(stand, { match, from })
      // somebody may have seen the player there
      await this.settle()
      if (found && (await this.page.evaluate(isOffered, match))) return
    }
    throw new Error(`Nobody gets to ${JSON.stringify(match)}: ${await this.describe()}`)
  }

  async place(x: number, z: number): Promise<void> {
    await this.page.evaluate(([x, z]) => __pukari.world.placePlayer(x!, z!, 0), [x, z])
    await this.frames(3)
  }

  /** Solves the puzzle of the place with the hands. */
  async solvePuzzle(): Promise<void> {
    const { state, area } = await this.page.evaluate(() => {
      const { state, area } = __pukari.world.puzzles[0]!
      return { state, area: { x: area.x, z: area.z } }
    })
    const way = solve(state)
    if (!way) throw new Error(`Nobody can solve ${JSON.stringify(state)}`)
    for (const move of movesOf(state, way)) {
      if ('plate' in move) {
        const x = area.x + 2.4 * (move.plate - ((state as { n: number }).n - 1) / 2)
        await this.place(x, area.z + 4)
        await this.place(x, area.z + 1)
        continue
      }
      await this.reach(move.thing, move.from)
      await this.page.keyboard.press('e')
      await this.settle()
    }
  }
}

type Move = { plate: number } | { thing: Match; from?: { x: number; z: number } }

function movesOf({ kind }: Puzzle, way: NonNullable<ReturnType<typeof solve>>): Move[] {
  const numbers = way as number[]
  const touch = (act: string, idx?: number): Move => ({
    thing: { kind: 'puzzle', act, ...(idx !== undefined && { idx }) },
  })
  switch (kind) {
    case 'plates':
    case 'ice':
      return (way as Push[]).map(({ block, dir }) => ({
        thing: { kind: 'puzzle', act: 'push', idx: block },
        from: { n: { x: 0, z: 1 }, s: { x: 0, z: -1 }, w: { x: 1, z: 0 }, e: { x: -1, z: 0 } }[dir],
      }))
    case 'switches':
      return numbers.map(lantern => touch('press', lantern))
    case 'order':
      return numbers.map(plate => ({ plate }))
    case 'runes':
      return numbers.flatMap((turns, stone) => Array.from({ length: turns }, () => touch('rotate', stone)))
    case 'crystals':
      return numbers.map(mirror => touch('mirror', mirror))
    case 'maze':
      return [touch('goal')]
  }
}

function stand({ match, from }: { match: Match; from: { x: number; z: number } | undefined }): boolean {
  const { world } = __pukari
  const fits = (thing: object) =>
    Object.entries(match).every(([key, value]) => Reflect.get(thing, key) === value)
  const ways = from
    ? [from]
    : Array.from({ length: 16 }, (_, i) => ({ x: Math.sin(i * 2.75), z: Math.cos(i * 2.75) }))
  for (const thing of world.interactables().filter(fits)) {
    for (const distance of [1.4, 1, 1.8, 2.2, 0.5]) {
      for (const way of ways) {
        const [x, z] = [thing.x + distance * way.x, thing.z + distance * way.z]
        if (world.blocked(x, z)) continue
        world.placePlayer(x, z, Math.atan2(thing.x - x, thing.z - z))
        const near = world.findNear()
        if (near && fits(near)) return true
      }
    }
  }
  return false
}

function isOffered(match: Match): boolean {
  const { near } = __pukari.world
  return near !== null && Object.entries(match).every(([key, value]) => Reflect.get(near, key) === value)
}
