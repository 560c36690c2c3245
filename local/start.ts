/** Serves the built site together with the local services: `start.ts [port]`. */
import { networkInterfaces } from 'node:os'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { defaultPort, startServer } from '../pukari/tools/serve.ts'
import { createServices } from './services.ts'

const root = fileURLToPath(new URL('..', import.meta.url))
const port = Number(process.argv[2] ?? defaultPort)
const site = join(root, 'dist')
const services = createServices({ folder: join(root, '.data'), site })

const server = await startServer(port, site, services.handler).catch(error => {
  console.error(
    error.code === 'EADDRINUSE'
      ? `Port ${port} is taken. Stop what runs there, or choose another: npm start -- ${port + 1}`
      : `The server can't start: ${error.message}`,
  )
  process.exit(1)
})

function stop(): void {
  server.close()
  server.closeAllConnections()
  services.close()
}
process.once('SIGINT', stop)
process.once('SIGTERM', stop)

const here = `http://localhost:${port}/`
const elsewhere = Object.values(networkInterfaces())
  .flatMap(addresses => addresses ?? [])
  .filter(({ family, internal }) => family === 'IPv4' && !internal)
  .map(({ address }) => `http://${address}:${port}/`)

console.log(`
Ludovista is open:

  ${here}          everything that stands
  ${here}pukari/   the creature game
${elsewhere.map(address => `  ${address}   for a phone in the same network\n`).join('')}
Ctrl-C closes it. Accounts and saves stay in .data/.
`)
