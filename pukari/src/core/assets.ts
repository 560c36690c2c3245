/** The game's files lie in `assets` beside the folder `src` that this code runs from, as written and as built. */
const game = import.meta.url.slice(0, import.meta.url.lastIndexOf('/src/') + 1)

/** `path` is relative to the game's assets: "textures/sky.jpg". */
export function assetUrl(path: string): string {
  return `${game}assets/${path}`
}
