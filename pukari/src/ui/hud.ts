/** What lies over the open world: place and goal, minimap, companion, prompt, name tags and touch controls. */
import { REGIONS, SUMMIT } from '../data/regions.ts'
import type { Game } from './game.ts'
import { createCompanion } from './hud/companion.ts'
import { createMinimap } from './hud/minimap.ts'
import { createTags } from './hud/tags.ts'
import { createTouchControls } from './hud/touch.ts'
import { h } from './ui.ts'

/** Milliseconds. */
const BANNER_TIME = 3500
const NOTICE_TIME = 3500
const MAP_PAUSE = 250
const GOAL_PAUSE = 500

const INDOORS = {
  heal: 'Heilzentrum',
  shop: 'Laden',
  lab: 'Labor',
  house: 'Wohnhaus',
  station: 'Forschungsstation',
  league: 'Halle der Sternenliga',
} as const

export class HUD {
  readonly game: Game
  visible = false
  /** Times of the page's clock. */
  miniNext = 0
  objNext = 0

  readonly #place = h('div.reg')
  readonly #goal = h('div.obj')
  readonly #clock = h('div.time')
  readonly #where = h('div.where', null, [this.#place, this.#goal, this.#clock])
  readonly #promptKey = h('kbd.key')
  readonly #promptText = h('span')
  readonly #prompt = h('div.prompt.hidden', null, [this.#promptKey, this.#promptText])
  readonly #notice = h('div.padinfo.hidden', { role: 'status' })
  readonly #stats = h('div#stats.hidden')
  readonly #minimap = createMinimap()
  readonly #companion = createCompanion()
  readonly #tags = createTags()
  readonly #layer = h('div#hud.layer.hidden', null, [
    this.#tags.el,
    h('div.top', null, [this.#where, this.#minimap.el]),
    this.#prompt,
    this.#companion.el,
    this.#notice,
  ])
  readonly #touch: ReturnType<typeof createTouchControls>
  #noticeTimer = 0
  /** Ids of what the player stands before, and of what they last turned to. */
  #faced = ''
  #addressed = ''

  constructor(game: Game) {
    this.game = game
    const { ui, input, settings } = game
    this.#touch = createTouchControls(game)
    ui.root.append(this.#layer, this.#touch.el, this.#stats)
    input.on('pad', pad => this.#announce(pad))
    settings.on('change', () => this.applySettings())
    this.applySettings()
  }

  applySettings(): void {
    const { settings, input } = this.game
    document.body.dataset['hand'] = settings.get('hand')
    input.placeJoystick()
    this.#stats.classList.toggle('hidden', !settings.get('showStats'))
  }

  show(visible: boolean): void {
    this.visible = visible
    this.#layer.classList.toggle('hidden', !visible)
    this.updateTouchVisibility()
  }

  updateTouchVisibility(): void {
    this.#touch.show(this.visible)
    // what would lie under the thumbs moves out of their way
    this.#layer.classList.toggle('fingers', this.#touch.shown)
  }

  /** Writing what stands there already would make the page lay out anew. */
  setText(element: HTMLElement, text: string): void {
    if (element.textContent !== text) element.textContent = text
  }

  banner(title: string, sub: string): void {
    const banner = h('div.banner', null, [h('div.sub', null, sub), h('div.title', null, title)])
    this.#layer.append(banner)
    setTimeout(() => banner.remove(), BANNER_TIME)
  }

  /** Once in every frame, whatever the game shows. */
  update(_dt: number): void {
    const { game } = this
    this.updateTouchVisibility()
    if (game.settings.get('showStats')) this.#writeStats()
    if (!this.visible || !game.world.current) return
    this.#writePlace()
    this.#writePrompt()
    const now = performance.now()
    if (now >= this.miniNext) {
      this.miniNext = now + MAP_PAUSE
      this.drawMinimap()
      this.updateBuddy()
    }
    this.updateTags()
  }

  drawMinimap(): void {
    this.#minimap.draw(this.game)
  }

  updateBuddy(): void {
    this.#companion.update(this.game, this.#touch.shown ? this.#where : null)
  }

  updateTags(): void {
    this.#tags.update(this.game, this.visible)
  }

  #writeStats(): void {
    const { stats, profileName } = this.game.renderer
    const { fps, ms, scale, calls, tris, geos, tex } = stats
    this.setText(
      this.#stats,
      [
        `fps ${fps}  ${ms}ms  scale ${scale}`,
        `calls ${calls}  tris ${(tris / 1000).toFixed(0)}k`,
        `geo ${geos}  tex ${tex}  ${profileName}`,
      ].join('\n'),
    )
  }

  #writePlace(): void {
    const { game } = this
    const { save } = game
    this.setText(this.#place, placeLine(game))

    const now = performance.now()
    if (now >= this.objNext) {
      this.objNext = now + GOAL_PAUSE
      this.setText(this.#goal, `➜ ${game.objective().text}`)
    }
    const minutes = Math.floor(save.worldTime)
    const clock = [Math.floor(minutes / 60), minutes % 60]
      .map(part => String(part).padStart(2, '0'))
      .join(':')
    this.setText(
      this.#clock,
      `${game.isNight() ? '🌙' : '☀'} ${clock}  ·  ✦ ${save.badges}/16  ·  ★ ${save.coins}`,
    )
  }

  #writePrompt(): void {
    const { ui, world, busy } = this.game
    const waits = busy || ui.blocking
    const near = waits ? null : world.near
    if (near) this.#faced = near.id
    else if (waits) this.#addressed = this.#faced
    this.#prompt.classList.toggle('hidden', !near)
    this.#touch.setAction(near?.prompt ?? 'Aktion', near !== null && near.id !== this.#addressed)
    if (!near) return
    this.setText(this.#promptKey, ui.hint('confirm'))
    this.setText(this.#promptText, `${near.prompt ?? 'Interagieren'}: ${near.label}`)
  }

  #announce(pad: Gamepad | null): void {
    this.#notice.textContent = pad
      ? `🎮 ${pad.id
          .replace(/\([^)]*\)/g, '')
          .trim()
          .slice(0, 40)} verbunden`
      : '🎮 Controller getrennt'
    this.#notice.classList.remove('hidden')
    clearTimeout(this.#noticeTimer)
    this.#noticeTimer = window.setTimeout(() => this.#notice.classList.add('hidden'), NOTICE_TIME)
  }
}

function placeLine(game: Game): string {
  const current = game.world.current!
  const region = REGIONS[Math.min(REGIONS.length - 1, current.region)]!
  const name = current.region === SUMMIT ? 'Sternengipfel' : region.name
  if (current.type === 'interior') {
    const { kind, interior } = current
    const room = kind === 'arena' ? region.gym.theme : kind === 'cave' ? interior.name : INDOORS[kind]
    return `${room} · ${name}`
  }
  if (current.region === SUMMIT) return `Gipfelplateau · ${name}`
  return `${game.inTown() ? region.town : `Route ${name}`} · ${name}`
}
