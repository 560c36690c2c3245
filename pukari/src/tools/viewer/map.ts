/** A whole region, as its `region` number says. */
import { globalUniforms } from '../../engine/materials.ts'
import { buildLayout } from '../../logic/layout.ts'
import { buildRegionMap } from '../../world/region-map.ts'
import type { Stage } from './stage.ts'

export async function showMap({ scene, camera, renderer, sky, moving, info }: Stage, query: URLSearchParams) {
  const region = Number(query.get('region') ?? 0)
  const began = performance.now()
  const L = buildLayout(region)
  const map = await buildRegionMap(L, { quality: renderer.profile, save: { flags: {}, chests: {} } })
  const title = `Region ${region} ${L.biome} build ${Math.round(performance.now() - began)}ms`

  scene.add(map.root)
  sky.setPalette(map.palette, L.biome === 'meadow-night' || L.biome === 'bay-night')
  moving.push(dt => {
    map.night = sky.night
    map.update(globalUniforms.uTime.value, dt, camera, camera.position)
    const { fps, calls, tris } = renderer.stats
    info.textContent = `${title}\nfps ${fps} calls ${calls} tris ${tris}`
  })
}
