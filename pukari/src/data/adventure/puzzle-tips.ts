/** Hints for those who are stuck at a puzzle. */
import type { PuzzleKind } from '../regions.ts'

/** The second and third hint at a puzzle. The first is the region's own. */
export const PUZZLE_TIPS: Readonly<Record<PuzzleKind, readonly [string, string]>> = {
  runes: [
    'Sieh dir alle Wandbilder an und merk dir die Zeichen der Reihe nach.',
    'Zu jedem Runenstein gehört genau ein Bild. Dreh den Stein, bis Farbe und Form zusammenpassen.',
  ],
  switches: [
    'Wer eine Laterne schaltet, schaltet ihre direkten Nachbarn gleich mit.',
    'Geh von einem Ende zum anderen und, wenn es sein muss, wieder zurück. Ist eine Laterne dunkel, schalte immer die nächste daneben.',
  ],
  plates: [
    'Schieb einen Block nur, wenn hinter ihm noch Platz ist. Zurückziehen kannst du ihn nicht.',
    'Verschoben? Der Rücksetzhebel stellt alles wieder auf Anfang. Plan dann zuerst den Block, der den weitesten Weg hat.',
  ],
  order: [
    'Hinter jeder Platte stehen Punkte. Zähl sie, bevor du losläufst.',
    'Betritt die Platten von der kleinsten Zahl zur größten. Nach einem falschen Schritt geht es von vorn los.',
  ],
  maze: [
    'Leuchtende Blätter zeigen dir an den Abzweigungen den richtigen Weg.',
    'Bleib dicht bei den leuchtenden Blättern. In einer Sackgasse hängt nie eines.',
  ],
  crystals: [
    'Ein Spiegel lenkt das Licht um 90 Grad ab, wie eine scharfe Kurve.',
    'Folge dem Strahl von der Quelle an. Dreh den ersten Spiegel, auf den er trifft, dann den nächsten, bis er ankommt.',
  ],
  ice: [
    'Eis rutscht, bis es irgendwo anstößt. Benutz die Felsen als Bremse.',
    'Mit dem Rücksetzhebel fängst du neu an. Schieb zuerst die Blöcke, die geradewegs auf eine Platte rutschen.',
  ],
}
