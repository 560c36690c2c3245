/** What the weather outside does to a battle. Under any other sky everything counts as usual. */
import { type Catalogue, catalogue } from '../data/catalogue.ts'
import type { SkyWeather } from '../data/regions.ts'
import { TYPES, type TypeId } from '../data/types.ts'

export interface BattleWeather {
  readonly name: string
  readonly icon: string
  /** Factor on the damage of attacks of a type. */
  readonly boost: Readonly<Partial<Record<TypeId, number>>>
}

type Id = Exclude<SkyWeather, 'clear' | 'clouds' | 'snow' | 'stars'>

export const BATTLE_WEATHER: Catalogue<Id, BattleWeather> = catalogue<Id, BattleWeather>({
  rain: { name: 'Regen', icon: '🌧', boost: { wasser: 1.3, feuer: 0.7 } },
  storm: { name: 'Gewitter', icon: '⛈', boost: { elektro: 1.3, flug: 1.1 } },
  wind: { name: 'Sturmböen', icon: '🌬', boost: { flug: 1.3 } },
  embers: { name: 'Glutregen', icon: '🔥', boost: { feuer: 1.3, wasser: 0.8 } },
  leaves: { name: 'Blätterwind', icon: '🍃', boost: { pflanze: 1.2 } },
  petals: { name: 'Blütenwind', icon: '🌸', boost: { pflanze: 1.2 } },
  fog: { name: 'Nebel', icon: '🌫', boost: { geist: 1.2 } },
  sparkle: { name: 'Funkeln', icon: '✨', boost: { eis: 1.2 } },
})

/** "Regen: Wasser stärker, Feuer schwächer"; empty when the weather changes nothing. */
export function battleWeatherText(id: string | null | undefined): string {
  const weather = id ? BATTLE_WEATHER[id] : undefined
  if (!weather) return ''
  const changes = Object.entries(weather.boost).map(
    ([type, factor]) => `${TYPES[type]?.name} ${factor > 1 ? 'stärker' : 'schwächer'}`,
  )
  return `${weather.name}: ${changes.join(', ')}`
}
