/** The battle's own time, in which everything on the stage moves. It can stand still for a moment when a blow lands. */

interface Task {
  start: number
  end: number
  step: ((u: number) => void) | null
  done: () => void
}

export class Clock {
  /** Milliseconds. */
  now = 0
  #heldUntil = 0
  #running = false
  #tasks: Task[] = []

  start(): void {
    this.stop()
    this.#running = true
  }

  /** Nobody waits any longer: whatever still plays comes to its end by itself. */
  stop(): void {
    this.#running = false
    const tasks = this.#tasks
    this.#tasks = []
    for (const { done } of tasks) done()
  }

  /** Seconds in, and out of them those for which figures move. */
  advance(dt: number): number {
    this.now += dt * 1000
    for (let i = this.#tasks.length - 1; i >= 0; i--) {
      const { start, end, step, done } = this.#tasks[i]!
      step?.(Math.min(1, (this.now - start) / (end - start)))
      if (this.now < end) continue
      this.#tasks.splice(i, 1)
      done()
    }
    return this.now < this.#heldUntil ? 0 : dt
  }

  /** Figures freeze for that many milliseconds. */
  hold(ms: number): void {
    this.#heldUntil = this.now + ms
  }

  wait(ms: number): Promise<void> {
    return this.#run(ms, null)
  }

  /** Calls `step` in every frame with the share of the time that has passed, at last with 1. */
  tween(ms: number, step: (u: number) => void): Promise<void> {
    step(0)
    return this.#run(ms, step)
  }

  #run(ms: number, step: Task['step']): Promise<void> {
    if (!this.#running) return Promise.resolve()
    return new Promise(done => this.#tasks.push({ start: this.now, end: this.now + ms, step, done }))
  }
}
