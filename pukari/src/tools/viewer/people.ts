/** People side by side. */
import type { Figure } from '../../engine/characters/figure.ts'
import type { Look } from '../../engine/characters/look.ts'
import { createCharacter, lookForRole, PLAYER_PRESETS } from '../../engine/characters.ts'
import { createCreature, displayScale } from '../../engine/creatures.ts'
import { arrival, layGround, type Stage } from './stage.ts'
// who comes from model files
import '../../engine/models.ts'
import '../../engine/nimbrel.ts'

const { m, w, d } = PLAYER_PRESETS

/** The player's figures from the front and from behind; `fenro` brings the fox hero and his creature. */
export function showPlayers({ scene, camera, moving, info }: Stage, query: URLSearchParams): void {
  const withFenro = Boolean(query.get('fenro'))
  layGround(scene)
  const turnOf = (back: number) => (back ? 0.85 * Math.PI : -0.25)
  for (const back of withFenro ? [0, 1] : []) {
    const fox = createCreature('fenro')
    fox.root.scale.setScalar(displayScale('fenro', 'overworld'))
    fox.root.position.x = (4 + back - 2.5) * 0.95
    fox.root.rotation.y = turnOf(back)
    scene.add(fox.root)
    moving.push(dt => fox.update(dt))
  }
  const looks: Look[] = withFenro ? [m, { fenro: true }] : [m, w, d]
  for (const [i, look] of looks.entries()) {
    for (const back of [0, 1]) {
      const figure = createCharacter(look, { outline: true })
      figure.root.position.x = (2 * i + back - 2.5) * 0.95
      figure.root.rotation.y = turnOf(back)
      scene.add(figure.root)
      moving.push(dt => figure.update(dt))
    }
  }
  camera.position.set(0, 1.15, 3.7)
  camera.lookAt(0, 0.8, 0)
  info.textContent = 'Spielfiguren'
}

// biome-ignore format: a row of people
const ROLES = [
  'forscher', 'haendler', 'trainer', 'reisender', 'kind', 'familie', 'handwerker', 'professor', 'nurse', 'grunt',
  'varga', 'selma', 'brix', 'twin',
]

const POSES: readonly ((figure: Figure) => void)[] = [
  () => {},
  figure => figure.setLocomotion(2),
  figure => figure.setLocomotion(6),
  figure => figure.setTalking(true),
  figure => figure.hold('wave'),
  figure => figure.hold('cheer'),
  figure => figure.hold('throw'),
  figure => figure.hold('defeat'),
]

const COLUMNS = 6

/** The player's figures and one person of each role, in different poses. */
export async function showCharacters({ scene, camera, moving, info }: Stage): Promise<void> {
  layGround(scene)
  const looks: Look[] = [m, w, d, ...ROLES.map((role, i) => lookForRole(role, `N${i}`))]
  const figures = looks.map((look, i) => {
    const figure = createCharacter(look, { outline: true })
    figure.root.position.set(((i % COLUMNS) - 2.5) * 1.6, 0, -Math.floor(i / COLUMNS) * 2.2)
    POSES[i % POSES.length]!(figure)
    scene.add(figure.root)
    moving.push(dt => figure.update(dt))
    return figure
  })
  camera.position.set(0, 2.6, 6.5)
  camera.lookAt(0, 0.9, -1.5)
  info.textContent = 'Figuren'
  await Promise.all(figures.map(arrival))
}
