import { expect, test } from 'vitest'
import '../../cloud/velmora-chatfilter.ts'
import { cleanName } from '../../cloud/velmora-board/format.ts'
import { checkedName, checkFriendly } from './nickname.ts'

test.each(['Ars\u200bchloch', "ar'schloch", 'ar<schloch', 'ex&ample.org', '\u2066Hure\u2069'])(
  'nobody is called %j, whatever was typed between the letters',
  name => {
    expect(() => checkFriendly(name)).toThrow()
    expect(() => checkedName(name)).toThrow()
  },
)

test('a name is shown as it was checked: nothing turns it around, and emoji stay whole', () => {
  expect(cleanName('\u202emoc.elpmaxe')).toBe('moc.elpmaxe')
  expect(cleanName('Ida 👩🏽‍🚀 🏳️‍🌈')).toBe('Ida 👩🏽‍🚀 🏳️‍🌈')
  // without the sign between its letters it would be another word
  expect(cleanName('به\u200cتین')).toBe('به\u200cتین')
  expect(cleanName('\u3164\u3164\u2800')).toBe('')
})
