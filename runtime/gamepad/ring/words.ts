/** Tells by its words what a button of a German page is for. */

/**
 * Only whole words: "Einstellungen zurücksetzen" and "Kauf abschließen" lead nowhere back. Older iPhones can't look
 * behind in an expression, and would refuse the whole script.
 */
const BACK_RX =
  /(?:^|[^\p{L}\d])(zur(ü|ue)ck(kehren)?|schlie(ß|ss)en|abbrechen|weiter ?spielen|weiterfahren|fortsetzen|nein)(?![\p{L}\d])|^\s*[✕×x←]\s*$/iu

/** Only their beginning counts: "Okay" and "Los geht’s" mean the same. */
const OK_RX =
  /^[^\p{L}\d]*(los|ok|weiter|start|spielen|fertig|bestätigen|übernehmen|ja|annehmen|auswählen|eröffnen|verstanden|alles klar)/iu

const DONE_RX = /^[^\p{L}\d]*fertig[^\p{L}\d]*$/iu

export const leadsBack = (text: string): boolean => BACK_RX.test(text)

export const leadsOn = (text: string): boolean => OK_RX.test(text)

export const meansDone = (text: string): boolean => DONE_RX.test(text)

export const textOf = (element: Element): string => element.textContent?.trim() ?? ''

/** Its text, or the name that it has for screen readers. */
export const wordsOf = (element: Element): string =>
  textOf(element) || element.getAttribute('aria-label')?.trim() || ''

/** Everything that names it, in sight or not. */
export const allWordsOf = (element: Element): string =>
  [element.textContent, element.getAttribute('aria-label'), element.getAttribute('title')]
    .filter(Boolean)
    .join(' ')
    .trim()
