/** The dance floor in 3D, with Vera in front and everybody else behind her. */
import { BEAT } from './music.js'

const TILES = 9
const COLOURS = ['#ff5c8d', '#ffd45c', '#54e0a8', '#5cb8ff', '#b57cff']

/** The same name always wears the same. */
function lookOf(name) {
  // The letters are summed into a number, and each pick stirs that number and takes its remainder
  // as an index. "Ivo" gives 290, 9108, then 282459; the first pick turns this into 749676507,
  // whose remainder by 5 is 2, so the hair is '#d9b26a'.
  let seed = [...name].reduce((sum, letter) => sum * 31 + letter.codePointAt(0), 7)
  const pick = list => {
    seed = (seed * 48_271) % 2_147_483_647
    return list[seed % list.length]
  }
  // Drawn before the rest because the beard may reuse it. The order of the picks is part of the
  // result: a pick added or moved here changes whatever is drawn after it, for every name.
  const hair = pick(['#2a1a12', '#6a3f1e', '#d9b26a', '#b0532a', '#8d8d96'])
  const isWoman = name.endsWith('a') || name.endsWith('e') || name === 'Hedi' || name === 'Cleo'
  return {
    body: isWoman ? 'w' : 'm',
    skin: pick(['#f0c8a4', '#e0ac80', '#b47c50', '#7c5034']),
    top: pick(COLOURS),
    topStyle: pick(['tee', 'tank', 'long']),
    bottom: pick(['#2c3554', '#3b2350', '#1f4a4a', '#5a2233']),
    bottomStyle: pick(['pants', 'shorts']),
    hair: {
      style: isWoman ? pick(['bob', 'long', 'pony', 'bun']) : pick(['short', 'curly', 'spiky', 'mohawk']),
      color: hair,
    },
    beard: isWoman ? undefined : pick([undefined, hair]),
    bulk: pick([0.92, 1, 1.12]),
  }
}

/** Light that falls from the mirror ball. */
function beam(colour, i) {
  // The cone is shifted down by half its height, so its tip lies at its own origin. Turning the
  // mesh therefore swings the beam around the tip and not around its middle.
  const light = new THREE.Mesh(
    new THREE.ConeGeometry(0.75, 5, 20, 1, true).translate(0, -2.5, 0),
    new THREE.MeshBasicMaterial({
      color: colour,
      transparent: true,
      opacity: 0.13,
      depthWrite: false,
      blending: THREE.AdditiveBlending,
    }),
  )
  // The same point as the centre of the mirror ball in buildFloor; move both together.
  light.position.set(0, 2.5, -2)
  // Fans the beams out: for five colours i - 2 runs from -2 to 2, so the middle one hangs straight
  // and the outer ones lean 0.84 radians to either side.
  light.rotation.set(-0.25, 0, (i - 2) * 0.42)
  return light
}

/**
 * Needs THREE and LudoFiguren as globals, so their scripts must have run before the call.
 */
