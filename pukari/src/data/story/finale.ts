/** How the story ends, and whom it thanks. */
import type { DialogueLine } from './dialogue.ts'

/** The phrase under the game's name. */
export const SUBTITLE = 'Die sechzehn Lichter'

/** After the last trial of the star league. */
// biome-ignore format: one line of dialogue a line
export const LEAGUE_FINALE: readonly DialogueLine[] = [
  { who: 'Sternenmeisterin Lyra', mood: 'happy', text: 'Fünf Prüfungen, sechzehn Siegel und eine ganze Welt voller Freundschaften. Ich habe lange auf diesen Satz gewartet: Vor mir steht der neue Sternenmeister!' },
  { who: 'Professor Ulme', mood: 'happy', text: 'Ich wusste es! Vom ersten Tag an, als du am Podest vor den Kapseln standest! Komm, ich habe Tee gekocht. Er ist noch warm. Das ist mir noch nie passiert!' },
  { who: 'Brix', mood: 'happy', text: 'Schnurrik möchte mit dir gehen. Ich habe ihn nicht geschickt, ehrlich. Er hat das selbst beschlossen und schon gepackt: ein Wollknäuel und meinen besten Schraubenzieher. Aber sonntags kommt er zum Essen, ja?' },
  { who: 'Sternenmeisterin Lyra', mood: 'talk', text: 'Ein Stern ist kein Ort, an dem man ankommt. Man schaut zu ihm hoch und weiß, wohin man als Nächstes geht. Vier uralte Wächter warten auf dich, die Champions wollen eine Revanche, und dein Pukaribuch hat noch leere Seiten.' },
]

/** Shown one at a time. */
export const CREDITS: readonly string[] = [
  `PUKARI – ${SUBTITLE}`,
  'Ein eigenständiges Abenteuer aus der ludovista-Sammlung',
  'Welt, Wesen, Figuren, Musik und Geschichte: eigene Entwicklung',
  '3D-Darstellung: three.js r188 (MIT-Lizenz)',
  'Schrift: Baloo 2 (SIL Open Font License)',
  'Danke fürs Spielen!',
]
