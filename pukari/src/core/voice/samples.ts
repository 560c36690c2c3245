/** What the options screen lets the player hear. */
export const samples = [
  {
    who: 'Professor Ulme',
    text: 'Willkommen in meinem Labor! Bereit für dein erstes Pukari?',
    mood: 'happy',
  },
  { who: 'Rivale Rian', text: 'Ha! Diesmal schlage ich dich, wetten?', mood: 'happy' },
  { who: 'Kommandantin Varga', text: 'Die Schattengilde lässt sich nicht aufhalten.', mood: 'angry' },
  { who: 'Arenaleitung Perla', text: 'Zeig mir, wie stark deine Pukaris sind!', mood: 'talk' },
  { who: 'Wirtin Ilse', text: 'Setz dich, Kind, die Suppe ist gleich fertig.', mood: 'happy' },
  { who: 'Pia', text: 'Guck mal, da hinten im Gras hat was geraschelt!', mood: 'surprised' },
  { who: 'Forschungscomputer', text: 'Daten gespeichert. Pukaribuch aktualisiert.', mood: 'talk' },
] as const
