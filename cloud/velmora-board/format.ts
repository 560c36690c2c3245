/** How values and names are shown, and the days and weeks that some boards count. */
import { counted } from '../shared/counted.ts'
import { visible } from '../shared/visible.ts'

const whole = new Intl.NumberFormat('de-DE', { maximumFractionDigits: 0 })
const grouped = (value: number): string => whole.format(Math.round(value))

const points = (value: number): string => counted(Math.round(value), 'Punkt', 'Punkte')

const DAY = 100_000
const WEEK = 10_000_000

export function fmt(kind: string, value: number): string {
  switch (kind) {
    case 'daily':
      return points(value % DAY)
    case 'weekly':
      return points(value % WEEK)
    case 'sec':
      return time(value)
    case 'ms':
      return time(value / 1000)
    default:
      return grouped(value)
  }
}

/** Rounded to what is shown before it is split, or a minute would read "0:60". */
function time(seconds: number): string {
  const hundredths = Math.round(100 * seconds)
  if (hundredths < 6000) return `${(hundredths / 100).toFixed(2).replace('.', ',')} s`
  const tenths = Math.round(10 * seconds)
  const rest = ((tenths % 600) / 10).toFixed(1).padStart(4, '0')
  return `${Math.floor(tenths / 600)}:${rest.replace('.', ',')}`
}

/** Empty when nobody could be called so. */
export function cleanName(name: unknown): string {
  const text = visible(String(name ?? ''))
    .replace(/[\t-\r<>&"']/g, '')
    .replace(/\s+/g, ' ')
    .trim()
  return text.length >= 2 && text.length <= 20 ? text : ''
}

/** Days since 1970 on the calendar of Berlin, so that everybody's day begins at once. */
export function berlinDay(now = new Date()): number {
  const options = { timeZone: 'Europe/Berlin', year: 'numeric', month: '2-digit', day: '2-digit' } as const
  let date: string
  try {
    date = new Intl.DateTimeFormat('sv-SE', options).format(now)
  } catch {
    date = now.toISOString().slice(0, 10)
  }
  return Math.floor(Date.parse(`${date}T00:00:00Z`) / 86_400_000)
}

/** It begins on Monday. */
export const berlinWeek = (now = new Date()): number => Math.floor((berlinDay(now) + 3) / 7)

/** Whether a value of such a board counts today. */
export function isCurrent(kind: string | undefined, value: number, now = new Date()): boolean {
  if (kind === 'daily') return Math.floor(value / DAY) === berlinDay(now)
  if (kind === 'weekly') return Math.floor(value / WEEK) === berlinWeek(now)
  return true
}
