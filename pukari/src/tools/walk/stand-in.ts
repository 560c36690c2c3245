/** Lets one walk through the world without the rest of the game: no stories, no battles, no screens. */
import { Input } from '../../core/input.ts'
import { Settings } from '../../core/settings.ts'
import { globalUniforms } from '../../engine/materials.ts'
import { Renderer } from '../../engine/renderer.ts'
import { Sky } from '../../engine/sky.ts'
import type { Interactable } from '../../game/world/interactable.ts'
import { type OpenGuildBattle, World, type WorldGame } from '../../game/world.ts'
import { DAY } from '../../logic/daytime.ts'
import { rideMount, surfMount } from '../../logic/ride.ts'
import { newSave, type Save } from '../../logic/save.ts'
import { freePart } from '../../ui/free-part.ts'

export class StandIn implements WorldGame {
  readonly settings = new Settings()
  readonly input = new Input(this.settings)
  readonly renderer: Renderer
  readonly world: World
  readonly sky: Sky
  save: Save = newSave()
  busy = 0
  /** What the game would have done, newest first. */
  readonly log: string[] = []
  /** The time of day stands still. */
  frozen = false

  constructor(canvas: HTMLCanvasElement, profile: string) {
    this.renderer = new Renderer(canvas, profile)
    this.world = new World(this)
    this.sky = new Sky(this.world.scene, this.quality)
    const { camera } = this.world
    this.renderer.onResize = (width, height) => {
      camera.aspect = width / height
      this.world.fitLens()
    }
    this.renderer.resize()
  }

  get quality() {
    return this.renderer.profile
  }

  readonly audio = { sfx() {} }
  readonly ui = { toast: (text: string, icon = '') => this.tell(`${icon} ${text}`), free: freePart }

  tell(text: string): void {
    this.log.unshift(text)
    this.log.length = Math.min(this.log.length, 5)
  }

  frame(dt: number): void {
    const { world, input, sky, save, renderer } = this
    globalUniforms.uTime.value += dt
    input.update(dt)
    const active = this.busy === 0
    if (active && input.pressed('confirm') && world.near) this.use(world.near)
    if (active && input.pressed('ride')) this.ride()
    if (!this.frozen) save.worldTime = (save.worldTime + dt) % DAY
    world.update(dt, input, active && this.busy === 0)
    if (world.player) sky.update(dt, save.worldTime, world.player.root.position, world.camera)
    renderer.adapt(dt)
    renderer.render(world.scene, world.camera, world.current?.type === 'interior' ? 'indoor' : 'day')
    input.endFrame()
  }

  /** Opens doors, gates and puzzles; everything else is only named. */
  use(thing: Interactable): void {
    const { world } = this
    const { current, player } = world
    if (!current || !player) return
    switch (thing.kind) {
      case 'door': {
        const { x, z } = player.root.position
        const ry = player.root.rotation.y + Math.PI
        const returnTo = { region: current.region, x, z, ry }
        this.travel(() => world.loadInterior(thing.target, current.region, { returnTo }))
        break
      }
      case 'exit':
        if (current.type !== 'interior') break
        this.travel(() => world.loadRegion(current.region, current.returnTo ?? 'start'))
        break
      case 'gate':
        this.travel(() => world.loadRegion(thing.to, thing.gate === 'north' ? 'south' : 'north'))
        break
      case 'puzzle':
        if (thing.pv) this.onPuzzleResult(thing.pv, thing.pv.act(thing, player.root.position))
        break
      case 'fish':
        this.surf(thing)
        break
      default:
        this.tell(`${thing.prompt ?? ''} ${thing.label}`)
    }
  }

  travel(go: () => Promise<unknown>): void {
    this.busy++
    go()
      .catch((error: Error) => this.tell(`Fehler: ${error.message}`))
      .finally(() => {
        this.busy--
        this.input.flush()
      })
  }

  ride(): void {
    const { world, save } = this
    if (world.mount) world.setMount(null)
    else world.setMount('ride', rideMount(save))
  }

  surf({ x, z }: Interactable): void {
    const { world, save } = this
    const root = world.player?.root
    if (!root) return
    const shore = { x: root.position.x, z: root.position.z, ry: root.rotation.y }
    root.position.set(x, root.position.y, z)
    world.setMount('surf', surfMount(save), shore)
  }

  northOpen(): boolean {
    return true
  }

  guildBattlesAt(_site: number): OpenGuildBattle[] {
    return []
  }

  /** Without battles and talks, the world goes on at once. */
  script(run: () => unknown): void {
    if (this.busy === 0) run()
  }

  storyTriggers(): void {}

  talkToNPC({ name }: { name?: string | undefined }): void {
    this.tell(`${name} spricht`)
  }

  trainerSpotted({ name }: { name?: string | undefined }): void {
    this.tell(`${name} hat dich gesehen`)
  }

  randomEncounter(habitat: string): void {
    this.tell(`Begegnung: ${habitat}`)
  }

  encounterFromWild({ id }: { id: string }): void {
    this.tell(`Angriff: ${id}`)
  }

  onSteps(_metres: number): void {}

  onPuzzleResult({ key }: { key: string }, { text, solved }: { text?: string; solved?: boolean }): void {
    if (text || solved) this.tell(text ?? `Gelöst: ${key}`)
    if (solved) this.save.puzzles[key] = true
  }
}
