/** The finish of a frame: a soft glow around bright areas, and a colour grade. */
import { own } from '../core/lookup.ts'
import { GRADES } from './post/grades.ts'
import { blurPass, brightPass, finalPass } from './post/passes.ts'
import { THREE } from './three.ts'

export { GRADES, type GradeName } from './post/grades.ts'

export interface PostOptions {
  /** Without multisampling and with a single level of glow. */
  lite?: boolean
}

export class Post {
  readonly lite: boolean
  gradeName: string = 'day'

  readonly #renderer: THREE.WebGLRenderer
  readonly #scene: THREE.WebGLRenderTarget
  /** Two at a quarter of the size and two at an eighth, for blurring back and forth. */
  readonly #quarter: readonly [THREE.WebGLRenderTarget, THREE.WebGLRenderTarget]
  readonly #eighth: readonly [THREE.WebGLRenderTarget, THREE.WebGLRenderTarget]
  readonly #bright = brightPass()
  readonly #blur = blurPass()
  readonly #final = finalPass()
  readonly #quad = new THREE.Mesh<THREE.BufferGeometry, THREE.Material>(new THREE.PlaneGeometry(2, 2))
  readonly #camera = new THREE.OrthographicCamera()
  readonly #size = new THREE.Vector2()

  constructor(renderer: THREE.WebGLRenderer, { lite = false }: PostOptions = {}) {
    this.lite = lite
    this.#renderer = renderer
    // what is brighter than white has to survive until the glow is made of it
    const { extensions } = renderer
    const deep = extensions.has('EXT_color_buffer_float') || extensions.has('EXT_color_buffer_half_float')
    const type = deep ? THREE.HalfFloatType : THREE.UnsignedByteType
    const small = () => new THREE.WebGLRenderTarget(1, 1, { type, depthBuffer: false })
    this.#scene = new THREE.WebGLRenderTarget(1, 1, { type, samples: lite ? 0 : 4 })
    this.#quarter = [small(), small()]
    this.#eighth = [small(), small()]
    this.#quad.frustumCulled = false
    this.grade('day')
  }

  /** Applies the grade of that name, or the day's when there is none. */
  grade(name: string): void {
    const { bloom, threshold, sat, contrast, vignette, lift, gain } = own(GRADES, name) ?? GRADES.day
    const { uniforms } = this.#final
    uniforms.bloom.value = bloom
    uniforms.sat.value = sat
    uniforms.contrast.value = contrast
    uniforms.vignette.value = vignette
    uniforms.lift.value.set(...lift)
    uniforms.gain.value.set(...gain)
    this.#bright.uniforms.threshold.value = threshold
    this.gradeName = name
  }

  /** In device pixels. */
  setSize(width: number, height: number): void {
    if (this.#scene.width === width && this.#scene.height === height) return
    this.#scene.setSize(width, height)
    for (const target of this.#quarter) target.setSize(Math.max(1, width >> 2), Math.max(1, height >> 2))
    for (const target of this.#eighth) target.setSize(Math.max(1, width >> 3), Math.max(1, height >> 3))
  }

  render(scene: THREE.Scene, camera: THREE.Camera): void {
    const { x, y } = this.#renderer.getDrawingBufferSize(this.#size)
    this.setSize(x, y)
    this.#renderer.setRenderTarget(this.#scene)
    this.#renderer.render(scene, camera)

    const near = this.#quarter[1]
    this.#bright.uniforms.source.value = this.#scene.texture
    this.#draw(this.#bright.material, near)
    this.#blurThrough(this.#quarter)
    const wide = this.lite ? near : this.#eighth[1]
    if (!this.lite) {
      this.#smear(near, wide, 0, 0)
      this.#blurThrough(this.#eighth)
    }

    const { uniforms, material } = this.#final
    uniforms.source.value = this.#scene.texture
    uniforms.near.value = near.texture
    uniforms.wide.value = wide.texture
    this.#draw(material, null)
  }

  dispose(): void {
    for (const target of [this.#scene, ...this.#quarter, ...this.#eighth]) target.dispose()
    for (const { material } of [this.#bright, this.#blur, this.#final]) material.dispose()
    this.#quad.geometry.dispose()
  }

  /** Blurs the image in `image` both ways; `spare` is overwritten. */
  #blurThrough([spare, image]: readonly [THREE.WebGLRenderTarget, THREE.WebGLRenderTarget]): void {
    this.#smear(image, spare, 1 / image.width, 0)
    this.#smear(spare, image, 0, 1 / image.height)
  }

  /** With no step it only copies, and so scales. */
  #smear(from: THREE.WebGLRenderTarget, to: THREE.WebGLRenderTarget, x: number, y: number): void {
    this.#blur.uniforms.source.value = from.texture
    this.#blur.uniforms.stride.value.set(x, y)
    this.#draw(this.#blur.material, to)
  }

  #draw(material: THREE.Material, target: THREE.WebGLRenderTarget | null): void {
    this.#quad.material = material
    this.#renderer.setRenderTarget(target)
    this.#renderer.render(this.#quad, this.#camera)
  }
}
