/*
 * Pins down which German button texts leadsBack accepts, and that a longer word merely containing
 * one, such as "abschließen", is refused.
 */
import { expect, test } from 'vitest'
import { leadsBack } from './words.ts'

test.each([
  'Zurück zum Spiel',
  'Zurueck',
  '← Zurück',
  'Menü schließen',
  'Weiter spielen',
  'Nein, danke',
  'Zur Karte zurückkehren',
  '✕',
  ' x ',
])('B presses "%s"', text => {
  expect(leadsBack(text)).toBe(true)
})

test.each(['Einstellungen zurücksetzen', 'Kauf abschließen', 'Allgemeines', 'Weiter', 'Max'])(
  'B never presses "%s"',
  text => {
    expect(leadsBack(text)).toBe(false)
  },
)
