/** Achievements for listening to the radio, for the radio's app and for this site alike. */
import { DEFS, RANKS } from './radio-erfolge/definitions.ts'
import { evaluate, type RadioEvaluation } from './radio-erfolge/evaluate.ts'
import { fetchArticles, fetchDoc } from './radio-erfolge/portal.ts'
import { statsFromDoc } from './radio-erfolge/stats.ts'
import { css, view } from './radio-erfolge/view.ts'
import { unpackText } from './velmora-cloud/document.ts'

async function load(token: string): Promise<RadioEvaluation> {
  const [document, counts] = await Promise.all([fetchDoc(token), fetchArticles(token)])
  return evaluate(statsFromDoc(document, counts))
}

const script = {
  evaluate,
  DEFS,
  RANKS,
  statsFromDoc,
  load,
  fetchDoc,
  fetchArticles,
  ungz: async (text: string): Promise<string> => unpackText(text),
  html: view,
  css,
}

declare global {
  var SDXErfolge: typeof script | undefined
}

globalThis.SDXErfolge = script
