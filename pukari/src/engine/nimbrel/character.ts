/** An adventurer's figure. */
import type { Figure, FigureOptions, TalkMood } from '../characters/figure.ts'
import { NIMBREL_MODELS, type NimbrelLook, type NimbrelModel } from '../characters/look.ts'
import { freeFigure } from '../dispose.ts'
import type { ModelFile } from '../rigged/file.ts'
import { inTurn } from '../rigged/turns.ts'
import { THREE } from '../three.ts'
import { dressAdventurer, setHeight } from './body.ts'
import { CARRIED } from './carried.ts'
import type { ClipSet } from './clips.ts'
import { adventurerArrival, loadAdventurer } from './files.ts'
import { loadItemFile } from './items.ts'

export interface NimbrelOptions extends FigureOptions {
  /** Metres. */
  height?: number
  /** A trainer's look; without one the figure is a traveller, as drawn and armed. */
  look?: NimbrelLook
}

/**
 * `seconds` comes from the caller and not from the clip's length; `passed` counts up in `update`,
 * and `onDone` is called once it reaches `seconds`.
 */
interface OneShot {
  clip: string
  seconds: number
  passed: number
  onDone: (() => void) | undefined
}

const FADE = 0.25
const RUNS_ABOVE = 4.2
const WALKS_ABOVE = 0.25
/** Metres per second at which the walk's feet stay where they step. */
const WALK_PACE = 1.6

/** An adventurer. Empty until its model has come; what it is told until then, it does then. */
export class NimbrelCharacter implements Figure {
  readonly root = new THREE.Group()
  readonly ready: Promise<void>
  readonly model: NimbrelModel
  readonly height: number
  readonly outline: boolean
  readonly look: NimbrelLook | null
  readonly #near: number | undefined

  /**
   * The lasting state, to which the figure returns when a one-shot ends; a one-shot lies over it
   * and leaves it as it is.
   */
  #target = 'idle'
  #speed = 0
  #talking = false
  #mood: TalkMood = 'talk'
  #oneShot: OneShot | null = null

  #dims = { legLen: 0.8 }
  #mixer: THREE.AnimationMixer | null = null
  #clips: ClipSet = new Map()
  #current: THREE.AnimationAction | null = null
  /**
   * Loading can't be called back, so the flag is read again once the files are here.
   */
  #disposed = false
  /** Is seen in its place, and does the same, from when the model has failed to come until it is here. */
  #substitute: Figure | null = null

  constructor(
    model: NimbrelModel,
    { outline = true, height = 1.78, look, near, fallback }: NimbrelOptions = {},
  ) {
    this.model = model
    this.height = height
    this.outline = outline
    this.look = look ?? null
    this.#near = near
    this.root.name = `nimbrel:${model}`
    // A failed load is caught here, so `ready` resolves then too, perhaps with the substitute on
    // show. The second attempt isn't waited for; if it also fails, the substitute stays.
    this.ready = this.#load().catch(error => {
      console.warn('Nimbrel', model, error)
      if (fallback && !this.#disposed) this.#replace(fallback)
      adventurerArrival(model)
        .then(() => this.#load())
        .catch(() => {})
    })
  }

  get target(): string {
    return this.#target
  }

  get speed(): number {
    return this.#speed
  }

