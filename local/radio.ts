/** A web-radio platform small enough to run here: for each station a tune without end and what it is called. */
import type { ServerResponse } from 'node:http'
import { pipeline } from 'node:stream/promises'
import { setTimeout as sleep } from 'node:timers/promises'
import { installation } from '#installation'
import { createRng } from '../pukari/src/core/rng.ts'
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
  { artist: 'Rosa Rausch', title: 'Zwischen zwei Sendern' },
  { artist: 'Trio Treppenhaus', title: 'Dritter Stock' },
]
const songLength = 60_000

const { stations } = installation.radio

function station(slug: string) {
  const found = stations.find(candidate => candidate.slug === slug)
  if (!found) throw new HttpError(404, 'no such station')
  return found
}

/** The platform's interface: a station, and the song it plays. */
export function radioAnswer({ path }: Request): object {
  const [slug = '', detail, ...rest] = path.replace('/radio/api/station/', '').split('/')
  const tuned = station(slug)
  if (detail === undefined) return { name: slug, display_name: tuned.name }
  if (detail !== 'current_song' || rest.length) throw new HttpError(404, 'no such page')
  const turn = Math.floor(Date.now() / songLength)
  const { artist, title } = songs[(turn + stations.indexOf(tuned)) % songs.length]!
  const ends = new Date((turn + 1) * songLength).toISOString()
  return { artist: { name: artist }, title, ends_at: `${ends.slice(0, 10)} ${ends.slice(11, 19)} +0000` }
}

/** Plays until the listener leaves. */
export async function radioStream({ path }: Request, response: ServerResponse): Promise<void> {
  const { slug } = station(path.replace('/radio/stream/', ''))
  response.writeHead(200, { ...crossOrigin, 'Content-Type': 'audio/wav', 'Cache-Control': 'no-store' })
  // a listener who leaves breaks the stream off
  await pipeline(broadcast(slug), response).catch(() => {})
}

async function* broadcast(slug: string): AsyncGenerator<Buffer> {
  yield endlessWaveHeader()
  const music = tune(slug)
  const started = Date.now()
  for (let sent = 0; ; ) {
    const early = sent / bytesPerSecond - head - (Date.now() - started) / 1000
    if (early > 0) await sleep(early * 1000)
    const at = sent % music.length
    const part = music.subarray(at, at + bytesPerSecond / 2)
    yield part
    sent += part.length
  }
}

const tunes = new Map<string, Buffer>()

function tune(slug: string): Buffer {
  const music = tunes.get(slug) ?? compose(slug)
  tunes.set(slug, music)
  return music
}

/** Chords as semitones above the station's own keynote; each lasts eight notes. */
// biome-ignore format: one progression a line
const progressions = [
  [[0, 3, 7, 12], [-4, 0, 3, 8], [-9, -2, 3, 7], [-2, 2, 5, 10]],
  [[0, 4, 7, 12], [-5, -1, 2, 7], [-3, 0, 4, 9], [-7, -3, 0, 5]],
  [[0, 4, 7, 12], [-3, 0, 4, 9], [-7, -3, 0, 5], [-5, -1, 2, 7]],
  [[0, 3, 7, 12], [-2, 2, 5, 10], [-4, 0, 3, 8], [-5, -1, 2, 7]],
]
const pickings = [
  [0, 1, 2, 3, 2, 1, 3, 2],
  [0, 2, 1, 2, 3, 2, 1, 2],
  [0, 3, 2, 3, 1, 3, 2, 3],
  [0, 0, 2, 3, 0, 2, 3, 1],
]

/** Sixteen bars of broken chords, soft enough to sit behind a game; every station plucks its own strings. */
function compose(slug: string): Buffer {
  const style = createRng(slug)
  const chords = style.pick(progressions)
  const picking = style.pick(pickings)
  const keynote = style.int(50, 62)
  const noteLength = style.int(15, 32) / 100
  const decay = style.int(3, 9)
  const overtone = style.int(0, 6) / 10

  const samples = new Int16Array(64 * Math.round(noteLength * rate))
  for (let step = 0; step < 64; step++) {
    const note = keynote + chords[Math.floor(step / 8) % 4]![picking[step % 8]!]!
    const frequency = 440 * 2 ** ((note - 69) / 12)
    const start = step * Math.round(noteLength * rate)
    // a note rings on into those that follow, at the end into the loop's beginning
    for (let i = 0; i < rate; i++) {
      const time = i / rate
      const loudness = Math.min(1, time / 0.005) * Math.exp(-decay * time) * 5000
      const wave =
        Math.sin(2 * Math.PI * frequency * time) + overtone * Math.sin(4 * Math.PI * frequency * time)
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
