/** What the game tells while it loads. */

export const LOAD_TIPS: readonly string[] = [
  'Tipp: Wasser löscht Feuer, Feuer verbrennt Pflanzen, Pflanzen trinken Wasser. Der passende Typ trifft doppelt so hart.',
  'Tipp: Wo das Gras hoch steht und sich etwas bewegt, warten wilde Pukaris.',
  'Tipp: Melde dich im Titelmenü unter „Spielstand sichern“ an. Dann wartet dein Abenteuer auf all deinen Geräten.',
  'Tipp: Scheue Pukaris laufen vor dir weg. Angriffslustige laufen auch, aber auf dich zu.',
  'Tipp: Kein Rätsel ohne Hinweis. Irgendwo in der Nähe steht immer ein Schild, das mehr weiß als du.',
  'Tipp: Im Heilzentrum werden deine Pukaris wieder fit. Das kostet nichts, auch nicht beim zehnten Mal.',
  'Tipp: Unter „Online & Freunde“ im Titelmenü tauschst und kämpfst du mit Freunden. Ein Link oder ein Code genügt.',
]
