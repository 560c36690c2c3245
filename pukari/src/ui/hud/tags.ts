/** Name tags over the wild creatures near the player. */
import { own } from '../../core/lookup.ts'
import { SPECIES } from '../../data/species.ts'
import type { Game } from '../game.ts'
import { h } from '../ui.ts'

type Wild = Game['world']['wild'][number]

const MOST = 3
/** Metres. */
const SIGHT = 15
const CLEAR = 11
const ABOVE = 0.6
const USUAL_TOP = 1.2
/** Of the screen's half width and height. */
const MARGIN = 1.1

interface Tag {
  el: HTMLElement
  key: string
}

export function createTags(): { el: HTMLElement; update(game: Game, visible: boolean): void } {
  const el = h('div.wtags', { 'aria-hidden': 'true' })
  const tags: Tag[] = []
  let point: THREE.Vector3 | undefined
  return {
    el,
    update(game, visible) {
      const near = visible ? nearest(game) : []
      while (tags.length < near.length) {
        const tag = { el: h('div.wtag.hidden'), key: '' }
        tags.push(tag)
        el.append(tag.el)
      }
      tags.forEach((tag, i) => {
        const one = near[i]
        point ??= game.world.camera?.position.clone()
        const seen = one !== undefined && point !== undefined && project(game, one.wild, point)
        tag.el.classList.toggle('hidden', !seen)
        if (!seen) return
        write(tag, one.wild, game.save.dex[one.wild.id] ?? 0)
        const { style } = tag.el
        style.left = `${(50 * (1 + point!.x)).toFixed(2)}%`
        style.top = `${(50 * (1 - point!.y)).toFixed(2)}%`
        style.opacity = one.distance > CLEAR ? ((SIGHT - one.distance) / (SIGHT - CLEAR)).toFixed(2) : ''
      })
    },
  }
}

function nearest({ world, busy, ui }: Game): { wild: Wild; distance: number }[] {
  if (busy || ui.blocking || world.current?.type !== 'region' || !world.player) return []
  const { x, z } = world.player.root.position
  const near = []
  for (const wild of world.wild) {
    const { position, visible } = wild.c.root
    if (!visible) continue
    const distance = Math.hypot(position.x - x, position.z - z)
    if (distance < SIGHT) near.push({ wild, distance })
  }
  return near.sort((a, b) => a.distance - b.distance).slice(0, MOST)
}

/** Whether the place over the creature's head can be seen; `point` is then where on the screen. */
function project({ world }: Game, { c }: Wild, point: THREE.Vector3): boolean {
  const { position, scale } = c.root
  point.copy(position)
  point.y += (c.bodyTop ?? USUAL_TOP) * scale.y + ABOVE
  point.project(world.camera)
  return point.z <= 1 && Math.abs(point.x) <= MARGIN && Math.abs(point.y) <= MARGIN
}

function write(tag: Tag, { id, lv, g }: Wild, dex: number): void {
  const key = [id, lv, g, dex].join()
  if (key === tag.key) return
  tag.key = key
  const badge = dex === 2 ? h('i.cg', null, '◉') : h('i', { class: g }, g === 'w' ? '♀' : '♂')
  tag.el.replaceChildren(
    h('b', null, `Lv. ${lv}`),
    badge,
    h('span', null, dex > 0 ? (own(SPECIES, id)?.name ?? '???') : '???'),
  )
}
