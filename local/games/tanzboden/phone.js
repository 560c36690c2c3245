/** A telephone in a dancer's hand. It keeps its owner's best score, so that everybody has their own. */
import { roomId, showSteps } from './steps.js'

const SAVE = 'tanzboden.stand'

export function openPhone(room) {
  const news = document.getElementById('news')
  document.getElementById('phone').hidden = false

  const peer = new Peer()
  const stage = peer.connect(roomId(room))
  stage.on('open', () => {
    news.textContent = 'Du tanzt mit! Schau auf den großen Bildschirm.'
  })
  stage.on('data', message => {
    if (typeof message?.text === 'string') news.textContent = message.text
    if (message?.t === 'end') keep(message.points, message.won === true)
  })
  stage.on('close', () => {
    news.textContent = 'Die Tanzfläche ist zu. Scanne den Code noch einmal.'
  })
  peer.on('error', () => {
    news.textContent = 'Diese Tanzfläche gibt es nicht (mehr).'
  })

  showSteps(document.getElementById('steps'), step => {
    stage.send({ t: 'step', step })
    navigator.vibrate?.(20)
  })
}

/** Leaderboards find both values by themselves. */
export function keep(points, won) {
  let save = {}
  try {
    save = Object(JSON.parse(localStorage.getItem(SAVE)))
  } catch {
    // a broken save begins anew
  }
  const best = Math.max(Number(save.best) || 0, Number(points) || 0)
  const wins = (Number(save.wins) || 0) + (won ? 1 : 0)
  localStorage.setItem(SAVE, JSON.stringify({ best, wins }))
}
