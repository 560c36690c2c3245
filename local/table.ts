/** Records by key that outlive a restart: one JSON file a table, written whole and swapped in. */
import { mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs'
import { dirname } from 'node:path'

const writeDelay = 200

export class Table<T> extends Map<string, T> {
  readonly #file: string
  #timer: NodeJS.Timeout | undefined

  constructor(file: string) {
    super()
    this.#file = file
    for (const [key, value] of readRows<T>(file)) super.set(key, value)
  }

  override set(key: string, value: T): this {
    super.set(key, value)
    this.#timer ??= setTimeout(() => this.flush(), writeDelay)
    return this
  }

  override delete(key: string): boolean {
    const held = super.delete(key)
    if (held) this.#timer ??= setTimeout(() => this.flush(), writeDelay)
    return held
  }

  /** Writes what is still waiting; call it before the process ends. */
  flush(): void {
    if (!this.#timer) return
    clearTimeout(this.#timer)
    this.#timer = undefined
    mkdirSync(dirname(this.#file), { recursive: true })
    writeFileSync(`${this.#file}.new`, JSON.stringify([...this]))
    renameSync(`${this.#file}.new`, this.#file)
  }
}

function readRows<T>(file: string): [string, T][] {
  try {
    return JSON.parse(readFileSync(file, 'utf8'))
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code === 'ENOENT') return []
    throw new Error(`${file} can't be read: ${(error as Error).message}`)
  }
}
