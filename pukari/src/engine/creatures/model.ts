/** Creatures whose figures come from model files. Whoever imports this lets `createCreature` build them. */
import { type ModelLook, SPECIES, type SpeciesId } from '../../data/species.ts'
import { makeFigure } from '../rigged/figure.ts'
import type { ModelFile } from '../rigged/file.ts'
import { skinMaterial } from '../rigged/material.ts'
import { THREE } from '../three.ts'
import { AnimatedCreature, type Body } from './animator.ts'
import { type CreatureAction, type CreatureOptions, creatureFactories } from './creature.ts'
import { loadedModel, loadModel, modelArrival } from './model-files.ts'
import { modelSkin } from './model-skin.ts'

export {
  isModelSpecies,
  loadModel,
  loadSpeciesModel,
  modelReady,
  preloadModels,
  sendForCreature,
} from './model-files.ts'

/** Metres, before the species' own scale. */
const HEIGHT = 1.25
const EDGE = 0.006
const TINT_GLOW = 0.12

type Gait = 'idle' | 'walk' | 'run'

/** The first clip that a file has is taken. */
const CLIPS: Readonly<Record<Gait | CreatureAction, readonly string[]>> = {
  idle: ['Idle', 'Flying_Idle'],
  walk: ['Walk', 'Fast_Flying', 'Run'],
  run: ['Run', 'Fast_Flying', 'Walk'],
  attack: ['Punch', 'Headbutt', 'Bite_Front', 'Weapon'],
  special: ['Weapon', 'Jump', 'Headbutt', 'Dance'],
  hit: ['HitReact', 'HitRecieve'],
  faint: ['Death'],
  happy: ['Yes', 'Dance', 'Jump', 'Wave'],
  cry: ['Yes', 'No'],
  appear: ['Jump', 'Yes'],
  sleep: ['Idle', 'Flying_Idle'],
}

/**
 * Both limits are exclusive: exactly 4.5 still walks, exactly 0.2 stands.
 */
const RUNS_ABOVE = 4.5
const WALKS_ABOVE = 0.2
const SLEEPING_PACE = 0.35
/** Height of a closed eye against an open one. */
const SHUT = 0.12
/** Seconds in which one clip passes into another. */
const FADE = { gait: 0.2, action: 0.08, back: 0.15 }

/** Empty until its file has come; then it does what it was last told. */
export class ModelCreature extends AnimatedCreature {
  /**
   * Settled at once if the file is already there, otherwise once it has come and been dealt with.
   * A failed load alone doesn't reject it.
   */
  readonly ready: Promise<void>
  readonly #look: ModelLook
  readonly #options: { outline: boolean; shiny: boolean }
  readonly #body: Body
  #mixer: THREE.AnimationMixer | undefined
  #clips = new Map<string, THREE.AnimationClip>()
  #gait: Gait = 'idle'
  /**
   * The looping clip of the current gait, faded out while a one-shot plays over it.
   */
  #base: THREE.AnimationAction | undefined
  #oneShot: THREE.AnimationAction | undefined
  #speed = 0
  #duration = 0.6
  #eyes: readonly THREE.Object3D[] = []
  /**
   * Remembers that the eyes were shut, so that they are opened once on waking and then left alone.
   */
  #slept = false
  #disposed = false

  constructor(speciesId: string, { outline = true, shiny = false, portrait = false }: CreatureOptions = {}) {
    const { look, behavior } = SPECIES[speciesId as SpeciesId]
    if (look.plan !== 'model') throw new Error(`${speciesId} has no model`)
    const root = new THREE.Group()
    root.name = `creature:${speciesId}`
    const pivot = new THREE.Group()
    root.add(pivot)
    // `#build` later writes the file's own measures for `lying` and `isLong` into this same
    // object.
    const body: Body = {
      root,
      parts: { root, body: pivot },
      plan: 'model',
      legs: [],
      flyer: false,
      bodyTop: 1.2,
      lying: 0.4,
      isLong: false,
      behavior,
      size: look.size,
      mat: skinMaterial({ edge: EDGE, sheen: 0.15, glow: look.tint?.glow ? TINT_GLOW : 0 }),
      isPortrait: portrait,
    }
    super(body)
    this.#body = body
    this.#look = look
    this.#options = { outline, shiny }
    const file = loadedModel(look.model)
    this.ready = file ? Promise.resolve() : this.#await(look.model)
    if (file) this.#build(file)
  }

  /**
   * The duration is stored before `#act` reads it. Without a file `#act` finds no clip, and
   * `#build` makes up for it later.
   */
  override play(action: CreatureAction, seconds = 0.6, onDone?: () => void): void {
    super.play(action, seconds, onDone)
    this.#duration = seconds
    this.#act(action)
  }

  override setMoving(speed: number): void {
    super.setMoving(speed)
    this.#speed = speed
  }