  get stride(): number {
    if (this.#substitute) return this.#substitute.stride
    // in both clips the feet come down at their beginning and in their middle
    const action = this.#current
    // A share of the clip: 0.3 s into a clip of 1.2 s gives 0.25.
    return action ? action.time / action.getClip().duration : 0
  }

  get dims(): Figure['dims'] {
    return this.#substitute?.dims ?? this.#dims
  }

  /**
   * A speed of 5 gives 'run', 2 gives 'walk', 0.1 gives 'talk' or 'idle'. During a one-shot the
   * speed is noted but the target stays, so callers should go on reporting the speed afterwards.
   */
  setLocomotion(speed: number): void {
    this.#speed = speed
    this.#substitute?.setLocomotion(speed)
    if (this.#oneShot) return
    if (speed > RUNS_ABOVE) this.#target = 'run'
    else if (speed > WALKS_ABOVE) this.#target = 'walk'
    else this.#target = this.#talking ? 'talk' : 'idle'
  }

  setTalking(on: boolean, mood: TalkMood = 'talk'): void {
    this.#talking = on
    this.#mood = mood
    this.#substitute?.setTalking(on, mood)
    if (!this.#oneShot && this.#speed < WALKS_ABOVE) this.#target = on ? 'talk' : 'idle'
  }

  /**
   * Takes the place of a running one-shot, whose `onDone` is then not called. The substitute isn't
   * given `onDone`, because this figure keeps the time itself and would otherwise report the end
   * twice.
   */
  play(clip: string, seconds = 1.2, onDone?: () => void): void {
    this.#substitute?.play(clip, seconds)
    this.#oneShot = { clip, seconds, passed: 0, onDone }
  }

  /**
   * Lasts until `setLocomotion` or `setTalking` picks another target. A one-shot that it cuts
   * short doesn't call its `onDone`.
   */
  hold(clip: string): void {
    this.#substitute?.hold(clip)
    this.#target = clip
    this.#oneShot = null
  }

  /**
   * The one-shot's time runs even while there is no model, so whoever waits for `onDone` isn't
   * held up by a slow download.
   */
  update(dt: number): void {
    const shot = this.#oneShot
    if (shot) {
      shot.passed += dt
      if (shot.passed >= shot.seconds) {
        // Cleared before the callback, which may call `play` again; the other way round, the new
        // one-shot would be lost.
        this.#oneShot = null
        shot.onDone?.()
      }
    }
    this.#substitute?.update(dt)
    if (!this.#mixer) return
    this.#show(FADE)
    this.#mixer.update(dt)
  }

  dispose(): void {
    this.#disposed = true
    this.#endSubstitute()
    this.#mixer?.stopAllAction()
  }

  async #load(): Promise<void> {
    if (!NIMBREL_MODELS.includes(this.model)) throw new Error('There is no such adventurer')
    const carried = this.look ? [] : CARRIED[this.model]
    const [{ file, clips }, items] = await Promise.all([
      loadAdventurer(this.model),
      // a hand whose item doesn't come stays empty
      Promise.all(carried.map(name => loadItemFile(name).catch(() => undefined))),
    ])
    await inTurn(() => {
      // Asked inside the turn, since the figure may be disposed of while it waits for the files or
      // for its turn.
      if (!this.#disposed) this.#build(file, clips, items)
    })
  }

  /**
   * The body is dressed and measured before the substitute goes, so an error in either step leaves
   * the substitute standing.
   */
  #build(file: ModelFile, clips: ClipSet, items: readonly (ModelFile | undefined)[]): void {
    const body = dressAdventurer(file, this.look, items, this.outline, this.#near)
    setHeight(body, file, this.height)
    this.#endSubstitute()
    this.root.add(body)
    this.#dims.legLen = 0.42 * this.height
    this.#clips = clips
    this.#mixer = new THREE.AnimationMixer(body)
    // Without a fade, as there is no earlier clip; it starts with whatever was asked for while the
    // model was on its way.
    this.#show(0)
  }

  #endSubstitute(): void {
    if (this.#substitute) freeFigure(this.#substitute)
    this.#substitute = null
  }

  /** Fades to the clip that it wants to show now. */
  #show(seconds: number): void {
    const wanted = this.#oneShot?.clip ?? this.#target
    // A name for which the files have no clip is shown as 'idle'.
    const name = this.#clips.has(wanted) ? wanted : 'idle'
    const clip = this.#clips.get(name)
    if (!clip || !this.#mixer) return
    const action = this.#mixer.clipAction(clip)
    if (action !== this.#current) {
      action.reset()
      action.setLoop(this.#oneShot ? THREE.LoopOnce : THREE.LoopRepeat, this.#oneShot ? 1 : Infinity)
      // A clip shorter than the one-shot keeps its last pose until the time is up.
      action.clampWhenFinished = this.#oneShot !== null
      action.play()
      if (this.#current && seconds > 0) action.crossFadeFrom(this.#current, seconds, false)
      this.#current = action
    }
    // At 2.4 m/s the walk plays 1.5 times as fast; the floor of 0.6 keeps slow steps from nearly
    // freezing.
    action.timeScale = name === 'walk' ? Math.max(0.6, this.#speed / WALK_PACE) : 1
  }

  /** The substitute goes on with all that was asked of this figure, as far as it has come. */
  #replace(make: () => Figure): void {
    try {
      const substitute = make()
      substitute.setTalking(this.#talking, this.#mood)
      substitute.setLocomotion(this.#speed)
      // Talking and speed can't lead to a held clip such as 'ride', so it is passed on by name,
      // and before `play`, because `hold` may end a one-shot as it does here.
      if (substitute.target !== this.#target) substitute.hold(this.#target)
      const shot = this.#oneShot
      // Just the rest: of 1.2 s with 0.5 s passed, 0.7 s remain.
      if (shot) substitute.play(shot.clip, shot.seconds - shot.passed)
      this.#substitute = substitute
      this.root.add(substitute.root)
    } catch (error) {
      console.warn('Nimbrel-Ersatz', error)
    }
  }
}
