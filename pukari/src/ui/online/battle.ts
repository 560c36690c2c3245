/** The online battle's way from two chosen teams of three to a fight that both devices show. */
import type { Link, LinkMessage } from '../../core/net.ts'
import { safeLook } from '../../engine/characters/look-safe.ts'
import { PLAYER_PRESETS } from '../../engine/characters/look-tables.ts'
import { battleTeam, LINK_TEAM, type PeerInfo, packMon, unpackTeam } from '../../logic/link.ts'
import type { Monster } from '../../logic/monster.ts'
import type { Game } from '../game.ts'
import { openLive } from '../live-screen.ts'
import { button, mainButton } from '../menus/parts.ts'
import { monCard } from '../mon-card.ts'
import { panel } from '../panel.ts'
import { h } from '../ui.ts'

/** Creatures of the box that may be chosen. */
const BOX_CHOICE = 30

/** Null when either side calls the battle off. */
export async function pickTeam(game: Game, link: Link, { name }: PeerInfo): Promise<Monster[] | null> {
  const { ui, save } = game
  const candidates = [...save.team, ...save.box.slice(0, BOX_CHOICE)]
  const needed = Math.min(LINK_TEAM, candidates.length)
  const picked: Monster[] = []
  let team: Monster[] | null = null
  let calledOff = false
  const screen = openLive(ui, draw, { onBack: () => screen.close() })
  const stopListening = link.on(({ t }) => {
    if (t !== 'battleEnd' && t !== 'closed') return false
    calledOff = true
    if (t === 'battleEnd') ui.toast(`${name} hat den Kampf abgesagt.`, '⚔')
    screen.close()
    return t === 'battleEnd'
  })
  await screen.closed
  stopListening()
  if (!team && !calledOff) link.send({ t: 'battleEnd' })
  return team

  function draw(): HTMLElement {
    const ready = picked.length === needed
    return panel(
      game,
      '⚔ Team für den Online-Kampf',
      [
        h(
          'p.muted',
          null,
          `Wähle drei Pukaris gegen ${name}. Alle kämpfen auf Level 50, geheilt, ohne Items aus der Tasche (getragene Items wirken). Es gibt keine EP und keine Niederlagen-Strafe.`,
        ),
        h('h3', null, `Team wählen (${picked.length}/${LINK_TEAM})`),
        h('div.grid', null, candidates.map(card)),
        h('div.buttons', null, [
          mainButton('▶ Bereit', start, {
            class: !ready && 'disabled',
            'aria-disabled': String(!ready),
            dataset: { key: 'ready' },
          }),
          button('Abbrechen', () => screen.close(), { dataset: { key: 'leave' } }),
        ]),
      ],
      {
        hints: [
          ['confirm', 'Wählen'],
          ['back', 'Abbrechen'],
        ],
      },
    )
  }

  function card(m: Monster, index: number): HTMLElement {
    const place = picked.indexOf(m) + 1
    return monCard(game, m, index, () => toggle(m), {
      dataset: { key: m.uid, ...(place > 0 && { learn: `Gewählt ${place}` }) },
      'aria-pressed': String(place > 0),
    })
  }

  function toggle(m: Monster): void {
    const at = picked.indexOf(m)
    if (at >= 0) picked.splice(at, 1)
    else if (picked.length < LINK_TEAM) picked.push(m)
    screen.redraw(picked.length === needed && at < 0 ? 'ready' : m.uid)
  }

  function start(): void {
    if (picked.length !== needed) {
      ui.toast('Wähle drei Pukaris.')
      return
    }
    team = picked
    screen.close()
  }
}

/** Battles that this side called off while the other may have begun already. */
const calledOff = new WeakMap<Link, () => void>()

export async function battleFlow(game: Game, link: Link, peer: PeerInfo): Promise<void> {
  const { ui } = game
  calledOff.get(link)?.()
  // left over from an earlier battle
  link.drop('team', 'choices', 'turn', 'rep', 'forfeit', 'battleEnd')
  const picked = await pickTeam(game, link, peer)
  if (!picked) return
  link.send({ t: 'team', list: picked.map(packMon) })

  const answer = await waitForTeam(game, link, peer.name)
  if (answer?.t !== 'team') {
    if (answer && !answer['local']) ui.toast(`${peer.name} hat den Kampf abgesagt.`, '⚔')
    link.drop('team')
    return
  }
  const host = link.role === 'host'
  const foeTeam = unpackTeam(answer['list'], host ? 'g' : 'h')
  if (!foeTeam) {
    // the other side must not wait for turns that never come
    link.send({ t: 'forfeit' })
    ui.toast('Das Team der Gegenseite ist ungültig.', '⚠')
    return
  }
  await game.battle({
    kind: 'trainer',
    foeTeam,
    // not as the other side receives it: names stay as their owner wrote them
    playerTeam: battleTeam(picked, host ? 'h' : 'g'),
    playerBag: {},
    ai: 0,
    trainerName: peer.name,
    trainerTitle: '🌐',
    trainerLook: safeLook(peer.look, PLAYER_PRESETS.d),
    exhibition: true,
    canRun: false,
    canCatch: false,
    indoor: true,
    music: 'champion',
    online: { link, host, name: peer.name },
    book: ({ outcome }) => countBattle(game, outcome),
  })
}

/** The next "team" or "battleEnd"; null when the link has ended. */
async function waitForTeam(game: Game, link: Link, name: string): Promise<LinkMessage | null> {
  const { ui } = game
  let over = false
  const screen = ui.push({
    el: panel(game, '⚔ Online-Kampf', h('p.waiting', null, `⏳ Warte, bis ${name} bereit ist …`), {
      small: true,
      hints: [['back', 'Abbrechen']],
    }),
    onBack: () => ui.pop(screen),
    onClose() {
      if (over) return
      link.send({ t: 'battleEnd' })
      link.deliver({ t: 'battleEnd', local: true })
    },
  })
  const answer = await link.recv('team', 'battleEnd')
  over = true
  ui.pop(screen)
  if (answer?.['local']) refuseLateTeam(link)
  return answer
}

/** Whoever sent a team before hearing of the end has begun to fight alone. */
function refuseLateTeam(link: Link): void {
  const stop = link.on(({ t }) => {
    if (t !== 'team') return false
    link.send({ t: 'forfeit' })
    return true
  })
  calledOff.set(link, stop)
}

function countBattle(game: Game, outcome: string): void {
  if (outcome !== 'win' && outcome !== 'lose') return
  const { stats } = game.save
  if (outcome === 'win') stats['onlineWins'] = (stats['onlineWins'] ?? 0) + 1
  stats['onlineBattles'] = (stats['onlineBattles'] ?? 0) + 1
}