  override update(dt: number): void {
    super.update(dt)
    if (!this.#mixer) return
    const gait = this.#speed > RUNS_ABOVE ? 'run' : this.#speed > WALKS_ABOVE ? 'walk' : 'idle'
    if (gait !== this.#gait) this.#walk(gait)
    // A finished clip gives way to the gait again. Fainting is left out, so that the creature
    // stays down.
    if (this.#oneShot && !this.#oneShot.isRunning() && this.action !== 'faint') {
      this.#oneShot.fadeOut(FADE.back)
      this.#oneShot = undefined
      // An action that has faded out completely is disabled; without the reset it would not come
      // back.
      this.#base?.reset().fadeIn(FADE.back).play()
    }
    if (this.#base) this.#base.timeScale = this.action === 'sleep' ? SLEEPING_PACE : 1
    this.#mixer.update(dt)
    // After the mixer, so that the eyes' scale set here has the last word in a frame.
    this.#closeEyes()
  }

  override dispose(): void {
    // Set first of all, since `#await` asks for it when a file comes after the end.
    this.#disposed = true
    this.#mixer?.stopAllAction()
    super.dispose()
  }

  /** There is no clip for sleeping, and the idle one looks around. */
  #closeEyes(): void {
    const isAsleep = this.action === 'sleep'
    if (!isAsleep && !this.#slept) return
    this.#slept = isAsleep
    for (const eye of this.#eyes) eye.scale.y = isAsleep ? SHUT : 1
  }

  async #await(model: string): Promise<void> {
    // Failure is only reported here. The arrival is awaited separately, so a later attempt by
    // anyone can still bring the body.
    loadModel(model).catch(error => console.warn('Modell', model, error))
    const file = await modelArrival(model)
    if (!this.#disposed) this.#build(file)
  }

  #build(file: ModelFile): void {
    const { outline, shiny } = this.#options
    const figure = makeFigure(file, modelSkin(file, this.#look.tint?.hue, shiny), this.#body.mat, outline)
    const { min, max } = file.box
    // A box from y -0.5 to 2 is 2.5 high and gets scale 0.5; the position below then lifts it by
    // 0.25, so that its feet stand at 0. The 0.01 keeps a flat box from dividing by zero.
    const scale = HEIGHT / Math.max(0.01, max.y - min.y)
    figure.scale.setScalar(scale)
    figure.position.set(-0.5 * (min.x + max.x) * scale, -min.y * scale, -0.5 * (min.z + max.z) * scale)
    this.#body.parts['body']!.add(figure)
    // it falls onto its back, the long ones onto their side
    this.#body.isLong = max.z - min.z > max.y - min.y
    this.#body.lying = 0.5 * scale * (this.#body.isLong ? max.x - min.x : max.z - min.z)

    this.#eyes = ['eyeL', 'eyeR'].flatMap(name => figure.getObjectByName(name) ?? [])
    this.#mixer = new THREE.AnimationMixer(figure)
    // Only what follows the last bar counts: "Rig|Idle" becomes "Idle", and a name without a bar
    // stays whole. Of equal names the later clip wins.
    for (const clip of file.clips) this.#clips.set(clip.name.slice(clip.name.lastIndexOf('|') + 1), clip)
    // The gait comes first, so that a waiting action has something to fade out and return to.
    this.#walk('idle')
    if (this.action) this.#act(this.action)
  }

  /**
   * The mixer hands out the same action for the same clip each time, which lets `#walk` notice
   * that nothing changes.
   */
  #clipFor(kind: Gait | CreatureAction): THREE.AnimationAction | undefined {
    const name = CLIPS[kind].find(each => this.#clips.has(each))
    return name === undefined ? undefined : this.#mixer?.clipAction(this.#clips.get(name)!)
  }

  #walk(gait: Gait): void {
    this.#gait = gait
    const next = this.#clipFor(gait) ?? this.#clipFor('idle')
    // Walking and running may share one clip; it goes on without a jump to its start.
    if (!next || next === this.#base) return
    next.reset().setLoop(THREE.LoopRepeat, Infinity).fadeIn(FADE.gait).play()
    // During a one-shot the old gait has already been faded out.
    if (!this.#oneShot) this.#base?.fadeOut(FADE.gait)
    this.#base = next
  }

  #act(action: CreatureAction): void {
    const clip = action === 'sleep' ? undefined : this.#clipFor(action)
    if (!clip) return
    // Stopped without a fade, so that two actions never overlap.
    this.#oneShot?.stop()
    clip.reset().setLoop(THREE.LoopOnce, 1)
    // Holds the last frame, or the fainted creature would spring back to its feet.
    clip.clampWhenFinished = action === 'faint'
    // short clips don't crawl through long actions
    clip.timeScale =
      action === 'faint' ? 1 : Math.max(0.6, clip.getClip().duration / Math.max(0.3, this.#duration))
    clip.fadeIn(FADE.action).play()
    this.#base?.fadeOut(FADE.action)
    this.#oneShot = clip
  }
}

// Runs on import, and from then on the factory for this plan is known.
creatureFactories.set('model', (speciesId, options) => new ModelCreature(speciesId, options))
