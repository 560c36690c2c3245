/** The picture of a town that is being loaded. */
import { REGIONS, SUMMIT } from '../../data/regions.ts'
import { h, typeBadge } from '../ui.ts'
import { logo } from './logo.ts'
import { sparks } from './sparks.ts'
import { townArt } from './town-art.ts'

/** Shown while a town loads. The caller widens `bar` and writes the steps into `text`. */
export function townCard(region: number, bar: HTMLElement, text: HTMLElement): HTMLElement {
  return h('div.towncard', null, [
    h('div.scene', { html: townArt(region) }),
    h('div.shade'),
    sparks(10, 11 + region),
    logo('sm'),
    h('div.about', null, [describe(region), h('div.bar', null, bar), text]),
  ])
}

function describe(region: number): HTMLElement[] {
  if (region === SUMMIT) {
    return [
      h('div.label', null, 'Finale · Sternenliga'),
      h('h1', null, 'Sternengipfel'),
      h('div.sight', null, 'Halle der Sternenliga'),
    ]
  }
  const { name, town, landmark, types } = REGIONS[region]!
  return [
    h('div.label', null, `Region ${region + 1} · ${name}`),
    h('h1', null, town),
    h('div.sight', null, `📍 ${landmark.name}`),
    h('div.types', null, types.map(typeBadge)),
  ]
}
