/** The installation on a developer's machine: the services of `local/`. */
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
  appHosts: { android: 'appassets.androidplatform.net', windows: 'app.ludovista.local' },
  cloud: {
    projectId: 'ludovista-local',
    apiKey: 'local',
    authDomain: '',
    firestore: here,
    secureToken: `${here}/securetoken.googleapis.com`,
    identityToolkit: `${here}/identitytoolkit.googleapis.com`,
    webClientBase: `${here}/firebasejs/10.12.2/`,
  },
  // devices in one network need no help
  iceServers: [],
  radio: {
    streamBase: `${here}/radio/stream`,
    apiBase: `${here}/radio/api`,
    stations: [
      { slug: 'landstrasse', title: 'Mühlradio Moostal', name: 'Radio Landstraße' },
      { slug: 'kaikante', title: 'Perlenhafen-Welle', name: 'Kaikante' },
      { slug: 'stromkreis', title: 'Voltheim unter Strom', name: 'Stromkreis 3' },
      { slug: 'leisetreter', title: 'Blütenruher Teestunde', name: 'Radio Leisetreter' },
      { slug: 'unterholz', title: 'Käferwald-Krabbelfunk', name: 'Unterholz' },
      { slug: 'querwind', title: 'Wetterfunk Windwacht', name: 'Querwind' },
      { slug: 'hochofen', title: 'Essenfelder Glutwelle', name: 'Hochofen' },
      { slug: 'nachtschicht', title: 'Sternwarte Lichtenau', name: 'Radio Nachtschicht' },
      { slug: 'bernsteinfeld', title: 'Echo der Bernsteingrotte', name: 'Radio Bernsteinfeld' },
      { slug: 'unkenruf', title: 'Nebelsteg nach Mitternacht', name: 'Unkenruf' },
      { slug: 'kaltstart', title: 'Eisdisko Spiegelsee', name: 'Kaltstart' },
      { slug: 'paukenschlag', title: 'Grollhagener Trommelrunde', name: 'Paukenschlag' },
      { slug: 'halbmond', title: 'Mondbucht bei Ebbe', name: 'Radio Halbmond' },
    ],
    platform: 'Lokalradio',
    sites: [
      { label: 'Lokalradio', url: `${here}/` },
      { label: 'Der Sender', url: `${here}/` },
      { label: 'Die Spiele', url: `${here}/` },
    ],
  },
  // the two example games of local/games
  boards: {
    gluehwuermchen: [
      {
        id: 'main',
        title: 'Rekord',
        key: 'gluehwuermchen.stand',
        path: 'best',
        order: 'desc',
        unit: 'Punkte',
      },
      { id: 'nacht', title: 'Längste Nacht', key: 'gluehwuermchen.stand', path: 'nights', order: 'desc' },
    ],
    tanzboden: [
      { id: 'main', title: 'Rekord', key: 'tanzboden.stand', path: 'best', order: 'desc', unit: 'Punkte' },
      { id: 'siege', title: 'Siege', key: 'tanzboden.stand', path: 'wins', order: 'desc', unit: 'Siege' },
    ],
  },
  genres: { denken: ['gluehwuermchen'], musik: ['tanzboden'] },
  gameAchievements: {},
  playerCollections: [],
  statsUrl: `${here}/cron.php?action=lx_stat`,
  operatorEmail: 'betrieb@ludovista.local',
  issueTracker: `${here}/bug.html`,
  operator: {
    name: 'Betrieb dieser Installation',
    address: 'Straße und Hausnummer\nPostleitzahl und Ort',
    email: 'betrieb@ludovista.local',
    phone: '0000 000000',
    vat: 'Keine Umsatzsteuer-Identifikationsnummer vorhanden.',
  },
}
