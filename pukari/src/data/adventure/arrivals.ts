/**
 * What the narrator says when a region is reached for the first time; the index is the region id. The
 * adventure starts in the first region, so nobody arrives there.
 */
// biome-ignore format: one region a line
export const ARRIVALS: readonly string[] = [
  '',
  'Es riecht nach Salz und gebrannten Mandeln. Im Hafen schaukeln die Boote. Nur eines liegt tief im Wasser, bis zum Rand voll mit Netzen, und keines davon ist für Fische.',
  'Drei Windräder drehen sich, und dir stehen die Haare zu Berge. Hinter dem letzten Hügel blitzt es violett. Der Himmel ist blau.',
  'Blütenblätter sinken herab, als hätten sie heute nichts anderes vor. Zwischen den Kirschbäumen kichert jemand. Du machst einen Schritt, und es wird still. Wer hier wohnt, hat vor Kurzem das Fürchten gelernt.',
  'Das Moos schluckt deine Schritte, das Blätterdach schluckt die Sonne. In den Astgabeln sitzen Nester, ordentlich gebaut und weich gepolstert. Eine Feder liegt noch darin. Sonst nichts.',
  'Der Wind packt dich am Kragen und will wissen, wer du bist. Tief unten wirft sich das Meer gegen den Fels. An der Klippe baumeln Seile, und jedes endet genau vor einem Nest.',
  'Der Boden ist warm wie ein Brot aus dem Ofen. In Essenfeld hämmern die Schmiede, und der Glutkegel summt dazu. Keiner in der Stadt kennt das Lied.',
  'Hier ist die Nacht zu Hause, und sie hat aufgeräumt: kein Wölkchen, nur Sterne. Sechzehn davon sind größer als der Rest. Einer blinzelt, als hätte er etwas im Auge.',
  'Der Nebel reicht dir bis zur Nase und riecht nach nassem Laub. Laternen zeigen dir den Steg, eine nach der anderen. Dann kommt eine Lücke. Hier hat jemand ein Licht mitgenommen.',
  'Schnee fällt, und die Welt hält den Mund. Dein Atem malt kleine Wolken. Ganz hinten im Tal beißt sich etwas durchs Eis, Zahn um Zahn.',
  'Im Weltenbaum wohnen die Leute übereinander, und wer ganz oben klingeln will, muss schwindelfrei sein. Gleich nebenan schimpft jemand, sehr laut und sehr schön betont.',
  'Die Steppe ist flach wie ein Trommelfell, und der Donner übt darauf. Durchs trockene Gras laufen Kabel, dick wie Schlangen. Sie führen alle nach Norden.',
  'Dein Spiegelbild begleitet dich, in jedem Kristall einmal. Es winkt, wenn du winkst. Tief im Berg schimmert es hell durch den Stein. Kristalle brauchen tausend Jahre zum Wachsen. Dieser Schimmer ist seit gestern da.',
  'Das Meer ist fortgegangen und hat den Mond auf dem Sand liegen lassen. Eine Spur führt hinaus ins Watt, daneben tapsen kleine Pfoten. Dahinter kommen Stiefel. Viele.',
  'Es ist so heiß, dass sogar die Schatten Schatten suchen. Über dem Sonnentempel zieht etwas Brennendes seine Kreise. Von weiter unten ruft ein Mann um Hilfe und entschuldigt sich gleich für die Störung.',
  'Hier hört die Straße auf, und die Wolken fangen an. Sie tragen dich. Nur nicht zu lange überlegen! Hinter der letzten Brücke ragt der Sternengipfel auf, und oben brennt ein violettes Licht, das nie schlafen geht.',
]
