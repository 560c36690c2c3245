/** The large screen: lets telephones in, leads the dance and counts the points. */
import { buildFloor } from './floor.js'
import { playMusic } from './music.js'
import { keep } from './phone.js'
import { roomId, showSteps, steps } from './steps.js'

/**
 * Must stay above 1, since dance divides by ROUNDS - 1.
 */
const ROUNDS = 10
/** Milliseconds to answer; they get fewer from round to round. */
const [SLOWEST, FASTEST] = [3200, 1700]
const MOST_DANCERS = 6
/**
 * Needs at least MOST_DANCERS entries, or join could run out of free names.
 */
const NAMES = [
  'Ada',
  'Bruno',
  'Cleo',
  'Emil',
  'Fine',
  'Gustav',
  'Hedi',
  'Ivo',
  'Jule',
  'Kalle',
  'Lotte',
  'Momo',
]

const part = id => document.getElementById(id)
const wait = milliseconds => new Promise(done => setTimeout(done, milliseconds))

/** Only the large screen needs these, so telephones never load them. */
const load = address =>
  new Promise((done, fail) => {
    const script = Object.assign(document.createElement('script'), {
      src: address,
      onload: done,
      onerror: fail,
    })
    // Scripts added like this run as they arrive, not in the order of the calls.
    document.head.append(script)
  })

export async function openStage({ hasKeys }) {
  part('stage').hidden = false
  const say = text => {
    part('hostTxt').textContent = text
  }
  say('Die Tanzfläche wird gewischt …')
  // the voice reads whatever the host says
  load('../runtime/show-voice.js')
  // The floor needs THREE and LudoFiguren, and the invitation needs qrcode, so nothing goes on
  // before all of them have run. The voice is not waited for.
  await Promise.all(['../lib/three.js', '../lib/qrcode.js', '../runtime/figuren/figuren.js'].map(load))
  const floor = await buildFloor(part('stage'))

  /** By connection; the one at the keys has none. */
  const dancers = new Map()
  // The step being asked for, with its start and its time; null outside a dance, when steps are
  // shown but earn nothing.
  let round = null

  async function join(connection) {
    if (dancers.size >= MOST_DANCERS) {
      connection?.send({ t: 'news', text: 'Die Tanzfläche ist voll.' })
      return
    }
    const taken = [...dancers.values()].map(({ name }) => name)
    const free = NAMES.filter(name => !taken.includes(name))
    const name = free[Math.floor(Math.random() * free.length)]
    const dancer = { name, points: 0, answered: false, figure: null }
    // Entered before the figure is awaited, so that the place and the name are already taken when
    // the next one joins.
    dancers.set(connection, dancer)
    drawPlayers()
    connection?.send({ t: 'news', text: `Du bist ${name}. Schau auf den großen Bildschirm!` })
    dancer.figure = await floor.enter(name)
    // gone again before the figure was dressed
    if (!dancers.has(connection)) floor.leave(dancer.figure)
  }

  function leave(connection) {
    const dancer = dancers.get(connection)
    dancers.delete(connection)
    // Without a figure there are two cases: a telephone that was refused, which was never in the
    // map, or a figure still being made, which join removes once it is there.
    if (dancer?.figure) floor.leave(dancer.figure)
    drawPlayers()
  }

  function answer(connection, step) {
    const dancer = dancers.get(connection)
    // The step may come from a telephone, so anything but the index of a known step is dropped, as
    // are senders without a place.
    if (!dancer || !Number.isInteger(step) || !steps[step]) return
    dancer.figure?.play(steps[step].clip, { restart: true })
    // The figure has danced already; only the first answer of a round counts, and a wrong one uses
    // it up too.
    if (!round || dancer.answered) return
    dancer.answered = true
    const isRight = step === round.step
    // The share of time left, in points out of 100, but at least 10 for a right step. With 3200 ms
    // to answer, 800 ms earn 75, while 3100 ms would give 3 and are raised to 10.
    const points = isRight
      ? Math.max(10, Math.round(100 * (1 - (performance.now() - round.start) / round.time)))
      : 0
    dancer.points += points
    connection?.send({ t: 'news', text: isRight ? `+${points}!` : 'Das war ein anderer Schritt.' })
    drawPlayers()
  }

  function drawPlayers() {
    // Sorts a copy, so the map keeps the order of joining, which also decides between equal
    // points.
    const list = [...dancers.values()].sort((a, b) => b.points - a.points)
    const rows = list.map(({ name, points }) => {
      return Object.assign(document.createElement('li'), { textContent: `${name} ${points || ''}` })
    })
    part('players').replaceChildren(...rows)
  }

  async function dance() {
    if (dancers.size === 0) return say('Allein tanzt niemand gern: Scannt den Code!')
    // Hidden until finish shows it again, so that no second dance starts during this one.
    part('music').hidden = true
    // Before the first await, while the click still allows sound.
    const stopMusic = playMusic()
    for (const dancer of dancers.values()) dancer.points = 0
    drawPlayers()
    say('Macht es Vera nach, so schnell ihr könnt!')
    await wait(2000)
    for (let i = 0; i < ROUNDS; i++) {
      const step = Math.floor(Math.random() * steps.length)
      // Falls evenly from the slowest to the fastest: 3200 ms in the first round, 2700 in the
      // fourth, 1700 in the last.
      const time = SLOWEST + ((FASTEST - SLOWEST) * i) / (ROUNDS - 1)
      for (const dancer of dancers.values()) dancer.answered = false
      round = { step, time, start: performance.now() }
      part('stage').dataset.step = step
      floor.lead(steps[step].clip)
      say(`${steps[step].icon} ${steps[step].name}`)
      await wait(time)
    }
    // Cleared before the points are compared, so that a late step can't change them any more.
    round = null
    stopMusic()
    finish()
  }

  function finish() {
    const most = Math.max(...[...dancers.values()].map(({ points }) => points))
    for (const [connection, { name, points, figure }] of dancers) {
      // Equal best scores all win, but nobody wins with zero. If everybody has left, most is
      // -Infinity and the loop has nothing to do.
      const won = points === most && points > 0
      figure?.play(won ? 'arms' : 'idle')
      if (won) say(`${name} hat gewonnen!`)
      // Telephones get their result sent and keep it themselves. The one at the keys has no
      // connection, so the score is kept here, and a win counts only if somebody else danced too.
      if (connection)
        connection.send({ t: 'end', points, won, text: `${points} Punkte${won ? ' – gewonnen!' : ''}` })
      else keep(points, won && dancers.size > 1)
    }
    floor.lead('idle')
    part('music').hidden = false
  }

  invite({ join, leave, answer }, say)
  if (hasKeys) {
    // The player at the keys takes a place like any other, with null as the key in the map.
    join(null)
    showSteps(part('keys'), step => answer(null, step))
    // A key held down repeats its event; only the first press is a step.
    addEventListener('keydown', ({ key, repeat }) => {
      const step = steps.findIndex(each => each.key === key)
      if (step >= 0 && !repeat) answer(null, step)
    })
  }
  part('music').addEventListener('click', dance)
  part('music').focus()
  say('Scannt den Code, und los geht’s!')
}

