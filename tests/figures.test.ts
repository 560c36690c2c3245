import { expect, test } from 'vitest'
import { startSite } from './site.ts'

const site = await startSite()

/** The viewer fails where a figure stays empty. */
test.each([
  ['creatures built in code and from files', 'poses&who=glutzahn;miezo;fenro&acts=attack,faint'],
  ['townspeople, heroes and the player', 'poses&who=nurse:Ina;champion:Mira;player:w&acts=throw,defeat'],
  ['the last creatures of the dex', 'creatures&start=300&count=24'],
  ['people of all roles', 'chars'],
])('%s are drawn without a complaint', async (_, mode) => {
  const { page, errors } = await site.newDevice({ viewport: { width: 320, height: 180 } })
  await page.goto(`/pukari/tools/viewer.html?mode=${mode}`)
  await page.waitForFunction(() => '__ready' in globalThis || '__error' in globalThis)
  const failure = await page.evaluate(() => (globalThis as { __error?: string }).__error)
  expect(failure).toBeUndefined()
  expect(errors).toEqual([])
})

test('the people for all games are there even where their pictures are not', async () => {
  const { page, errors } = await site.newDevice({ viewport: { width: 64, height: 64 } })
  await page.goto('/impressum.html')
  for (const url of ['/lib/three.js', '/runtime/figuren/figuren.js']) await page.addScriptTag({ url })
  await page.evaluate(async () => {
    const { THREE } = globalThis as unknown as { THREE: typeof import('../pukari/src/engine/library.d.ts') }
    class WithoutPictures extends THREE.GLTFLoader {
      override async loadAsync(address: string) {
        const file = await super.loadAsync(address)
        file.scene.traverse(part => {
          if (part instanceof THREE.Mesh) part.material.map = null
        })
        return file
      }
    }
    const people = LudoFiguren!.create({ GLTFLoader: WithoutPictures })
    const { root } = await people.make()
    // a shader that can't be built is an error on the page
    new THREE.WebGLRenderer().render(new THREE.Scene().add(root), new THREE.PerspectiveCamera())
  })
  expect(errors).toEqual([])
})
