/**
 * Fireflies sing a song in the dark, one note longer each time; whoever listens sings it back. This is all that a game
 * for one player needs: it listens to keys and clicks and keeps its best score in the device's storage. The scripts on
 * its page do the rest.
 */

const SAVE = 'gluehwuermchen.stand'
/** Whatever lies under this key and the game's cloud name shows up on the page of achievements. */
const ACHIEVEMENTS = 'velmora-gameach.gluehwuermchen'

const achievements = [
  { id: 'lied', icon: '🎵', title: 'Erstes Lied', desc: 'Sing ein ganzes Lied nach.' },
  { id: 'nacht', icon: '🌙', title: 'Durchgemacht', desc: 'Erreiche die dritte Nacht.' },
  { id: 'ohr', icon: '👂', title: 'Feines Ohr', desc: 'Übersteh eine Nacht ohne falschen Ton.' },
  { id: 'eule', icon: '🦉', title: 'Nachteule', desc: 'Sammle 1.000 Punkte in einem Spiel.' },
]

/** One for each firefly: in any order they sound well together. */
const notes = [
  { key: 'ArrowUp', pitch: 659 },
  { key: 'ArrowLeft', pitch: 523 },
  { key: 'ArrowRight', pitch: 440 },
  { key: 'ArrowDown', pitch: 392 },
]

const LIVES = 3
const SONGS_A_NIGHT = 4

const part = id => document.getElementById(id)
const fireflies = [...document.querySelectorAll('.firefly')]
const body = part('meadow').querySelector('template')
for (const firefly of fireflies) firefly.append(body.content.cloneNode(true))

const wait = milliseconds => new Promise(done => setTimeout(done, milliseconds))

/** A save may come from another device, or be broken. */
function read(key) {
  try {
    return Object(JSON.parse(localStorage.getItem(key)))
  } catch {
    return {}
  }
}

const save = { best: Number(read(SAVE).best) || 0, nights: Number(read(SAVE).nights) || 0 }
const unlocked = Object(read(ACHIEVEMENTS).u)

function unlock(id) {
  if (unlocked[id]) return
  unlocked[id] = Date.now()
  localStorage.setItem(ACHIEVEMENTS, JSON.stringify({ t: 'Glühwürmchen', d: achievements, u: unlocked }))
  const { icon, title } = achievements.find(achievement => achievement.id === id)
  say(`${icon} ${title}!`)
}

const say = text => {
  part('words').textContent = text
}

function draw({ points, lives }) {
  part('points').textContent = points.toLocaleString('de')
  part('best').textContent = `Rekord ${save.best.toLocaleString('de')}`
  part('lives').textContent = '🏮'.repeat(lives) || '🌑'
}

let sound

function sing(pitch, seconds) {
  // browsers keep silent until the player has pressed something
  sound ??= new AudioContext()
  const [voice, loudness] = [sound.createOscillator(), sound.createGain()]
  const now = sound.currentTime
  voice.type = 'triangle'
  voice.frequency.value = pitch
  loudness.gain.setValueAtTime(0.0001, now)
  loudness.gain.exponentialRampToValueAtTime(0.3, now + 0.03)
  loudness.gain.exponentialRampToValueAtTime(0.0001, now + seconds)
  voice.connect(loudness).connect(sound.destination)
  voice.start()
  voice.stop(now + seconds)
}

async function glow(note, seconds) {
  fireflies[note].classList.add('sings')
  sing(notes[note].pitch, seconds * 1.6)
  await wait(seconds * 1000)
  fireflies[note].classList.remove('sings')
}

async function performSong(song, night) {
  document.body.dataset.turn = 'fireflies'
  await wait(600)
  for (const note of song) {
    await glow(note, Math.max(0.2, 0.5 - night * 0.06))
    await wait(90)
  }
}

let pressed = null

function press(note) {
  if (document.body.dataset.turn !== 'player') return
  glow(note, 0.2)
  pressed?.(note)
}

const nextNote = () =>
  new Promise(done => {
    pressed = done
  })

/** Resolves to whether every note was right. */
async function listen(song, game) {
  document.body.dataset.turn = 'player'
  for (const note of song) {
    if ((await nextNote()) !== note) return false
    game.points += 5 * game.night
    draw(game)
  }
  return true
}

/** Songs grow note by note; a wrong one costs a lantern, and the song is sung again. */
async function spendNight(game) {
  const song = Array.from({ length: game.night + 1 }, () => Math.floor(Math.random() * 4))
  const lanterns = game.lives
  say(`${game.night}. Nacht: Hör gut zu!`)
  for (let songs = 0; songs < SONGS_A_NIGHT && game.lives > 0; ) {
    await performSong(song, game.night)
    if (await listen(song, game)) {
      songs++
      unlock('lied')
      song.push(Math.floor(Math.random() * 4))
    } else {
      game.lives--
      sing(110, 0.6)
      say(game.lives ? 'Oh, ein falscher Ton. Noch einmal!' : 'Die letzte Laterne ist aus.')
    }
    keep(game)
    draw(game)
    document.body.dataset.turn = 'fireflies'
    await wait(500)
  }
  if (game.lives === lanterns) unlock('ohr')
}

/** After every song, since players close games without a word. */
function keep({ points, night }) {
  save.best = Math.max(save.best, points)
  save.nights = Math.max(save.nights, night)
  localStorage.setItem(SAVE, JSON.stringify(save))
}

async function play() {
  part('start').hidden = true
  const before = save.best
  const game = { points: 0, night: 1, lives: LIVES }
  draw(game)
  while (game.lives > 0) {
    await spendNight(game)
    if (game.lives > 0) game.night++
    if (game.night >= 3) unlock('nacht')
    if (game.points >= 1000) unlock('eule')
  }
  say(
    `${game.points > before ? 'Neuer Rekord: ' : ''}${game.points.toLocaleString('de')} Punkte in der ${game.night}. Nacht.`,
  )
  part('start').textContent = 'Noch eine Nacht'
  part('start').hidden = false
  part('start').focus()
}

for (const [note, firefly] of fireflies.entries()) firefly.addEventListener('click', () => press(note))
addEventListener('keydown', event => {
  const note = notes.findIndex(({ key }) => key === event.key)
  if (note < 0 || event.repeat) return
  event.preventDefault()
  press(note)
})
part('start').addEventListener('click', play)
draw({ points: 0, lives: LIVES })
part('start').focus()
