/** The game's one 3D canvas: how each frame is drawn, and how fast. */
import { type GraphicsProfile, PROFILES, type ProfileName } from '../core/profiles.ts'
import { type GradeName, Post } from './post.ts'
import { openContext } from './renderer/context.ts'
import { judgeSecond, newPace } from './renderer/pace.ts'
import { rehearse } from './renderer/rehearsal.ts'
import { THREE } from './three.ts'

export { detectProfile, type GraphicsProfile, PROFILES, type ProfileName } from '../core/profiles.ts'
export { disposeTree, markShared } from './dispose.ts'

/** Milliseconds for which a picture waits for newcomers. */
const PATIENCE = 700

export interface FrameStats {
  fps: number
  /** Mean time of a frame in milliseconds. */
  ms: number
  /** Draw calls and triangles of the last frame, with all its passes. */
  calls: number
  tris: number
  /** Geometries and textures in the graphics memory. */
  geos: number
  tex: number
  scale: number
}

export class Renderer {
  readonly canvas: HTMLCanvasElement
  readonly renderer: THREE.WebGLRenderer
  readonly stats: FrameStats = { fps: 0, ms: 0, calls: 0, tris: 0, geos: 0, tex: 0, scale: 1 }
  profileName: ProfileName = 'medium'
  profile: GraphicsProfile = PROFILES.medium
  /** Whether slow frames lower the render scale. */
  adaptive = true
  /** Called with the page's size in CSS pixels after each change. */
  onResize: (width: number, height: number) => void = () => {}

  #pace = newPace()
  #seconds = 0
  #frames = 0
  #post: Post | undefined
  #shadowsSwitched = false
  /** The resolution has changed since the last picture. */
  #resized = false
  /** Scenes whose shaders aren't ready. */
  #building = 0

  constructor(canvas: HTMLCanvasElement, profile: string) {
    this.canvas = canvas
    const context = openContext(canvas, profile !== 'low')
    this.renderer = new THREE.WebGLRenderer({ canvas, ...(context && { context }) })
    this.renderer.outputColorSpace = THREE.LinearSRGBColorSpace
    this.renderer.toneMapping = THREE.NoToneMapping
    this.renderer.shadowMap.type = THREE.PCFShadowMap
    this.renderer.setClearColor(0x87b8d8)
    // asking for each shader's log would stop the page for as long as the graphics process has anything to do
    this.renderer.debug.checkShaderErrors = false
    // a frame of several passes counts as one
    this.renderer.info.autoReset = false
    this.setProfile(profile)
    addEventListener('resize', () => this.resize())
    // phones report the new size a moment later
    addEventListener('orientationchange', () => setTimeout(() => this.resize(), 120))
  }

  /** The share of the resolution that is drawn at present. */
  get scale(): number {
    return this.#pace.scale
  }

  /** Takes the medium profile for a name that there is none of. */
  setProfile(name: string): void {
    this.profileName = Object.hasOwn(PROFILES, name) ? (name as ProfileName) : 'medium'
    this.profile = PROFILES[this.profileName]
    this.#pace = newPace()
    const { shadowMap } = this.renderer
    const shadows = this.profile.shadows > 0
    this.#shadowsSwitched ||= shadowMap.enabled !== shadows
    shadowMap.enabled = shadows
    this.resize()
  }

  /** Fits the canvas to the page. The last picture stays until the next one is drawn. */
  resize(): void {
    const { innerWidth: width, innerHeight: height } = window
    this.canvas.style.width = `${width}px`
    this.canvas.style.height = `${height}px`
    this.#resized = true
    this.onResize(width, height)
  }

