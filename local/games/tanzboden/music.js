/** A beat to dance to, made from nothing but tones and noise. */

/** Seconds. */
export const BEAT = 0.475
const BASS = [55, 55, 65.4, 82.4, 49, 49, 73.4, 65.4]

/** Starts the music; call it from a click, since browsers keep silent before. Returns what stops it. */
export function playMusic() {
  const sound = new AudioContext()
  const noise = sound.createBuffer(1, sound.sampleRate * 0.05, sound.sampleRate)
  noise.getChannelData(0).forEach((_, i, samples) => {
    samples[i] = (Math.random() * 2 - 1) * (1 - i / samples.length)
  })

  function fade(source, at, loudness, seconds) {
    const volume = sound.createGain()
    volume.gain.setValueAtTime(loudness, at)
    volume.gain.exponentialRampToValueAtTime(0.001, at + seconds)
    source.connect(volume).connect(sound.destination)
    source.start(at)
    source.stop(at + seconds)
  }
  function tone(type, from, to, at, loudness, seconds) {
    const voice = new OscillatorNode(sound, { type, frequency: from })
    voice.frequency.setValueAtTime(from, at)
    voice.frequency.exponentialRampToValueAtTime(to, at + seconds)
    fade(voice, at, loudness, seconds)
  }

  let beat = 0
  const start = sound.currentTime + 0.1
  // a little ahead, since timers are late at times
  const timer = setInterval(() => {
    for (; start + beat * BEAT < sound.currentTime + 0.6; beat++) {
      const at = start + beat * BEAT
      const bass = BASS[beat % BASS.length]
      tone('sine', 140, 45, at, 0.7, 0.22)
      tone('triangle', bass * 2, bass * 2, at + BEAT / 2, 0.35, 0.2)
      fade(new AudioBufferSourceNode(sound, { buffer: noise }), at + BEAT / 2, 0.12, 0.05)
    }
  }, 150)
  return () => {
    clearInterval(timer)
    sound.close()
  }
}
