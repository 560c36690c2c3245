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

const networkAddresses = Object.values(networkInterfaces())
  .flatMap(addresses => addresses ?? [])
  .filter(({ family, internal }) => family === 'IPv4' && !internal)

const addresses = [
  [`http://localhost:${port}/`, 'everything that stands'],
  [`http://localhost:${port}/pukari/`, 'the creature game'],
  ...networkAddresses.map(({ address }) => [`http://${address}:${port}/`, 'for a phone in the same network']),
] as [string, string][]
const width = Math.max(...addresses.map(([address]) => address.length))

console.log(`
Ludovista is open:

${addresses.map(([address, about]) => `  ${address.padEnd(width)}   ${about}`).join('\n')}

Ctrl-C closes it. Accounts and saves stay in .data/.
`)
