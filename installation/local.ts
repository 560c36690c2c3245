import type { Installation } from './installation.ts'

/** The services that `npm start` runs answer on the very address that serves the site. */
const here = globalThis.location?.origin ?? 'http://localhost:8080'

/** Two names of this machine make two origins, so that embedding can be tried without a second server. */
const alsoHere = ['localhost', '127.0.0.1'].map(host => here.replace(/\/\/[^:/]+/, `//${host}`))

export const installation: Installation = {
  portalBase: `${here}/`,
  portalHosts: [],
  publicBase: `${here}/`,
  signInHosts: ['localhost', '127.0.0.1'],
  trustedOrigins: [...new Set([here, ...alsoHere])],
  appHosts: ['appassets.androidplatform.net', 'app.ludovista.local'],
  cloud: {
    projectId: 'ludovista-local',
    apiKey: 'local',
    authDomain: '',
    firestore: here,
    secureToken: `${here}/securetoken.googleapis.com`,
    identityToolkit: `${here}/identitytoolkit.googleapis.com`,
    webClientBase: `${here}/firebasejs/10.12.2/`,
  },
  radio: {
    streamBase: `${here}/radio/stream`,
    apiBase: `${here}/radio/api`,
    stations: [{ slug: 'bernsteinfeld', title: 'Radio Bernsteinfeld', name: 'Lokal 1' }],
  },
  statsUrl: `${here}/cron.php?action=lx_stat`,
  operatorEmail: 'betrieb@ludovista.local',
}
