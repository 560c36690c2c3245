/** Who of the game's people has a voice of their own choosing; all others get theirs by their name. */
export type Sex = 'f' | 'm' | 'n'
export type Age = 'kid' | 'teen' | 'adult' | 'old'
export type Tone = 'warm' | 'bright' | 'gruff' | 'cool' | 'sly' | 'calm' | 'robot' | 'narrator'

export interface CastEntry {
  readonly sex: Sex
  readonly age: Age
  readonly tone: Tone
}

export const narrator = 'Erzähler'

export const CAST: Readonly<Record<string, CastEntry>> = {
  Ulme: { sex: 'm', age: 'old', tone: 'warm' },
  Astra: { sex: 'f', age: 'adult', tone: 'calm' },
  Marea: { sex: 'f', age: 'adult', tone: 'calm' },
  Volt: { sex: 'm', age: 'adult', tone: 'bright' },
  Rian: { sex: 'm', age: 'teen', tone: 'bright' },
  Jo: { sex: 'm', age: 'teen', tone: 'bright' },
  Brix: { sex: 'm', age: 'adult', tone: 'gruff' },
  Varga: { sex: 'f', age: 'adult', tone: 'cool' },
  Selma: { sex: 'f', age: 'adult', tone: 'sly' },
  Kett: { sex: 'm', age: 'adult', tone: 'sly' },
  Kora: { sex: 'f', age: 'teen', tone: 'sly' },
  Vera: { sex: 'f', age: 'adult', tone: 'cool' },
  Ilse: { sex: 'f', age: 'old', tone: 'warm' },
  Hanna: { sex: 'f', age: 'adult', tone: 'warm' },
  Lyra: { sex: 'f', age: 'adult', tone: 'calm' },
  Mira: { sex: 'f', age: 'adult', tone: 'bright' },
  Pia: { sex: 'f', age: 'kid', tone: 'bright' },
  Torwächter: { sex: 'm', age: 'adult', tone: 'gruff' },
  'Fels-Fiete': { sex: 'm', age: 'adult', tone: 'gruff' },
  Perla: { sex: 'f', age: 'adult', tone: 'bright' },
  'Käpt’n Watt': { sex: 'm', age: 'adult', tone: 'gruff' },
  Blüte: { sex: 'f', age: 'teen', tone: 'warm' },
  Nilo: { sex: 'm', age: 'adult', tone: 'calm' },
  Jette: { sex: 'f', age: 'teen', tone: 'bright' },
  Rumo: { sex: 'm', age: 'old', tone: 'gruff' },
  Aurelia: { sex: 'f', age: 'adult', tone: 'cool' },
  Kira: { sex: 'f', age: 'adult', tone: 'cool' },
  Rokko: { sex: 'm', age: 'adult', tone: 'gruff' },
  Taro: { sex: 'm', age: 'adult', tone: 'calm' },
  Nona: { sex: 'f', age: 'old', tone: 'calm' },
  Lio: { sex: 'm', age: 'teen', tone: 'bright' },
  Sora: { sex: 'f', age: 'adult', tone: 'bright' },
  Forschungscomputer: { sex: 'n', age: 'adult', tone: 'robot' },
  [narrator]: { sex: 'n', age: 'adult', tone: 'narrator' },
}
