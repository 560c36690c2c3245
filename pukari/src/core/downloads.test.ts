import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { type Download, Downloads, type Urgency } from './downloads.ts'
import { fetchFile, Refusal } from './fetch-file.ts'

beforeEach(() => {
  vi.useFakeTimers()
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

const pass = (ms = 0) => vi.advanceTimersByTimeAsync(ms)

/** Files by name, and those that are on their way. */
function line() {
  const downloads = new Downloads()
  const loading = new Map<string, Record<'arrive' | 'fail' | 'refuse', () => void>>()
  const files = new Map<string, Download<string>>()
  const ask = (name: string, urgency: Urgency) => {
    const load = () =>
      new Promise<string>((resolve, reject) => {
        loading.set(name, {
          arrive: () => resolve(name),
          fail: () => reject(new Error(name)),
          refuse: () => reject(new Refusal(name)),
        })
      })
    const file = files.get(name) ?? downloads.add(load)
    files.set(name, file)
    return file.ask(urgency).catch(() => 'failed')
  }
  const end = async (how: 'arrive' | 'fail' | 'refuse', ...names: string[]) => {
    for (const name of names) {
      loading.get(name)![how]()
      loading.delete(name)
    }
    await pass()
  }
  const underway = () => [...loading.keys()]
  return { downloads, ask, end, underway, arrival: (name: string) => files.get(name)!.arrival }
}

test('what is looked at now overtakes the rest, and few files come at once', async () => {
  const { ask, end, underway } = line()
  for (const name of ['sky', 'grass']) void ask(name, 'ahead')
  for (const name of ['smith', 'baker', 'miller']) void ask(name, 'soon')
  await pass()
  expect(underway()).toEqual(['smith', 'baker'])

  for (const name of ['hero', 'walk', 'run', 'jump']) void ask(name, 'now')
  await pass()
  expect(underway()).toEqual(['smith', 'baker', 'hero', 'walk', 'run'])
  void ask('miller', 'now')
  await end('arrive', 'hero')
  expect(underway()).toEqual(['smith', 'baker', 'walk', 'run', 'miller'])

  await end('arrive', 'smith', 'baker', 'walk', 'run', 'miller')
  expect(underway()).toEqual(['jump'])
  await end('arrive', 'jump')
  expect(underway()).toEqual(['sky'])
  await end('arrive', 'sky')
  expect(underway()).toEqual(['grass'])
})

test.each<[string, (files: ReturnType<typeof line>) => unknown]>([
  ['after a rest', () => pass(2000)],
  ['when the browser reports the line', ({ downloads }) => downloads.tryAgain()],
])('a file that failed is asked for again %s', async (_, change) => {
  const files = line()
  const answer = files.ask('cat', 'soon')
  await pass()
  await files.end('fail', 'cat')
  expect(await answer).toBe('failed')
  expect(files.underway()).toEqual([])

  await change(files)
  await pass()
  await files.end('arrive', 'cat')
  expect(await files.arrival('cat')).toBe('cat')
  expect(await files.ask('cat', 'now')).toBe('cat')
  expect(files.underway()).toEqual([])
})

test('the rests grow, but end when somebody looks at it or another file comes', async () => {
  const { ask, end, underway } = line()
  void ask('cat', 'soon')
  await pass()
  for (const rest of [2000, 4000, 8000, 16_000, 30_000]) {
    await end('fail', 'cat')
    await pass(rest - 1)
    expect(underway()).toEqual([])
    await pass(1)
    expect(underway()).toEqual(['cat'])
  }
  await end('fail', 'cat')
  // lists ask in every frame
  expect(await ask('cat', 'now')).toBe('failed')
  await pass(2000)
  void ask('cat', 'soon')
  await pass()
  expect(underway()).toEqual([])
  void ask('cat', 'now')
  await pass()
  expect(underway()).toEqual(['cat'])

  await end('fail', 'cat')
  await pass(2000)
  void ask('dog', 'soon')
  await pass()
  await end('arrive', 'dog')
  expect(underway()).toEqual(['cat'])
})

test('a server that refuses a file is spared: neither looks nor the line nor another file hurry it', async () => {
  const { downloads, ask, end, underway } = line()
  void ask('cat', 'now')
  await pass()
  await end('refuse', 'cat')
  await pass(2000)
  await end('refuse', 'cat')
  await pass(3999)
  expect(await ask('cat', 'now')).toBe('failed')
  downloads.tryAgain()
  void ask('dog', 'now')
  await pass()
  await end('arrive', 'dog')
  expect(underway()).toEqual([])
  await pass(1)
  expect(underway()).toEqual(['cat'])
})

test('a file may come slowly, but one that stays away is given up', async () => {
  let pipe!: ReadableStreamDefaultController<Uint8Array>
  vi.stubGlobal('fetch', async (_: string, { signal }: RequestInit) => {
    const body = new ReadableStream<Uint8Array>({
      start: controller => {
        pipe = controller
        signal!.addEventListener('abort', () => controller.error(signal!.reason))
      },
    })
    return new Response(body)
  })
  const slow = fetchFile('cat.glb')
  for (let i = 0; i < 10; i++) {
    await pass(10_000)
    pipe.enqueue(new Uint8Array(3))
  }
  pipe.close()
  expect((await slow).size).toBe(30)

  const lost = expect(fetchFile('dog.glb')).rejects.toThrow()
  await pass(60_000)
  await lost
  vi.stubGlobal('fetch', async () => new Response('nobody here', { status: 404 }))
  await expect(fetchFile('cow.glb')).rejects.toThrow('404')
})
