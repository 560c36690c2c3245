/** The game's entry module. */
export {}
