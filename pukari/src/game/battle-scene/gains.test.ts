import { expect, test } from 'vitest'
import type { BattleEvent } from '../../logic/battle.ts'
import { tellGainsAtOnce } from './gains.ts'

const xp = (uid: string, amount: number): BattleEvent => ({
  t: 'xp',
  uid,
  amount,
  text: `${uid} erhält ${amount} EP.`,
})
const text = (text: string): BattleEvent => ({ t: 'text', text })
const learn = { t: 'learn', uid: 'Zuckli', move: 'glut', text: 'Zuckli lernt Glut!' } as const

test.each<[string, events: BattleEvent[], lines: string[]]>([
  ['one creature gains alone', [xp('Funke', 90)], ['Funke erhält 90 EP.']],
  [
    'a full team gains in one line, and what else happens to it comes after',
    [text('K.o.!'), xp('Zuckli', 44), learn, xp('Funke', 90), xp('Kaulchen', 45), text('Sieg!')],
    ['K.o.!', 'Funke erhält 90 EP. Die anderen erhalten 44 bis 45 EP.', 'Zuckli lernt Glut!', 'Sieg!'],
  ],
  [
    'two knockouts are two lines',
    [xp('Funke', 90), xp('Zuckli', 45), text('Noch eins!'), xp('Kaulchen', 8), xp('Zuckli', 8)],
    ['Funke erhält 90 EP. Zuckli erhält 45 EP.', 'Noch eins!', 'Deine Pukaris erhalten je 8 EP.'],
  ],
])('%s', (_, events, lines) => {
  const told = tellGainsAtOnce(events, new Set(['Funke']))
  expect(told.flatMap(event => ('text' in event && event.text) || [])).toEqual(lines)
  expect(told).toHaveLength(events.length)
})
