/** The names under which saves are stored, shared with the classic edition. */

/** All keys of the game's saves begin with it; the cloud saves mirror whatever does. */
export const PREFIX = 'ludovista.pukari.amberfold.v1'
export const SLOTS = [1, 2, 3] as const

export const keys = {
  v2: (slot: number) => `${PREFIX}.v2.slot${slot}`,
  backup: (slot: number) => `${PREFIX}.v2.slot${slot}.backup`,
  /** No cloud mirrors it: the question is open on this device alone. */
  undecided: (slot: number) => `ludovista.pukari.undecided.slot${slot}`,
  /** When the adventure was begun that lay in the slot then. */
  rival: (slot: number) => `ludovista.pukari.undecided.slot${slot}.rival`,
  /** The classic edition plays from these: this one only ever reads them. */
  legacy: (slot: number) => `${PREFIX}.slot${slot}`,
  /** The classic edition keeps one of two games there until the player has chosen between them. */
  legacyBeside: (slot: number) => `${PREFIX}.slot${slot}.backup`,
  legacyRoot: PREFIX,
  /** Read and written by both. */
  selected: `${PREFIX}.selected`,
}
