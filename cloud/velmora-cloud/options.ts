/** What a page asks of the cloud-save script through its tag's attributes. */
export interface TagOptions {
  /** The game's cloud name. */
  game: string
  prefixes: readonly string[]
  /** The engine's in-browser file store with its files' name starts; null without both attributes. */
  files: { database: string; starts: readonly string[] } | null
  saveButtons: string
  mount: string
  hint: string
  ui: boolean
  sync: boolean
  board: boolean
  boardSource: string
  accountSource: string
}