/** Opens a room with a code that nobody else has, and shows the way to it. */
function invite({ join, leave, answer }, say) {
  const letters = 'ABCDEFGHKLMNPRSTUVWXYZ'
  // Four of 22 letters, without I, J, O and Q, make 234256 possible codes.
  const code = Array.from({ length: 4 }, () => letters[Math.floor(Math.random() * letters.length)]).join('')
  const peer = new Peer(roomId(code))
  peer.on('open', () => {
    const picture = qrcode(0, 'M')
    picture.addData(LudovistaKit.joinUrl(code))
    picture.make()
    part('invitation').innerHTML = picture.createSvgTag({ margin: 0, scalable: true })
    part('invitation').append(code)
    part('invitation').dataset.address = LudovistaKit.joinUrl(code)
  })
  peer.on('connection', connection => {
    // Joins only once the connection is open, since join sends the name at once.
    connection.on('open', () => join(connection))
    connection.on('data', message => {
      if (message?.t === 'step') answer(connection, message.step)
    })
    connection.on('close', () => leave(connection))
  })
  peer.on('error', ({ type }) => {
    // The code is taken, so another one is drawn. The handlers stay the same, and so do the
    // dancers already on the floor.
    if (type === 'unavailable-id') invite({ join, leave, answer }, say)
    else say('Telefone finden gerade nicht her. Mit den Pfeiltasten geht es trotzdem.')
  })
}
