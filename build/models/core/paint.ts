/** How a part of a figure is coloured. */

/** The creature's listed colour, pure black and white, and whatever other colours a figure names. */
export type Paint = string
