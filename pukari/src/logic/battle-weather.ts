/** What the weather outside does to a battle. Under any other sky everything counts as usual. */
import { type Catalogue, catalogue } from '../data/catalogue.ts'
import type { SkyWeather } from '../data/regions.ts'
import { TYPES, type TypeId } from '../data/types.ts'

export interface BattleWeather {
  readonly name: string
  readonly icon: string
  /** Factor on the damage of attacks of a type. */
  readonly factors: Readonly<Partial<Record<TypeId, number>>>
}

type Id = Exclude<SkyWeather, 'clear' | 'clouds' | 'snow' | 'stars'>

export const BATTLE_WEATHER: Catalogue<Id, BattleWeather> = catalogue<Id, BattleWeather>({
  rain: { name: 'Regen', icon: '🌧', factors: { wasser: 1.3, feuer: 0.7 } },
  storm: { name: 'Gewitter', icon: '⛈', factors: { elektro: 1.3, flug: 1.1 } },
  wind: { name: 'Sturmböen', icon: '🌬', factors: { flug: 1.3 } },
  embers: { name: 'Glutregen', icon: '🔥', factors: { feuer: 1.3, wasser: 0.8 } },
  leaves: { name: 'Blätterwind', icon: '🍃', factors: { pflanze: 1.2 } },
  petals: { name: 'Blütenwind', icon: '🌸', factors: { pflanze: 1.2 } },
  fog: { name: 'Nebel', icon: '🌫', factors: { geist: 1.2 } },
  sparkle: { name: 'Funkeln', icon: '✨', factors: { eis: 1.2 } },
})

/** "Regen: Wasser stärker, Feuer schwächer"; empty when the weather changes nothing. */
export function battleWeatherText(id: string | null | undefined): string {
  const weather = id ? BATTLE_WEATHER[id] : undefined
  if (!weather) return ''
  const changes = Object.entries(weather.factors).map(
    ([type, factor]) => `${TYPES[type]?.name} ${factor > 1 ? 'stärker' : 'schwächer'}`,
  )
  return `${weather.name}: ${changes.join(', ')}`
}
