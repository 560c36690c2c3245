import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { request, type Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { startServer } from './serve.ts'

let folder: string
let server: Server

beforeAll(async () => {
  folder = mkdtempSync(join(tmpdir(), 'serve-'))
  for (const name of ['site/pukari', 'site/empty', 'site-secret'])
    mkdirSync(join(folder, name), { recursive: true })
  writeFileSync(join(folder, 'site/pukari/index.html'), '<p>Bär')
  writeFileSync(join(folder, 'site/a b.GLB'), 'model')
  writeFileSync(join(folder, 'site-secret/key.txt'), 'secret')
  server = await startServer(0, join(folder, 'site'), async ({ url }, response) => {
    if (url === '/broken') throw new Error('no luck')
    if (url !== '/first') return false
    response.end('before the files')
    return true
  })
})
afterAll(() => {
  server.close()
  rmSync(folder, { recursive: true })
})

/** Sends the path as it stands; `fetch` would tidy it. */
const get = (path: string) =>
  new Promise<{ status: number; type: string; body: string; location?: string }>((done, fail) => {
    const { port } = server.address() as AddressInfo
    request({ port, path, agent: false }, async response => {
      response.setEncoding('utf8')
      const body = (await response.toArray()).join('')
      const { 'content-type': type = '', location } = response.headers
      done({ status: response.statusCode!, type, body, ...(location && { location }) })
    })
      .on('error', fail)
      .end()
  })

test.each([
  ['/pukari/', 200, '<p>Bär', 'text/html; charset=utf-8'],
  ['/pukari/index.html?a=%', 200, '<p>Bär', 'text/html; charset=utf-8'],
  ['//pukari/', 200, '<p>Bär', 'text/html; charset=utf-8'],
  ['/a%20b.GLB', 200, 'model', 'application/octet-stream'],
  ['/first', 200, 'before the files', ''],
  ['/empty/', 404, 'not found'],
  ['/missing.js', 404, 'not found'],
  ['/../site-secret/key.txt', 403, 'forbidden'],
  ['/%2e%2e/site-secret/key.txt', 403, 'forbidden'],
  ['/pukari/..%2f..%2fsite-secret%2fkey.txt', 403, 'forbidden'],
  ['/%', 500, 'URIError: URI malformed'],
  ['/broken', 500, 'Error: no luck'],
])('%s answers %i', async (path, status, body, type = 'text/plain; charset=utf-8') => {
  expect(await get(path)).toEqual({ status, body, type })
})

test.each([
  ['/pukari?a=1', '/pukari/?a=1'],
  ['//pukari', '/pukari/'],
])('%s leads to the page in the folder', async (path, target) => {
  expect(await get(path)).toMatchObject({ status: 301, location: target })
})

test('a taken port is an error, not a server', async () => {
  const { port } = server.address() as AddressInfo
  await expect(startServer(port, folder)).rejects.toMatchObject({ code: 'EADDRINUSE' })
})
