/** Where the player chooses name and figure, at first and at the wardrobe. */
import type { Player } from '../../logic/save.ts'
import type { CreatorResult, Game } from '../game.ts'
import { openLive } from '../live-screen.ts'
import { panel } from '../panel.ts'
import { showPlayer } from '../self-portrait.ts'
import { type Children, h } from '../ui.ts'
import {
  type Draft,
  finished,
  type Kind,
  kindOf,
  startDraft,
  withGender,
  withKind,
  withName,
} from './draft.ts'
import { GENDERS, type Row, rowsFor } from './looks.ts'

export interface CreatorOptions {
  mode?: 'new' | 'upgrade' | 'wardrobe'
  player?: Pick<Player, 'name' | 'gender' | 'look'> | undefined
}

const KINDS: readonly (readonly [kind: Kind, label: string])[] = [
  ['trainer', '🎒 Trainer'],
  ['classic', 'Klassisch'],
  ['fenro', '🦊 Fenro'],
]

const FENRO =
  'Fenro, der Fuchs-Abenteurer: grüner Schal, Lederweste, Schwert auf dem Rücken. Er reist als Pukari-Abenteurer durch die 16 Regionen – und in Sonnenhain wartet etwas, das genauso aussieht wie er …'

/** Who the player is, with a live figure. Only the wardrobe can be left without an answer. */
export function creatorScreen(
  game: Game,
  { mode = 'new', player }: CreatorOptions = {},
): Promise<CreatorResult | null> {
  const { ui, preview } = game
  const wardrobe = mode === 'wardrobe'
  // it keeps its canvas while everything around it is built anew
  const view = h('div#creatorview.view')
  let draft = startDraft(player)
  let result: CreatorResult | null = null

  const screen = openLive(ui, draw, {
    onBack: wardrobe ? () => screen.close() : undefined,
    onDraw() {
      preview.attach(view)
      showPlayer(preview, draft.look)
    },
    onClose: () => preview.detach(),
  })
  return screen.closed.then(() => result)

  function draw(): HTMLElement {
    return panel(
      game,
      wardrobe ? 'Kleiderschrank' : 'Wer bist du?',
      [view, h('div.scroll', null, [h('p.note', null, note()), controls()]), buttons()],
      {
        class: 'creator',
        close: wardrobe && 'Abbrechen',
        hints: wardrobe
          ? [
              ['confirm', 'Wählen'],
              ['back', 'Abbrechen'],
            ]
          : [['confirm', 'Wählen']],
      },
    )
  }

  function note(): Children {
    if (wardrobe) return 'Zieh dich um, wie du willst. Deine Pukaris erkennen dich trotzdem!'
    const hasOutfit = kindOf(draft.look) !== 'fenro'
    return [
      'Wähle, wer du bist, und gib dir einen Namen. ',
      // it keeps its place, so that no row moves under the finger that chooses
      h('span', { class: !hasOutfit && 'unseen' }, 'Danach kannst du dein Abenteuer-Outfit anpassen.'),
    ]
  }

  function controls(): Children {
    const kind = kindOf(draft.look)
    return [
      line(
        'Figur',
        KINDS.map(([id, label]) => chip(`kind-${id}`, label, id === kind, () => withKind(draft, id))),
      ),
      !wardrobe && line('Name', nameChip()),
      kind !== 'fenro' &&
        line(
          'Ich bin',
          GENDERS.map(([id, label]) =>
            chip(`gender-${id}`, label, id === draft.gender, () =>
              withGender(draft, id, { wardrobe, named: Boolean(player?.name) }),
            ),
          ),
        ),
      kind === 'fenro' ? h('p.note', null, FENRO) : rowsFor(draft).map(optionRow),
    ]
  }

  /** Below what scrolls: the way on is always in view. */
  function buttons(): HTMLElement {
    return h('div.buttons.finish', null, [
      wardrobe &&
        h('button.button.quiet.focusable', { type: 'button', onclick: () => screen.close() }, 'Abbrechen'),
      h(
        'button.button.primary.focusable',
        { type: 'button', onclick: finish },
        wardrobe ? '✓ Fertig' : '✓ So starte ich!',
      ),
    ])
  }

  function chip(key: string, label: string, on: boolean, change: () => Draft): HTMLElement {
    const first = on && key.startsWith('gender-')
    return h(
      'button.chip.focusable',
      {
        type: 'button',
        class: on && 'on',
        'aria-pressed': String(on),
        dataset: { key, ...(first && { autofocus: '' }) },
        onclick: () => apply(key, change()),
      },
      label,
    )
  }

  function apply(key: string, changed: Draft): void {
    if (changed === draft) return
    draft = changed
    screen.redraw(key)
  }

  function nameChip(): HTMLElement {
    const rename = async () => {
      const name = await ui.textEntry({
        title: 'Dein Name',
        value: draft.name,
        max: 12,
        placeholder: 'Dein Name',
      })
      if (name !== null) apply('name', withName(draft, name))
    }
    return h(
      'button.chip.focusable',
      { type: 'button', dataset: { key: 'name' }, onclick: rename },
      `✎ ${draft.name || 'Dein Name'}`,
    )
  }

  function optionRow(row: Row): HTMLElement {
    if ('heading' in row) return h('h3', null, row.heading)
    const { label, field, options } = row
    const chosen = (draft.look as Readonly<Record<string, unknown>>)[field] ?? null
    return line(
      label,
      options.map(({ value, name, colour }, i) => {
        const key = `${field}-${i}`
        const change = () => ({ ...draft, look: { ...draft.look, [field]: value } as Draft['look'] })
        if (name !== undefined) return chip(key, name, value === chosen, change)
        return h('button.swatch.focusable', {
          type: 'button',
          class: [value === chosen && 'on', colour === null && 'none'].filter(Boolean).join(' '),
          'aria-label': label,
          'aria-pressed': String(value === chosen),
          style: colour === null ? null : { '--colour': `#${colour.toString(16).padStart(6, '0')}` },
          dataset: { key },
          onclick: () => apply(key, change()),
        })
      }),
    )
  }

  function finish(): void {
    result = finished(draft)
    screen.close()
  }
}

const line = (label: string, controls: Children): HTMLElement =>
  h('div.option', null, [h('span.label', null, label), h('div.choices-line', null, controls)])
