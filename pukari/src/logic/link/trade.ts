/** Exchanges creatures between two players. */
import type { Monster } from '../monster.ts'
import { type Refusal, type RuleResult, refuse } from '../rule.ts'
import type { Save } from '../save.ts'
import { nameOf } from './creature.ts'

export function canOffer({ team, box }: Save, m: Monster | null | undefined): RuleResult {
  if (!m) return refuse('Kein Pukari gewählt.')
  if (!team.includes(m) && !box.includes(m)) return refuse('Dieses Pukari gehört nicht (mehr) dir.')
  if (team.includes(m) && team.length === 1) {
    return refuse('Dein letztes Pukari im Team kannst du nicht tauschen.')
  }
  return { ok: true, text: '' }
}

export interface Trade extends RuleResult {
  ok: true
  /** Else the newcomer is in the box. */
  inTeam: boolean
}

/** Both devices do this once both players agreed. The newcomer takes the place of the one that leaves. */
export function applyTrade(
  save: Save,
  mine: Monster | null | undefined,
  theirs: Monster | null | undefined,
): Trade | Refusal {
  const offer = canOffer(save, mine)
  if (!offer.ok || !mine || !theirs) return refuse(offer.text || 'Tausch fehlgeschlagen.')
  const inTeam = save.team.includes(mine)
  const home = inTeam ? save.team : save.box
  home[home.indexOf(mine)] = theirs
  if (save.companion === mine.uid) save.companion = null
  save.dex[theirs.id] = 2
  save.stats.trades = (save.stats.trades ?? 0) + 1
  const text = `${nameOf(theirs)} ist jetzt bei dir im ${inTeam ? 'Team' : 'Lager'}.`
  return { ok: true, inTeam, text }
}
