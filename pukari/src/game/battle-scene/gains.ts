/** What a whole team gains from a knockout is told in one line, before anybody's new level. */
import type { BattleEvent } from '../../logic/battle.ts'

type Gain = Extract<BattleEvent, { t: 'xp' }>

const GROWTH: readonly BattleEvent['t'][] = ['xp', 'levelup', 'learn', 'learnFull']

/** `fighting` are those that are named. */
export function tellGainsAtOnce(
  events: readonly BattleEvent[],
  fighting: ReadonlySet<string>,
): BattleEvent[] {
  const told: BattleEvent[] = []
  let growth: BattleEvent[] = []
  const flush = () => {
    const gains = growth.filter(event => event.t === 'xp')
    told.push(...inOneLine(gains, fighting), ...growth.filter(event => event.t !== 'xp'))
    growth = []
  }
  for (const event of events) {
    if (GROWTH.includes(event.t)) growth.push(event)
    else {
      flush()
      told.push(event)
    }
  }
  flush()
  return told
}

/** The last one tells it, so that all bars run at the same time. */
function inOneLine(gains: readonly Gain[], fighting: ReadonlySet<string>): Gain[] {
  const named = gains.filter(({ uid }) => fighting.has(uid))
  const others = gains.filter(({ uid }) => !fighting.has(uid))
  const text = [...named.map(gain => gain.text), shares(others, named.length > 0)].filter(Boolean).join(' ')
  return gains.map((gain, i) => ({ ...gain, text: i === gains.length - 1 ? text : '' }))
}

function shares(gains: readonly Gain[], besides: boolean): string {
  if (gains.length < 2) return gains[0]?.text ?? ''
  const amounts = gains.map(({ amount }) => amount)
  const [least, most] = [Math.min(...amounts), Math.max(...amounts)]
  const each = least === most ? `je ${most}` : `${least} bis ${most}`
  return `${besides ? 'Die anderen' : 'Deine Pukaris'} erhalten ${each} EP.`
}
