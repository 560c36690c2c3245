/** People in the scenes of the story: how they speak, and how they leave. */
import type { DialogueLine, Mood } from '../data/story.ts'
import type { Figure, TalkMood } from '../engine/characters/figure.ts'
import { freeFigure } from '../engine/dispose.ts'
import type { Spot } from '../logic/layout.ts'
import type { Game } from './base.ts'
import type { Npc } from './world/npc.ts'

const GESTURES: Readonly<Record<Mood, TalkMood>> = {
  talk: 'talk',
  happy: 'happy',
  worried: 'sad',
  sad: 'sad',
  angry: 'angry',
  surprised: 'surprised',
}

type Speaker = { ch: Figure } | null | undefined

/**
 * Speaks the lines one after another. `speaker` is who gestures, or finds out who does; it is asked anew for each
 * line, since a lost battle takes everybody away.
 */
export async function speak(
  { ui, world }: Game,
  lines: readonly (string | DialogueLine)[],
  speaker?: Speaker | ((who: string) => Speaker),
  options: { guild?: boolean } = {},
): Promise<void> {
  const { talk } = world.cam
  try {
    for (const line of lines) {
      const { who = '', mood = 'talk' } = typeof line === 'string' ? { who: '' } : line
      const figure = (typeof speaker === 'function' ? speaker(who) : speaker)?.ch
      if (who) figure?.setTalking(true, GESTURES[mood])
      // what a narrator says in between is about those who are seen
      if (figure) talk.speaker = figure
      try {
        await ui.say([line], options)
      } finally {
        figure?.setTalking(false)
      }
    }
  } finally {
    talk.speaker = null
  }
}

/**
 * Finds out who gestures by the name beside the line: the nearest who is called so. Of two who speak for each other
 * each is meant.
 */
export const figureOf =
  ({ world }: Game) =>
  (who: string): Npc | null => {
    const called = world.npcs.filter(({ name }) => name && (who.includes(name) || name.includes(who)))
    const away = ({ ch }: Npc) => ch.root.position.distanceTo(world.player!.root.position)
    return called.sort((a, b) => away(a) - away(b))[0] ?? null
  }

/** Whether the figure still stands in the world. */
export const present = ({ world }: Game, npc: Npc | null | undefined): npc is Npc =>
  npc !== null && npc !== undefined && world.npcs.includes(npc)

export function dismiss({ world }: Game, npc: Npc): void {
  const at = world.npcs.indexOf(npc)
  if (at < 0) return
  world.npcs.splice(at, 1)
  freeFigure(npc.ch)
}

/** It is gone once it has arrived. */
export function walkOff(game: Game, npc: Npc, { x, z }: Spot, speed: number): void {
  if (!present(game, npc)) return
  npc.facePlayer = false
  npc.walkTo = { x, z, speed, done: () => dismiss(game, npc) }
}

/** Walks there; settles on arrival, or when the figure is taken away meanwhile. */
export function walkThere(game: Game, npc: Npc, { x, z }: Spot, speed: number): Promise<void> {
  return new Promise(done => {
    const watch = setInterval(() => {
      if (!present(game, npc)) arrive()
    }, 500)
    const arrive = () => {
      clearInterval(watch)
      done()
    }
    npc.walkTo = { x, z, speed, done: arrive }
  })
}

/** Where the player stands and looks. */
export function stance({ world }: Game): { x: number; z: number; ry: number } {
  const { position, rotation } = world.player!.root
  return { x: position.x, z: position.z, ry: rotation.y }
}

/** 1 when the companion stands to the player's left, else −1. */
export function companionSide({ world }: Game): 1 | -1 {
  const { follower, player } = world
  if (!follower || !player) return 1
  const { x, z } = follower.c.root.position
  const { position, rotation } = player.root
  return Math.sin(Math.atan2(x - position.x, z - position.z) - rotation.y) > 0 ? 1 : -1
}

/** A point `metres` before somebody. */
export const ahead = ({ x, z, ry }: { x: number; z: number; ry: number }, metres: number): Spot => ({
  x: x + metres * Math.sin(ry),
  z: z + metres * Math.cos(ry),
})
