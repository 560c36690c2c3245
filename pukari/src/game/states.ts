/** The game's phases, and which may follow which. */

export const STATES = Object.freeze({
  BOOT: 'boot',
  TITLE: 'title',
  CREATOR: 'creator',
  LOADING: 'loading',
  WORLD: 'world',
  BATTLE: 'battle',
  CUTSCENE: 'cutscene',
})

export type GameState = (typeof STATES)[keyof typeof STATES]

export const TRANSITIONS: Readonly<Record<GameState, readonly GameState[]>> = {
  boot: ['title'],
  title: ['creator', 'loading', 'title'],
  creator: ['loading', 'title'],
  loading: ['world', 'cutscene', 'title'],
  world: ['battle', 'loading', 'cutscene', 'title'],
  battle: ['world', 'loading', 'cutscene'],
  cutscene: ['world', 'battle', 'loading', 'title'],
}
