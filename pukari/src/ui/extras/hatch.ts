/** An egg has been carried long enough. */

import { hatch } from '../../logic/daycare.ts'
import { species } from '../../logic/monster.ts'
import type { Egg } from '../../logic/save.ts'
import type { Game } from '../game.ts'

const MAX_NICK = 14

export async function hatchScene(game: Game, egg: Egg): Promise<void> {
  const { ui, save, audio, rng, world } = game
  audio.sfx('evolve')
  await ui.say(['Oh? Das Ei bewegt sich …', '… es knackt …'])
  const young = hatch(save, egg, rng)
  if (!young) return
  // before anything is said: the egg is gone
  game.saveNow(true)
  audio.sfx('item')
  const { name } = species(young)
  const boxed = save.team.includes(young) ? '' : ' (Dein Team ist voll – es wartet im Lager.)'
  await ui.say(`${name} ist geschlüpft!${young.shiny ? ' Es schillert! ✨' : ''}${boxed}`)
  const question = `Möchtest du ${name} einen Spitznamen geben?`
  if ((await ui.ask(question, ['Ja', 'Nein'], { cancelIndex: 1 })) === 0) {
    const nick = (await ui.textEntry({ title: `Spitzname für ${name}`, max: MAX_NICK }))?.trim()
    if (nick) young.nick = nick
  }
  world.refreshFollower()
  game.saveNow(true)
}
