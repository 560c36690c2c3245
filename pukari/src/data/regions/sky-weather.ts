/** What the sky over a region can do. `logic/battle-weather.ts` says which of it changes a battle. */
export type SkyWeather =
  | 'clear'
  | 'clouds'
  | 'rain'
  | 'wind'
  | 'storm'
  | 'fog'
  | 'snow'
  | 'petals'
  | 'leaves'
  | 'embers'
  | 'stars'
  | 'sparkle'
