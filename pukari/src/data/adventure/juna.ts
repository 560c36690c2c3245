/** The agent who follows the guild's traces, and the notes that it lost. */

export interface Agent {
  name: string
  /** Said once, before her first request. */
  intro: string
  /** What she reads out; the index is the id of the region where the note was lost. */
  notes: readonly string[]
  /** Said in turn, region by region. */
  thanks: readonly [string, string]
}

/** She hunts the guild by the notes that it loses. Read in order, they tell the commander's own story. */
// biome-ignore format: one note a line
export const JUNA: Agent = {
  name: 'Agentin Juna',
  intro: 'Agentin Juna, Sternenwacht. Ich jage die Schattengilde durch alle Regionen. Weißt du, was mir dabei hilft? Sie verliert überall Zettel! Ich glaube, die haben alle Löcher in den Taschen. Finde einen, und ich erzähle dir, was drinsteht.',
  notes: [
    '„An alle! Ab heute zählen wir jedes Pukari in jeder Region. Auch die, die gerade schlafen. – V.“ Wer so gründlich zählt, hat etwas Großes vor. Oder sehr viel Zeit.',
    '„Kett, hast du die Netze?“ Und darunter: „Ich dachte, du hast die Netze!“ Und ganz unten, sehr ordentlich: „Umkehren. – V.“',
    '„Windpark läuft. Die Energie hat für drei Kristalle gereicht. Alle drei randvoll.“ Sieh an, die Gilde verbraucht die Energie gar nicht. Sie hebt sie auf. Für wann?',
    '„Selma! Du sammelst für die Gilde, nicht für deine Vitrine. Schluss mit den Glitzergeistern! – V.“ Auf der Rückseite steht „Pah!“. Mit Lippenstift.',
    '„Fanggerät, Bauplan. Entworfen von Brix.“ Saubere Zeichnung, leider. Und hier am Rand, winzig klein: „Schnurrik“, mit einem Herzchen. Hm. So sehen Schurken eigentlich nicht aus.',
    '„Neun Jahre lang gemessen. Die Lichter werden jedes Jahr schwächer. Ich habe allen sechzehn Laboren geschrieben, und niemand glaubt mir. Ein Labor hat geantwortet. Mit einem Wandkalender. – V.“ Autsch. Den hätte ich auch nicht vergessen.',
    '„Projekt Lichtspeicher. Alle sechzehn Lichter müssen in die Kristalle, bevor sie ausgehen. – V.“ Lies das noch mal. Die will gar nicht die Pukaris. Die will den Himmel!',
    '„Brix ist zu nett zu den Pukaris. Ab sofort beobachten, aber so, dass er nichts merkt. – V.“ Und darunter, andere Schrift: „Ist gut. Entschuldigung. Brix.“',
    '„Ich war sieben. Im Herbst hatten sie die Pukaris aus dem Dorf gejagt, im Winter ging unser Licht aus. Alles war schwarz. Ich habe gezählt, damit ich nicht weine. – V.“ Das ist aus einem Tagebuch. Das gebe ich ihr zurück, wenn das hier vorbei ist.',
    '„Kälte macht die Kristalle stabil, also bohren wir im Eis. Zieht euch warm an. – V.“ Sie denkt sogar an die Mützen. Ich wünschte, sie wäre einfach nur gemein. Das wäre leichter.',
    '„Verehrte Kommandantin, hiermit kündige ich. Bald. Sobald ich weiß, welchen Hut man dazu trägt. Selma.“ Das ist der siebte Entwurf. Die anderen sechs hat sie auch verloren.',
    '„Lieferschein: 47 Batterien an den Sternengipfel. Nicht werfen!“ Da ist ein Schuhabdruck drauf. Aber siebenundvierzig! Mit einer davon könnte ganz Grollhagen ein Jahr lang Waffeln backen.',
    '„Kristalllager voll. Maschine bereit für den ersten Test. Alle bringen eine Sonnenbrille mit. – V.“ So. Jetzt werde ich nervös. Ich kaue schon auf dem Bleistift. Und es ist nicht mal meiner.',
    '„Brix ist weg. Die Katze auch. Er hat noch eine Kopie seiner Zugangskarte. Findet ihn! – V.“ Nicht, wenn wir ihn zuerst finden. Halt die Augen offen, und sei nett. Er erschrickt leicht.',
    '„Bald bestimme ich, wo es hell ist. Dann muss niemand mehr hoffen. – V.“ Ich lese seit drei Jahren ihre Post. Das ist der traurigste Satz von allen.',
    '„Immer wenn ein Käfig aufgeht, schlägt der Zeiger aus. Ich habe es neunmal geprüft. Was, wenn die Lichter gar nicht sterben? Was, wenn sie nur Vertrauen brauchen? – V.“ Sie weiß es. Irgendwo tief drinnen weiß sie es längst.',
  ],
  thanks: [
    'Danke dir! Ab damit in die Akte. Der Koffer geht schon lange nicht mehr zu.',
    'Gute Augen! An so einem Zettel laufen die meisten einfach vorbei. Ich früher auch.',
  ],
}
