/** The radio's achievements as one block of markup that any page can hold. */
import { counted } from '../shared/counted.ts'
import { type Html, html } from '../shared/html.ts'
import { RANKS } from './definitions.ts'
import type { RadioAchievementItem, RadioEvaluation } from './evaluate.ts'

export function view(evaluation: RadioEvaluation): string {
  const { items, points, rank, rankIndex, nextRank, toNext, rankPct, done, total } = evaluation
  const ahead = nextRank
    ? html`Noch ${counted(toNext, 'Punkt', 'Punkte')} bis „${nextRank}“`
    : html`Höchster Rang erreicht – du bist eine Fuchs-Legende!`
  const categories = [...new Set(items.map(({ cat }) => cat))].map(
    cat =>
      html`<h2>${cat}</h2><div class="sde-grid">${items.filter(item => item.cat === cat).map(card)}</div>`,
  )
  return html`<div class="sde">
    <p class="sde-k">SANDORIX RADIO</p>
    <h1>Radio-Erfolge 🦊</h1>
    <div class="sde-hero"><span class="sde-fox" aria-hidden="true">🦊</span><div>
      <b>${rank}</b>
      <small>Rang ${rankIndex} von ${RANKS.length} · ${counted(points, 'Punkt', 'Punkte')} · ${done} von ${total} Stufen</small>
      <div class="sde-bar" role="progressbar" aria-label="Fortschritt zum nächsten Rang" aria-valuemin="0" aria-valuemax="100" aria-valuenow="${rankPct}"><i style="width:${rankPct}%"></i></div>
      <small>${ahead}</small>
    </div></div>
    ${categories}
    <p class="sde-note">Die Erfolge zählen auf allen deinen Geräten zusammen (Hörzeit, Tage, Favoriten, Songs …). Gezählt wird nur, solange du angemeldet bist.</p>
  </div>`.markup
}

function card(item: RadioAchievementItem): Html {
  const { icon, title, level, levels, name, desc, next, pct, reached, nextName } = item
  const state = level > 0 ? html`Stufe ${level}/${levels} · ${name}` : html`noch nicht freigeschaltet`
  const stages = Array.from({ length: levels }, (_, i) =>
    i < level ? html`<i class="on"></i>` : html`<i></i>`,
  )
  const ahead =
    next === null
      ? html`<small>✔ Alle Stufen geschafft</small>`
      : html`<div class="sde-bar"><i style="width:${pct}%"></i></div><small>${reached} · nächste Stufe: ${nextName}</small>`
  return html`<article class="sde-card${level > 0 ? '' : ' off'}">
    <div class="sde-top"><span class="sde-ic">${icon}</span><div><b>${title}</b><small>${state}</small></div></div>
    <div class="sde-st" aria-hidden="true">${stages}</div>
    <small>${desc}</small>
    ${ahead}
  </article>`
}

const STYLES = `
  .sde { max-width: 1100px; margin: 0 auto; padding: clamp(12px, 3vw, 32px); color: var(--text, #f2f0fb); }
  .sde-k { margin: 0; color: var(--primary, #8ecbff); font-size: .8rem; font-weight: 700; letter-spacing: .16em; }
  .sde h1 { margin: 4px 0 18px; font-size: clamp(1.7rem, 1.2rem + 2.4vw, 2.6rem); line-height: 1.15; }
  .sde h2 { margin: 26px 0 10px; }
  .sde small { display: block; opacity: .82; }
  .sde-hero { display: flex; flex-wrap: wrap; align-items: center; gap: 18px; padding: 20px; border-radius: 20px;
    background: linear-gradient(120deg, rgb(124 92 246 / .28), rgb(34 190 220 / .2)); }
  .sde-hero > div { flex: 1; min-width: 220px; }
  .sde-hero b { font-size: 1.5rem; }
  .sde-fox { font-size: 64px; line-height: 1; }
  .sde-bar { height: 6px; margin: 8px 0; border-radius: 5px; background: rgb(255 255 255 / .14); overflow: hidden; }
  .sde-hero .sde-bar { height: 10px; }
  .sde-bar i, .sde-st .on { background: linear-gradient(90deg, #9a6bff, #38cfe6); }
  .sde-bar i { display: block; min-width: 3px; height: 100%; border-radius: inherit; }
  .sde-grid { display: grid; grid-template-columns: repeat(auto-fill, minmax(min(240px, 100%), 1fr)); gap: 12px; }
  .sde-card { padding: 14px; border: 1px solid rgb(255 255 255 / .12); border-radius: 16px; background: rgb(255 255 255 / .06); }
  .sde-card.off { opacity: .62; }
  .sde-top { display: flex; align-items: center; gap: 12px; }
  .sde-ic { display: grid; flex: none; place-items: center; width: 44px; height: 44px; border-radius: 12px;
    background: rgb(255 255 255 / .1); font-size: 1.5rem; }
  .sde-st { display: flex; gap: 4px; margin: 10px 0 8px; }
  .sde-st i { width: 18px; height: 6px; border-radius: 3px; background: rgb(255 255 255 / .16); }
  .sde-note { margin-top: 26px; font-size: .88rem; opacity: .75; }
  .sde-toast { position: fixed; bottom: 96px; left: 50%; z-index: 2147483000; max-width: min(420px, 92vw); padding: 12px 18px;
    border-radius: 14px; background: #12151c; color: #f2f4f9; transform: translateX(-50%); }
`

/** Puts the looks on the page once. */
export function addCss(id: string, textContent: string): void {
  if (!document.getElementById(id))
    document.head.append(Object.assign(document.createElement('style'), { id, textContent }))
}

export const css = (): void => addCss('sdx-re-css', STYLES)
