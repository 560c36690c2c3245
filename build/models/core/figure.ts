/** A file that the build makes; modules in `figures` export one or several. */
export interface Figure {
  name: string
  /** Where the file lies below the game's assets. */
  path: string
  make(): Promise<Uint8Array>
}
