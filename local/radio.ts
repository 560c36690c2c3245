/** A web-radio platform small enough to run here: a tune without end and what it is called. */
import type { ServerResponse } from 'node:http'
import { pipeline } from 'node:stream/promises'
import { setTimeout as sleep } from 'node:timers/promises'
import { installation } from '#installation'
import { crossOrigin, HttpError, type Request } from './http.ts'

const rate = 22_050
const bytesPerSecond = rate * 2
/** Seconds that a listener gets at once, so that a short hiccup goes unheard. */
const head = 4

/** Titles take turns by the clock; each lasts a minute. */
const songs = [
  { artist: 'Die Nachtbusse', title: 'Letzte Haltestelle' },
  { artist: 'Lena Morgenrot', title: 'Bernstein' },
  { artist: 'Kapelle Windstill', title: 'Über den Deich' },
]
const songLength = 60_000

function station(slug: string) {
  const found = installation.radio.stations.find(candidate => candidate.slug === slug)
  if (!found) throw new HttpError(404, 'no such station')
  return found
}

/** The platform's interface: a station, and the song it plays. */
export function radioAnswer({ path }: Request): object {
  const [slug = '', detail, ...rest] = path.replace('/radio/api/station/', '').split('/')
  const { name } = station(slug)
  if (detail === undefined) return { name: slug, display_name: name }
  if (detail !== 'current_song' || rest.length) throw new HttpError(404, 'no such page')
  const turn = Math.floor(Date.now() / songLength)
  const { artist, title } = songs[turn % songs.length]!
  const ends = new Date((turn + 1) * songLength).toISOString()
  return { artist: { name: artist }, title, ends_at: `${ends.slice(0, 10)} ${ends.slice(11, 19)} +0000` }
}

/** Plays until the listener leaves. */
export async function radioStream({ path }: Request, response: ServerResponse): Promise<void> {
  station(path.replace('/radio/stream/', ''))
  response.writeHead(200, { ...crossOrigin, 'Content-Type': 'audio/wav', 'Cache-Control': 'no-store' })
  // a listener who leaves breaks the stream off
  await pipeline(broadcast, response).catch(() => {})
}

async function* broadcast(): AsyncGenerator<Buffer> {
  yield endlessWaveHeader()
  const music = tune()
  const part = bytesPerSecond / 2
  const started = Date.now()
  for (let sent = 0; ; sent += part) {
    const early = sent / bytesPerSecond - head - (Date.now() - started) / 1000
    if (early > 0) await sleep(early * 1000)
    yield music.subarray(sent % music.length, (sent % music.length) + part)
  }
}

let loop: Buffer | undefined

function tune(): Buffer {
  loop ??= compose()
  return loop
}

/** Sixteen bars of broken chords, soft enough to sit behind a game. */
function compose(): Buffer {
  const chords = [
    [57, 60, 64, 69],
    [53, 57, 60, 65],
    [48, 55, 60, 64],
    [55, 59, 62, 67],
  ]
  const noteLength = 0.25
  const notes = Array.from(
    { length: 64 },
    (_, step) => chords[Math.floor(step / 8) % 4]![[0, 1, 2, 3, 2, 1, 3, 2][step % 8]!]!,
  )
  const samples = new Int16Array(Math.round(notes.length * noteLength * rate))
  for (const [step, note] of notes.entries()) {
    const frequency = 440 * 2 ** ((note - 69) / 12)
    const start = Math.round(step * noteLength * rate)
    // a note rings on into those that follow, at the end into the loop's beginning
    for (let i = 0; i < rate; i++) {
      const time = i / rate
      const loudness = Math.min(1, time / 0.005) * Math.exp(-4 * time) * 5000
      const wave = Math.sin(2 * Math.PI * frequency * time) + 0.3 * Math.sin(4 * Math.PI * frequency * time)
      samples[(start + i) % samples.length]! += wave * loudness
    }
  }
  return Buffer.from(samples.buffer)
}

/** 16-bit mono; the lengths say "more than you can count". */
function endlessWaveHeader(): Buffer {
  const header = Buffer.alloc(44)
  header.write('RIFF', 0)
  header.writeUInt32LE(0xffffffff, 4)
  header.write('WAVEfmt ', 8)
  header.writeUInt32LE(16, 16)
  header.writeUInt16LE(1, 20)
  header.writeUInt16LE(1, 22)
  header.writeUInt32LE(rate, 24)
  header.writeUInt32LE(bytesPerSecond, 28)
  header.writeUInt16LE(2, 32)
  header.writeUInt16LE(16, 34)
  header.write('data', 36)
  header.writeUInt32LE(0xffffffff, 40)
  return header
}
