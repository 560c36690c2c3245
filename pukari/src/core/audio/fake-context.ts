/** A stand-in for the browser's audio context in tests: it plays nothing and records what is planned. */

export class FakeParam {
  value: number
  readonly events: { kind: string; value: number; time: number; constant?: number }[] = []

  constructor(value = 0) {
    this.value = value
  }

  setValueAtTime(value: number, time: number): this {
    return this.#plan({ kind: 'set', value, time })
  }

  linearRampToValueAtTime(value: number, time: number): this {
    return this.#plan({ kind: 'linear', value, time })
  }

  exponentialRampToValueAtTime(value: number, time: number): this {
    if (value <= 0) throw new RangeError('an exponential ramp never reaches 0')
    return this.#plan({ kind: 'exponential', value, time })
  }

  setTargetAtTime(value: number, time: number, constant: number): this {
    return this.#plan({ kind: 'target', value, time, constant })
  }

  cancelScheduledValues(time: number): this {
    const kept = this.events.filter(event => event.time < time)
    this.events.splice(0, this.events.length, ...kept)
    return this
  }

  #plan(event: (typeof this.events)[number]): this {
    if (!Number.isFinite(event.value) || !Number.isFinite(event.time))
      throw new TypeError('not a finite number')
    this.events.push(event)
    return this
  }
}

export class FakeNode {
  readonly outputs = new Set<FakeNode | FakeParam>()
  readonly gain = new FakeParam(1)
  readonly frequency = new FakeParam(440)
  readonly detune = new FakeParam()
  readonly Q = new FakeParam(1)
  readonly delayTime = new FakeParam()
  readonly threshold = new FakeParam(-24)
  readonly ratio = new FakeParam(12)
  type = 'sine'
  buffer: unknown = null
  curve: Float32Array | null = null
  loop = false
  started: number | null = null
  stopped = Number.POSITIVE_INFINITY
  onended: (() => void) | null = null
  readonly kind: string

  constructor(kind: string) {
    this.kind = kind
  }

  connect<Target extends FakeNode | FakeParam>(target: Target): Target {
    this.outputs.add(target)
    return target
  }

  disconnect(): void {
    this.outputs.clear()
  }

  start(time = 0): void {
    this.started = time
  }

  stop(time = 0): void {
    if (this.started === null) throw new Error('stopped before it was started')
    this.stopped = time
  }

  reaches(target: FakeNode, seen = new Set<FakeNode>()): boolean {
    if (this === target) return true
    if (seen.has(this)) return false
    seen.add(this)
    return [...this.outputs].some(next => next instanceof FakeNode && next.reaches(target, seen))
  }
}

export class FakeContext {
  currentTime = 0
  state = 'running'
  readonly sampleRate = 100
  readonly destination = new FakeNode('destination')
  readonly nodes: FakeNode[] = []
  resumed = 0

  createGain = () => this.#make('gain')
  createOscillator = () => this.#make('oscillator')
  createBiquadFilter = () => this.#make('filter')
  createDelay = () => this.#make('delay')
  createDynamicsCompressor = () => this.#make('compressor')
  createWaveShaper = () => this.#make('shaper')
  createBufferSource = () => this.#make('noise')

  createBuffer(_channels: number, length: number, sampleRate: number) {
    const samples = new Float32Array(length)
    return { duration: length / sampleRate, getChannelData: () => samples }
  }

  async resume(): Promise<void> {
    this.resumed++
    this.state = 'running'
  }

  /** Everything that makes sound, whether it is over or still to come. */
  get sources(): FakeNode[] {
    return this.nodes.filter(node => node.started !== null)
  }

  /** Sources that still hang on the speakers. */
  get connected(): FakeNode[] {
    return this.sources.filter(node => node.reaches(this.destination))
  }

  /** Lets time pass; what has ended says so, as the browser does. */
  pass(seconds: number): void {
    this.currentTime += seconds
    for (const node of this.nodes) {
      if (node.stopped > this.currentTime) continue
      node.onended?.()
      node.onended = null
    }
  }

  #make(kind: string): FakeNode {
    const node = new FakeNode(kind)
    this.nodes.push(node)
    return node
  }
}