export async function buildFloor(place) {
  // colours reach the screen as they are written, as the figures expect it
  THREE.ColorManagement.enabled = false
  const renderer = new THREE.WebGLRenderer({ antialias: true })
  renderer.outputColorSpace = THREE.LinearSRGBColorSpace
  renderer.setPixelRatio(Math.min(devicePixelRatio, 1.5))
  place.prepend(renderer.domElement)

  const scene = new THREE.Scene()
  scene.background = new THREE.Color('#2a1245')
  scene.add(new THREE.HemisphereLight('#ffffff', '#7a3a6a', 2))
  const lamp = new THREE.DirectionalLight('#fff0dc', 1.9)
  lamp.position.set(-2, 4, 4)
  scene.add(lamp)
  const camera = new THREE.PerspectiveCamera(38, 1, 0.1, 40)

  const tile = new THREE.PlaneGeometry(0.94, 0.94).rotateX(-Math.PI / 2)
  const tiles = new THREE.InstancedMesh(tile, new THREE.MeshBasicMaterial(), TILES * TILES)
  const at = new THREE.Matrix4()
  for (let i = 0; i < tiles.count; i++) {
    // Columns run from x -4 to 4 and rows from z -6 to 2, with the last row nearest to the camera.
    // Tile 0 lies at (-4, -6), tile 80 at (4, 2).
    tiles.setMatrixAt(
      i,
      at.makeTranslation((i % TILES) - (TILES - 1) / 2, 0, Math.floor(i / TILES) - TILES + 3),
    )
  }
  scene.add(tiles)
  const colours = COLOURS.map(colour => new THREE.Color(colour).multiplyScalar(0.7))
  const paint = beat => {
    for (let i = 0; i < tiles.count; i++) {
      // Neighbours in a row are two colours apart and neighbours in a column one, so tiles that
      // share an edge differ. With each beat a tile takes the colour of the one in front of it,
      // and the pattern wanders to the back.
      tiles.setColorAt(i, colours[(2 * (i % TILES) + Math.floor(i / TILES) + beat) % colours.length])
    }
    tiles.instanceColor.needsUpdate = true
  }
  const mirrors = new THREE.Mesh(
    new THREE.SphereGeometry(0.36, 18, 12),
    new THREE.MeshPhongMaterial({ color: '#aab4dd', specular: '#ffffff', shininess: 60, flatShading: true }),
  )
  mirrors.position.set(0, 2.5, -2)
  scene.add(mirrors, ...COLOURS.map(beam))

  const people = LudoFiguren.create()
  const dancers = new Set()
  const vera = await people.make({
    body: 'w',
    top: '#ffd45c',
    topStyle: 'tank',
    bottom: '#32113f',
    bottomStyle: 'pants',
    hair: { style: 'pony', color: '#8a3a1a' },
  })
  vera.root.position.set(0, 0, 1.2)
  scene.add(vera.root)

  /** Side by side, with room for their arms. */
  function line() {
    for (const [i, { root }] of [...dancers].entries()) {
      const x = i - (dancers.size - 1) / 2
      // Centres the row on x 0 and sets every second dancer half a step back. Two dancers stand at
      // -0.675 and 0.675. In an odd row the middle one would be hidden behind Vera, so it moves to
      // 0.75.
      root.position.set(x * 1.35 + (dancers.size % 2 && !x ? 0.75 : 0), 0, -0.9 - 0.5 * (i % 2))
    }
    frame()
  }

  /** Everybody fits in, also on an upright screen. */
  function frame() {
    renderer.setSize(innerWidth, innerHeight)
    camera.aspect = innerWidth / innerHeight
    const wide = Math.max(2.8, 1.35 * dancers.size + 0.6)
    // 0.69 is about twice the tangent of half the camera's 38 degrees, so the division gives the
    // distance at which the row fills the width. Six dancers need 8.7, which is about 7.1 away at
    // 16:9 and 25.2 at 1:2. Change the angle and this number together.
    camera.position.set(0, 1.9, Math.max(5.9, wide / (0.69 * camera.aspect)))
    camera.lookAt(0, 1.05, 0)
    camera.updateProjectionMatrix()
  }
  addEventListener('resize', frame)
  frame()

  let beat = -1
  let last = performance.now()
  renderer.setAnimationLoop(now => {
    // Capped, so that figures don't leap ahead after a pause in which no frames were drawn.
    const seconds = Math.min(0.1, (now - last) / 1000)
    last = now
    // Only the tempo comes from the music. The count runs on the page's clock, so the tiles also
    // change while nothing plays.
    const current = Math.floor(now / 1000 / BEAT)
    if (current !== beat) paint(current)
    beat = current
    mirrors.rotation.y += seconds
    vera.update(seconds)
    for (const dancer of dancers) dancer.update(seconds)
    renderer.render(scene, camera)
  })

  return {
    lead: clip => vera.play(clip, { restart: true }),
    async enter(name) {
      const figure = await people.make(lookOf(name))
      dancers.add(figure)
      scene.add(figure.root)
      line()
      return figure
    },
    leave(figure) {
      // Taken out of the set first, so that neither the next frame nor the new line-up touches a
      // disposed figure.
      dancers.delete(figure)
      figure.dispose()
      line()
    },
  }
}