  /** Empties the canvas, so a picture has to follow at once. */
  #fitBuffer(): void {
    this.#resized = false
    const { innerWidth: width, innerHeight: height, devicePixelRatio } = window
    const ratio = Math.max(0.5, Math.min(devicePixelRatio || 1, this.profile.pixelRatio) * this.scale)
    this.renderer.setDrawingBufferSize(width, height, ratio)
  }

  /** Counts a frame of `dt` seconds, and once a second fits the render scale to the speed. */
  adapt(dt: number): void {
    this.#seconds += dt
    this.#frames++
    if (this.#seconds < 1) return
    this.stats.fps = Math.round(this.#frames / this.#seconds)
    this.stats.ms = Math.round((this.#seconds / this.#frames) * 10_000) / 10
    this.#seconds = 0
    this.#frames = 0
    if (this.adaptive && !document.hidden && judgeSecond(this.#pace, this.stats.fps, this.profile)) {
      this.#resized = true
    }
    this.stats.scale = Math.round(this.scale * 100) / 100
  }

  /**
   * Builds all shaders of a scene and sends its textures, also of what is hidden, so that nothing stalls when it comes
   * into view. Until they are ready the last picture stays, and a moment longer for `newcomers` who are still on their
   * way. Settles when the first one has been drawn, where somebody draws.
   */
  precompile(scene: THREE.Object3D, camera: THREE.Camera, newcomers?: Promise<unknown>): Promise<void> {
    return this.#prepare(scene, camera, newcomers, () => rehearse(this.renderer, scene, camera))
  }

  /** The same for a room: without shadows, and with nearly everything in its first picture, it needs no rehearsal. */
  precompileRoom(scene: THREE.Object3D, camera: THREE.Camera, newcomers: Promise<unknown>): Promise<void> {
    return this.#prepare(scene, camera, newcomers)
  }

  async #prepare(
    scene: THREE.Object3D,
    camera: THREE.Camera,
    newcomers?: Promise<unknown>,
    rehearse?: () => void,
  ): Promise<void> {
    const goOn = pausePage()
    this.#building++
    try {
      await this.renderer.compileAsync(scene, camera)
      if (newcomers) {
        await Promise.race([newcomers, new Promise(resolve => setTimeout(resolve, PATIENCE))])
        await this.renderer.compileAsync(scene, camera)
      }
      // asked now, since each first answer waits until all that was ordered has been drawn
      for (const program of this.renderer.info.programs ?? []) {
        program.getUniforms()
        program.getAttributes()
      }
      rehearse?.()
    } catch (error) {
      console.warn('PUKARI: precompile', error)
    } finally {
      this.#building--
    }
    // whoever draws each frame has asked for the next one already, and comes first
    await new Promise(requestAnimationFrame)
    goOn()
  }

  render(scene: THREE.Scene, camera: THREE.Camera, grade: GradeName = 'day'): void {
    if (this.#building > 0) return
    if (this.#resized) this.#fitBuffer()
    const { info } = this.renderer
    info.reset()
    if (this.#shadowsSwitched) renewShaders(scene)
    this.#shadowsSwitched = false
    if (!this.#renderGraded(scene, camera, grade)) {
      this.renderer.setRenderTarget(null)
      this.renderer.render(scene, camera)
    }
    this.stats.calls = info.render.calls
    this.stats.tris = info.render.triangles
    this.stats.geos = info.memory.geometries
    this.stats.tex = info.memory.textures
  }

  /** Answers false when the frame has to be drawn plainly. */
  #renderGraded(scene: THREE.Scene, camera: THREE.Camera, grade: GradeName): boolean {
    if (!this.profile.post || this.#pace.plain) return false
    try {
      const lite = this.profile.postLite ?? false
      if (this.#post?.lite !== lite) {
        this.#post?.dispose()
        this.#post = new Post(this.renderer, { lite })
      }
      if (this.#post.gradeName !== grade) this.#post.grade(grade)
      this.#post.render(scene, camera)
      return true
    } catch (error) {
      console.warn('PUKARI: Nachbearbeitung aus', error)
      this.#pace.plain = true
      return false
    }
  }
}

/**
 * Stops what moves on the page until the answered function is called. A scene's first picture asks a hundred things
 * about its shaders, and without a graphics card each answer comes after one more picture of the whole page.
 * What soon ends by itself goes on: held in its last moment it would begin again, and browsers may never move it then.
 */
function pausePage(): () => void {
  const moving = document.getAnimations().filter(isEndless)
  for (const animation of moving) animation.pause()
  return () => {
    // what has ended meanwhile must not begin again
    for (const animation of moving) if (animation.playState === 'paused') animation.play()
  }
}

const isEndless = ({ playState, effect }: Animation): boolean =>
  playState === 'running' && effect?.getComputedTiming().endTime === Infinity

/** Shaders are built with or without shadows. Left as they are, they would go on showing the last ones. */
function renewShaders(scene: THREE.Scene): void {
  scene.traverse(object => {
    const { material } = object as Partial<THREE.Mesh>
    for (const one of [material ?? []].flat()) one.needsUpdate = true
  })
}
