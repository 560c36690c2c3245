/** The tones of the game and its melody, all of them made by one kind of oscillator. */
import { $ } from './shell.ts'

let on = false
let context: AudioContext | undefined

export function audioTone(
  frequency: number,
  seconds = 0.16,
  volume = 0.025,
  wave: OscillatorType = 'triangle',
): void {
  if (!on) return
  try {
    context ??= new AudioContext()
    if (context.state !== 'running') context.resume().catch(() => {})
    const start = context.currentTime
    const gain = context.createGain()
    gain.gain.setValueAtTime(0.0001, start)
    gain.gain.exponentialRampToValueAtTime(Math.max(0.0001, volume), start + 0.012)
    gain.gain.exponentialRampToValueAtTime(0.0001, start + seconds)
    const oscillator = context.createOscillator()
    oscillator.type = wave
    oscillator.frequency.value = frequency
    oscillator.connect(gain).connect(context.destination)
    oscillator.start(start)
    oscillator.stop(start + seconds + 0.03)
  } catch {
    // the game is playable in silence
  }
}

/** Semitones above 196 Hz. */
const SONG = [
  0, 4, 7, 9, 7, 4, 2, 5, 9, 7, 5, 2, 0, 2, 4, 7, 5, 9, 12, 9, 7, 5, 4, 2, 7, 9, 11, 9, 7, 4, 2, 0,
]
const NOTE_LENGTH = 380
let note = 0
/** Milliseconds of the page's clock. */
let due = 0

export function toggleSound(): void {
  on = !on
  $('sound').textContent = on ? '♫ An' : '♫ Aus'
  due = 0
  audioTone(523, 0.16, 0.055)
}

/** Plays the next note of the melody when its time has come. */
export function soundtrack(): void {
  const now = performance.now()
  if (!on || document.hidden || now < due) return
  audioTone(196 * 2 ** (SONG[note]! / 12), 0.25, 0.009)
  note = (note + 1) % SONG.length
  due = now + NOTE_LENGTH
}
