/** A star of light in a ring of sixteen lights, one for each region. */

const LIGHTS = 16
const RING = 50

const star = (up: number, side: number, inX: number, inY: number): string =>
  [
    [0, -up],
    [inX, -inY],
    [side, 0],
    [inX, inY],
    [0, up],
    [-inX, inY],
    [-side, 0],
    [-inX, -inY],
  ]
    .map(([x, y]) => `${60 + x!},${60 + y!}`)
    .join(' ')

function light(k: number): string {
  const angle = (k / LIGHTS - 1 / 4) * 2 * Math.PI
  const x = (60 + RING * Math.cos(angle)).toFixed(1)
  const y = (60 + RING * Math.sin(angle)).toFixed(1)
  const look = k % 4 === 0 ? 'r="4.6" fill="#fff8dc"' : 'r="3.1" fill="#ffe7a3"'
  return `<circle cx="${x}" cy="${y}" ${look}/>`
}

export function emblemSVG(size = 120): string {
  return `<svg class="emblem" viewBox="0 0 120 120" width="${size}" height="${size}" aria-hidden="true">
    <defs>
      <radialGradient id="em-halo"><stop stop-color="#ffe9a8" stop-opacity=".85"/><stop offset="1" stop-color="#ffb24a" stop-opacity="0"/></radialGradient>
      <radialGradient id="em-night"><stop stop-color="#ffe2a0"/><stop offset=".55" stop-color="#5f5fc4"/><stop offset="1" stop-color="#252c7c"/></radialGradient>
      <linearGradient id="em-ring" x2="0" y2="1"><stop stop-color="#5b7bd8"/><stop offset="1" stop-color="#2a2f7a"/></linearGradient>
      <radialGradient id="em-star" cy=".42" r=".6"><stop stop-color="#fffbe8"/><stop offset=".45" stop-color="#ffd76b"/><stop offset="1" stop-color="#f08a3c"/></radialGradient>
    </defs>
    <circle cx="60" cy="60" r="58" fill="url(#em-halo)"/>
    <circle cx="60" cy="60" r="48" fill="url(#em-night)"/>
    <circle cx="60" cy="60" r="${RING}" fill="none" stroke="url(#em-ring)" stroke-width="9"/>
    <circle cx="60" cy="60" r="${RING}" fill="none" stroke="#fff" stroke-width="1.5" opacity=".35"/>
    ${Array.from({ length: LIGHTS }, (_, k) => light(k)).join('')}
    <g class="star">
      <polygon points="${star(42, 38, 8, 10)}" fill="url(#em-star)" stroke="#7a3a2a" stroke-opacity=".55" stroke-width="2.5" stroke-linejoin="round"/>
      <polygon points="${star(26, 22, 4, 4)}" fill="#fffdf2" opacity=".9"/>
      <circle cx="60" cy="60" r="5" fill="#fff"/>
    </g>
  </svg>`
}
