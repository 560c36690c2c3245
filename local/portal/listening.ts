/** What the radio's player would have noted of a sample player: the local site has none of its own. */
import { installation } from '#installation'
import { samplePlayers } from '../samples.ts'

const HOUR = 3600
const DAY = 86_400_000

/** Null for players who have heard nothing. */
export function listeningOf(email: string): string | null {
  const hours = samplePlayers.find(player => player.email === email)?.listened
  if (!hours) return null
  const stations = installation.radio.stations.map(({ slug }) => slug).slice(0, 2 + Math.floor(hours / 4))
  const days = Array.from({ length: Math.ceil(hours / 2) }, (_, i) =>
    new Date(Date.now() - i * DAY).toISOString().slice(0, 10),
  )
  const device = {
    s: hours * HOUR,
    st: Object.fromEntries(stations.map(slug => [slug, Math.round((hours * HOUR) / stations.length)])),
    d: days,
    n: 1,
  }
  const songs = [
    { artist: 'Die Nachtbusse', title: 'Letzte Haltestelle' },
    { artist: 'Lena Morgenrot', title: 'Bernstein' },
  ]
  const entries = {
    sdx_mein_radio_dev_probe: device,
    sdx_favorites_v1: stations.slice(0, 3),
    sdx_mein_radio_song_favs_v1: songs,
  }
  const t = Date.now()
  return JSON.stringify(
    Object.fromEntries(Object.entries(entries).map(([key, value]) => [key, { v: JSON.stringify(value), t }])),
  )
}
