/** The title, the creator, the loading screens and the HUD, with a few figures around the player. */
import { SPECIES_IDS } from '../../data/species.ts'
import { THREE } from '../../engine/three.ts'
import { LOAD_TIPS, logo, sparks, townCard } from '../../ui/brand.ts'
import { HUD } from '../../ui/hud.ts'
import { creatorScreen, titleScreen } from '../../ui/screens.ts'
import { h } from '../../ui/ui.ts'
import type { StandIn } from './stand-in.ts'

export function showTitle(game: StandIn, query: URLSearchParams): void {
  // Changes the stored slot 1 for real, and does so before the title screen is built.
  if (query.has('empty')) game.store.remove(1)
  else game.store.write(1, game.save)
  const told = (name: string) => () => game.ui.toast(name)
  game.ui.push(
    titleScreen(game, {
      onContinue: told('Fortsetzen'),
      onNew: told('Neu'),
      onSlots: told('Platz'),
      onSettings: told('Einstellungen'),
      onOnline: code => game.ui.toast(`Online ${code}`),
      joinCode: query.get('join'),
    }),
  )
}

export function showCreator(game: StandIn, query: URLSearchParams): void {
  const mode = (query.get('mode') ?? 'new') as 'new'
  // Not awaited, since the answer comes only when the player is done, and the page must start its
  // frames before that.
  creatorScreen(game, { mode, player: mode === 'new' ? undefined : game.save.player }).then(
    result => game.ui.toast(JSON.stringify(result)),
    console.error,
  )
}

export function showLoading({ ui }: StandIn, query: URLSearchParams): void {
  // The bar stays at 62%, as nothing here moves it. Both layouts below take the same two elements.
  const bar = h('i', { style: { width: '62%' } })
  const text = h('p', null, 'Wälder wachsen …')
  const el = query.has('plain')
    ? h('div.loadscreen', null, [
        sparks(10, 3),
        logo('md'),
        h('div.bar', null, bar),
        text,
        h('p.tip', null, LOAD_TIPS[2]),
      ])
    : h('div.loadscreen.town', null, townCard(Number(query.get('region') ?? 0), bar, text))
  ui.push({ el })
}

export function showHud(game: StandIn, query: URLSearchParams) {
  const camera = new THREE.PerspectiveCamera(52, innerWidth / innerHeight, 0.1, 900)
  camera.position.set(0, 6, 9)
  camera.lookAt(0, 1, 0)
  // Three.js normally does this while rendering, but nothing renders with this camera. Without it,
  // projecting a point to the screen would ignore where the camera stands and looks.
  camera.updateMatrixWorld()
  // An empty group with a place and a turn, never added to a scene, so only its position and
  // rotation are of use.
  const figure = (x: number, z: number, yaw = 0) => {
    const root = new THREE.Group()
    root.position.set(x, 0, z)
    root.rotation.y = yaw
    return { root }
  }
  // Fills the existing world object instead of replacing it, so `current` and its layout stay.
  Object.assign(game.world, {
    camera,
    cam: { yaw: Number(query.get('yaw') ?? 0), pitch: 0.5, dist: 9, target: new THREE.Vector3() },
    player: figure(0, 0, Math.PI),
    near: query.has('near') ? { kind: 'chest', prompt: 'Öffnen', label: 'Alte Truhe' } : null,
    wild: [
      { id: SPECIES_IDS[0], lv: 7, g: 'w', c: figure(-3, -4) },
      { id: SPECIES_IDS[1], lv: 9, g: 'm', c: figure(4, -6) },
    ],
  })
  const hud = new HUD(game)
  hud.show(true)
  if (query.has('banner')) hud.banner('Korallküste', 'Perlenhafen')
  return hud
}
