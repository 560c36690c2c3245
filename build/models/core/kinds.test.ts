/*
 * Builds small figures with `adventurer`, `rig`, `item` and `creature` and checks what comes out,
 * and also checks the colours of the palette. Except where raw bytes are compared, the output
 * passes through `read`, which validates it and hands back a parsed document whose nodes, meshes
 * and textures the tests inspect. Adventurers are compared with and without a cape, the creature
 * with a second build of itself and along its colour border. The palette test builds nothing and
 * sorts colours by hue, saturation and lightness.
 */
import { mkdtemp, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { type Document, NodeIO } from '@gltf-transform/core'
import { KHRMeshQuantization } from '@gltf-transform/extensions'
import { validateBytes } from 'gltf-validator'
import { describe, expect, it, vi } from 'vitest'
import { palette } from '../palette.ts'
import { adventurer, rig } from './adventurer.ts'
import { creature } from './creature.ts'
import { item } from './item.ts'
import { biped } from './moves.ts'
import { ball, half, tube } from './shapes.ts'
import type { Sketch } from './sketch.ts'

// models take their time while others are built beside them
vi.setConfig({ testTimeout: 180_000 })

async function read(bytes: Uint8Array): Promise<Document> {
  const report = await validateBytes(new Uint8Array(bytes))
  // Severity 0 marks errors in the validator's report, so warnings and hints do not fail a test.
  expect(report.issues.messages.filter(({ severity }) => severity === 0)).toEqual([])
  const folder = await mkdtemp(join(tmpdir(), 'model-'))
  // JSON opens with `{`, which is 0x7b, so the first byte tells a text glTF from a binary one.
  const file = join(folder, bytes[0] === 0x7b ? 'model.gltf' : 'model.glb')
  await writeFile(file, bytes)
  const doc = await new NodeIO().registerExtensions([KHRMeshQuantization]).read(file)
  await rm(folder, { recursive: true })
  return doc
}

function person(figure: Sketch): void {
  const hips = figure.bone('hips', [0, 0.42, 0])
  const head = hips.bone('head', [0, 0.7, 0])
  hips.bone('handslotr', [-0.2, 0.4, 0], [90, 0, 0])
  figure.mesh('Knight_Body', () => {
    hips.add(tube([0, 0.06, 0, 0.06], [0, 0.6, 0, 0.12]), { paint: 'steel' })
  })
  figure.mesh('Knight_Head', () => {
    head.add(ball([0, 0.82, 0], 0.18), { paint: 'skin' })
  })
}
function caped(figure: Sketch): void {
  person(figure)
  figure.mesh('Knight_Cape', () => {
    figure.bone('cape', [0, 0.6, -0.1]).add(ball([0, 0.4, -0.2], [0.2, 0.2, 0.1]), { paint: 'red' })
  })
}

/**
 * Looks only at bones that both figures share; the cape's own bone would otherwise make the lists
 * differ.
 */
const bonesOf = (doc: Document) =>
  doc
    .getRoot()
    .listNodes()
    .filter(node => ['hips', 'head', 'handslotr'].includes(node.getName()))
    .map(node => [node.getName(), node.getTranslation(), node.getRotation()])

describe('adventurers', () => {
  it('keep their bones whatever they wear, so that one set of clips fits all', async () => {
    const [plain, withCape, clips] = await Promise.all([
      adventurer('Knight', person).make().then(read),
      adventurer('Knight', caped).make().then(read),
      rig('Rig_Medium_General', { Idle_A: biped()['Idle']! }, person).make().then(read),
    ])
    expect(bonesOf(withCape)).toEqual(bonesOf(plain))
    expect(bonesOf(clips)).toEqual(bonesOf(plain))
    expect(clips.getRoot().listMeshes()).toEqual([])
  })

  it('stand over the same spot whatever they carry', async () => {
    const [plain, withCape] = await Promise.all([
      adventurer('Knight', person).make().then(read),
      adventurer('Knight', caped).make().then(read),
    ])
    const hips = (doc: Document) =>
      doc
        .getRoot()
        .listNodes()
        .find(node => node.getName() === 'hips')!
        .getWorldTranslation()
    const [, , before] = hips(plain)
    // Two digits allow a difference below 0.005. The cape lies behind the body, so placing the
    // figure by its whole extent would shift the hips in z.
    expect(hips(withCape)[2]).toBeCloseTo(before, 2)
  })
})

it('writes an item as one file with its picture inside', async () => {
  const doc = await read(
    await item('dagger_A', figure => {
      figure.bone('dagger', [0, 0, 0]).part(tube([0, -0.1, 0, 0.02], [0, 0.3, 0, 0.01]), 'steel')
    }).make(),
  )
  expect(
    doc
      .getRoot()
      .listNodes()
      .map(node => node.getName()),
  ).toEqual(['dagger_A'])
  // `read` writes just the one file to an empty folder, so the picture can load only from inside
  // it.
  expect(doc.getRoot().listTextures()[0]!.getSize()).toEqual([128, 64])
})

describe('creatures', () => {
  const figure = creature('pinkblob', { clips: biped(), triangles: 500 }, sketch => {
    sketch.bone('body', [0, 0.1, 0]).add(ball([0, 0.5, 0], 0.5))
    sketch.stain('white', half([0, 0.5, 0], [0.3, 1, 0.2]))
  })

  it('come out the same each time', async () => {
    const [one, other] = [await figure.make(), await figure.make()]
    expect(Buffer.compare(one, other)).toBe(0)
  })

  it('have parts of different colours that share positions and normals along their border', async () => {
    const doc = await read(await figure.make())
    const [first, second] = doc
      .getRoot()
      .listMeshes()
      .map(mesh => {
        const primitive = mesh.listPrimitives()[0]!
        const [places, normals] = [primitive.getAttribute('POSITION')!, primitive.getAttribute('NORMAL')!]
        const indices = [...primitive.getIndices()!.getArray()!]
        // The third corner closes the triangle: indices 4, 7, 9 give 4-7, 7-9 and 9-4.
        const edges = new Set(indices.map((from, i) => `${from}-${indices[i % 3 === 2 ? i - 2 : i + 1]}`))
        // Neighbours within a mesh walk their common edge in opposite directions, so an edge
        // without its reverse lies on the border. This holds only while they share vertices by
        // index.
        const rim = [...edges].filter(edge => !edges.has(edge.split('-').reverse().join('-')))
        const points = new Set(rim.flatMap(edge => edge.split('-').map(Number)))
        return [...points].map(i => [...places.getElement(i, []), ...normals.getElement(i, [])].join()).sort()
      })
    // Two empty borders would be equal as well, so the length is checked first.
    expect(first!.length).toBeGreaterThan(10)
    expect(first).toEqual(second)
  })
})

/** How the game tells the fields of the palette apart. */
function classOf(colour: number): string {
  const [r, g, b] = [16, 8, 0].map(shift => ((colour >> shift) & 255) / 255) as [number, number, number]
  const [high, low] = [Math.max(r, g, b), Math.min(r, g, b)]
  const [l, spread] = [(high + low) / 2, high - low]
  const s = spread === 0 ? 0 : spread / (1 - Math.abs(2 * l - 1))
  // Adding 6 keeps reds that lean to blue from going negative: r 1, g 0, b 0.2 gives 5.8 and a hue
  // of about 0.97. For greys this is 0 / 0, which the next line replaces with 0.
  const sixth = high === r ? (g - b) / spread + 6 : high === g ? (b - r) / spread + 2 : (r - g) / spread + 4
  const h = spread === 0 ? 0 : (sixth % 6) / 6
  if (h > 0.03 && h < 0.11 && s > 0.45 && l > 0.72) return 'skin'
  if (s < 0.14 && l > 0.3 && l < 0.82) return 'outfit'
  if (s > 0.3 && h > 0.2 && h < 0.5 && l > 0.2 && l < 0.75) return 'outfit'
  // Red lies at both ends of the hue circle, so the range runs from above 0.5 past 1 to 0.03.
  if (s > 0.5 && (h < 0.03 || h > 0.5) && l < 0.75) return 'accent'
  return 'kept'
}

it('keeps every colour of the palette in the class by which the game recolours it', () => {
  const strays = Object.entries(palette).flatMap(([kind, dyes]) =>
    Object.entries(dyes).flatMap(([name, colour]) =>
      classOf(colour) === kind ? [] : [`${name}: ${classOf(colour)}`],
    ),
  )
  expect(strays).toEqual([])
})
