/** A person beside the fight. */
import type { Figure } from '../../engine/characters.ts'

/** What a battle asks of a trainer; a player who rides stays seated and answers nothing of it. */
export type Actor = Pick<Figure, 'root' | 'play' | 'hold' | 'setTalking'>
