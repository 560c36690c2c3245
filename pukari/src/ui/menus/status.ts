/** All about one creature of the team. */
import { own } from '../../core/lookup.ts'
import { ITEMS } from '../../data/items.ts'
import type { StagedStat } from '../../data/moves.ts'
import { SPECIES, type SpeciesId } from '../../data/species.ts'
import { calledName } from '../../logic/called.ts'
import {
  describeEvolution,
  evolutionChain,
  type Monster,
  maxHp,
  maxPP,
  species,
  statOf,
  xpToNext,
} from '../../logic/monster.ts'
import type { Save } from '../../logic/save.ts'
import { abilityOf, natureOf } from '../../logic/traits.ts'
import type { Game } from '../game.ts'
import { openLive } from '../live-screen.ts'
import { panel } from '../panel.ts'
import { type Children, h, hpBar, typeBadge } from '../ui.ts'
import { openHeldPicker } from './held-picker.ts'
import { moveLine } from './move-line.ts'
import { openMoveManager } from './move-manager.ts'
import { button, row } from './parts.ts'

export const STAT_LABELS: Readonly<Record<StagedStat, string>> = {
  atk: 'Angriff',
  def: 'Verteidigung',
  speed: 'Initiative',
}

const STATS = Object.keys(STAT_LABELS) as StagedStat[]
/** The value that fills a bar. */
const FULL_STAT = 220
const NICK_LENGTH = 14

/** `after` runs when the page closes. */
export function openStatus(game: Game, m: Monster, after: () => void = () => {}): void {
  const { ui, save, preview } = game
  const view = h('div#statusview.view')
  const screen = openLive(ui, () => panel(game, `${calledName(m)} · Lv ${m.lv}`, body()), {
    onBack: () => screen.close(),
    onClose() {
      preview.detach()
      after()
    },
    onDraw() {
      preview.attach(view)
      preview.showCreature(m.id, { shiny: m.shiny === true })
    },
  })

  function body(): Children {
    const { type, type2 } = species(m)
    const stage = describeEvolution(m.id)
    return h('div.two.creature', null, [
      h('div', null, [view, h('div.badges', null, [typeBadge(type), typeBadge(type2)]), actions()]),
      h('div', null, [
        statTable(m),
        h('div.list', null, [
          row(natureRow(m)),
          row({ title: `Fähigkeit: ${abilityOf(m.id).name}`, text: abilityOf(m.id).text }),
          m.ot &&
            row({ title: `🌐 Ertauscht von ${m.ot}`, text: 'Kam über einen Online-Tausch in dein Team.' }),
          row({
            title: `🎒 Trägt: ${own(ITEMS, m.held)?.name ?? 'nichts'}`,
            text:
              own(ITEMS, m.held)?.desc ??
              'Gib deinem Pukari eine Beere oder ein Band – es wirkt im Kampf von selbst.',
            end: 'Ändern',
            onclick: () => openHeldPicker(game, m, () => screen.redraw('held')),
            key: 'held',
          }),
        ]),
        h('h3', null, 'Attacken'),
        h(
          'div.list',
          null,
          m.moves.map(({ id, pp }) =>
            h('div.row', null, [moveLine(id), h('div.end', null, `${pp}/${maxPP(id)} AP`)]),
          ),
        ),
        h('h3', null, 'Entwicklung'),
        h('p', null, evolutionLine(save, m.id, '  →  ', m.id)),
        h('p.muted', null, stage ? `Nächste Stufe: ${stage}` : 'Letzte Entwicklungsstufe.'),
      ]),
    ])
  }

  function actions(): HTMLElement {
    const companion = save.companion === m.uid
    return h('div.buttons', null, [
      button('An die Spitze', lead, { dataset: { key: 'lead' } }),
      button(companion ? '🐾 Begleiter (aktiv)' : '🐾 Als Begleiter', follow, {
        class: companion && 'on',
        'aria-pressed': String(companion),
        dataset: { key: 'companion' },
      }),
      button('Attacken verwalten', () => openMoveManager(game, m, () => screen.redraw('moves')), {
        dataset: { key: 'moves' },
      }),
      button('Spitzname', nickname, { dataset: { key: 'nick' } }),
    ])
  }

  function lead(): void {
    const at = save.team.indexOf(m)
    if (at <= 0) return
    save.team.splice(at, 1)
    save.team.unshift(m)
    game.world.refreshFollower()
    ui.toast(`${calledName(m)} führt jetzt das Team an.`)
  }

  function follow(): void {
    const chosen = save.companion !== m.uid
    save.companion = chosen ? m.uid : null
    game.world.refreshFollower()
    ui.toast(
      chosen ? `${calledName(m)} ist jetzt dein Begleiter.` : 'Begleiter: erstes Pukari im Team.',
      '🐾',
    )
    screen.redraw('companion')
  }

  async function nickname(): Promise<void> {
    const nick = await ui.textEntry({
      title: `Spitzname für ${species(m).name}`,
      value: m.nick,
      max: NICK_LENGTH,
      placeholder: 'leer = kein Spitzname',
    })
    if (nick === null) return
    if (nick) m.nick = nick
    else delete m.nick
    ui.toast('Gespeichert')
    screen.redraw('nick')
  }
}

function statTable(m: Monster): HTMLElement {
  const max = maxHp(m)
  const need = xpToNext(m.lv)
  return h('table.stats', null, [
    statRow('KP', hpBar(m.hp, max), `${m.hp}/${max}`),
    STATS.map(stat => {
      const value = statOf(m, stat)
      return statRow(STAT_LABELS[stat], hpBar(value, FULL_STAT, 'plain'), value)
    }),
    statRow('EP', hpBar(m.xp, need, 'xp'), `${m.xp}/${need}`),
  ])
}

export const statRow = (label: string, bar: HTMLElement, value: string | number): HTMLElement =>
  h('tr', null, [h('th', null, label), h('td.wide', null, bar), h('td', null, value)])

function natureRow(m: Monster): { title: string; text: string } {
  const { name, up, down } = natureOf(m)
  return {
    title: `Wesen: ${name}${m.shiny ? '  ✨ schillernd' : ''}`,
    text: up && down ? `${STAT_LABELS[up]} +10 %, ${STAT_LABELS[down]} −10 %` : 'Keine Wertänderung',
  }
}

/** Stages that the player has never met stay a secret. */
export function evolutionLine({ dex }: Save, id: SpeciesId, arrow: string, own_?: SpeciesId): string {
  return evolutionChain(id)
    .map(stage => (stage === own_ ? '▶ ' : '') + (own(dex, stage) ? SPECIES[stage].name : '???'))
    .join(arrow)
}
