/**
 * Takes out of what people write the signs that nobody sees. In the middle of a word they hide it from every filter,
 * and some turn the text around, so that readers see something else than what was checked.
 */

/** What the text standard calls ignorable, and what only looks like a blank or like nothing. */
const UNSEEN = String.raw`[\p{Default_Ignorable_Code_Point}\u2800\ufff9-\ufffb\0-\x08\x0b\x0c\x0e-\x1f\x7f-\x9f]`

/** Some of these signs hold emoji together: families, flags, numbers on keys. One keeps Arabic letters apart. */
const SEEN = [
  String.raw`\u{1f3f4}\u{e0067}\u{e0062}[\u{e0061}-\u{e007a}]{3}\u{e007f}`,
  String.raw`\p{Extended_Pictographic}[\ufe0e\ufe0f\p{Emoji_Modifier}]?(?:\u200d(?=\p{Extended_Pictographic}))?`,
  String.raw`[\d#*]\ufe0f\u20e3`,
  String.raw`\p{Script=Arabic}\u200c(?=\p{Script=Arabic})`,
].join('|')

const PATTERN = new RegExp(`(${SEEN})|${UNSEEN}`, 'gu')

export const visible = (text: string): string => text.replace(PATTERN, (_, seen = '') => seen)
