/** The regions' landmarks as silhouettes that stand on a point of the picture; heights go up from there. */
import type { LandmarkKind, Palette } from '../../data/regions.ts'
import { css, mix } from '../../engine/colour.ts'

interface Paint {
  palette: Palette
  wall: string
  roof: string
  accent: string
  dark: string
}

export function landmarkSVG(kind: LandmarkKind, palette: Palette, x: number, base: number): string {
  const drawing = draw(kind, {
    palette,
    wall: css(palette.wall),
    roof: css(palette.roof),
    accent: css(palette.accent),
    dark: css(mix(palette.trim, 0x101828, 0.35)),
  })
  return `<g transform="translate(${x} ${base})">${drawing}</g>`
}

function draw(kind: LandmarkKind, paint: Paint): string {
  switch (kind) {
    case 'lighthouse':
    case 'windtower':
    case 'observatory':
      return tower(kind, paint)
    case 'mill':
    case 'windmills':
      return mill(paint)
    case 'volcano':
      return volcano(paint)
    case 'bigtree':
      return bigTree(paint)
    case 'mushrooms':
      return [
        mushroom(paint, -80, 180, 90),
        mushroom(paint, 40, 260, 120),
        mushroom(paint, 150, 140, 70),
      ].join('')
    case 'crystalspires':
      return [
        spire(paint, -110, 220, 40),
        spire(paint, -30, 360, 60),
        spire(paint, 70, 280, 50),
        spire(paint, 150, 180, 34),
      ].join('')
    case 'moonarch':
    case 'skybridge':
      return `<path d="M-260 0V-200Q0 -420 260 -200V0H200V-140Q0 -330 -200 -140V0Z" fill="${kind === 'moonarch' ? '#c9d4ff' : paint.wall}" opacity=".92"/>`
    case 'suntemple':
    case 'shrine':
      return temple(paint, kind === 'suntemple' ? '#ffd76b' : '#e8d4ff')
    case 'stormtowers':
      return `${[-120, 0, 120].map(x => stormTower(paint, x, x === 0 ? 280 : 200)).join('')}
        <path d="M16 -430L-30 -352H-4L-18 -300L34 -378H8Z" fill="#ffe56a"/>`
    case 'frozenlake':
      return `<ellipse rx="380" ry="40" fill="#dff6ff" opacity=".85"/><path d="M-300 -6H260" stroke="#fff" stroke-width="5" stroke-linecap="round"/>`
    case 'boardwalk':
      return `<rect x="-360" y="-46" width="720" height="16" fill="${paint.dark}"/>
        ${Array.from({ length: 9 }, (_, i) => `<rect x="${-345 + 85 * i}" y="-46" width="10" height="46" fill="${paint.dark}"/>`).join('')}`
  }
}

function tower(kind: LandmarkKind, { wall, roof, dark }: Paint): string {
  const halfWidth = (height: number) => 34 - (12 * height) / 250
  const band = (from: number, to: number) =>
    `<path d="M${-halfWidth(from)} ${-from}L${-halfWidth(to)} ${-to}H${halfWidth(to)}L${halfWidth(from)} ${-from}Z" fill="${roof}"/>`
  const beam = kind === 'lighthouse' ? '<path d="M0 -270L420 -360V-180Z" fill="#fff4b8" opacity=".25"/>' : ''
  const dome = kind === 'observatory' ? `<path d="M-40 -292A40 40 0 0 1 40 -292Z" fill="${dark}"/>` : ''
  return `${beam}
    <path d="M-34 0L-22 -250H22L34 0Z" fill="${wall}"/>${band(60, 105)}${band(160, 205)}
    <rect x="-28" y="-292" width="56" height="44" fill="${dark}"/><circle cy="-270" r="15" fill="#fff4b8"/>
    <path d="M-36 -292L0 -338L36 -292Z" fill="${roof}"/>${dome}`
}

function mill({ wall, roof, dark }: Paint): string {
  const sail = (turn: number) =>
    `<rect x="8" y="-140" width="40" height="120" fill="${wall}" stroke="${dark}" stroke-width="3" transform="rotate(${turn})"/>`
  return `<path d="M-50 0L-36 -170H36L50 0Z" fill="${wall}"/>
    <path d="M-48 -170L0 -230L48 -170Z" fill="${roof}"/>
    <path d="M-14 0V-36A14 14 0 0 1 14 -36V0Z" fill="${dark}"/>
    <g transform="translate(0 -200)"><g class="sails">
      ${[0, 90, 180, 270].map(sail).join('')}
      <path d="M-150 0H150M0 -150V150" stroke="${dark}" stroke-width="9" stroke-linecap="round"/>
    </g></g>`
}

function volcano({ palette }: Paint): string {
  return `<circle cy="-330" r="80" fill="#ff8a3a" opacity=".35"/>
    <path d="M-420 0Q-190 -60 -90 -330H90Q190 -60 420 0Z" fill="${css(mix(palette.rock, 0x2a1a1a, 0.4))}"/>
    <path d="M-90 -330H90L74 -276L48 -306L22 -236L-8 -300L-36 -262L-58 -304L-76 -280Z" fill="#ff7a2a"/>`
}

function bigTree({ palette, dark }: Paint): string {
  const crown = (x: number, height: number, radius: number, green: number, shade: number) =>
    `<circle cx="${x}" cy="${-height}" r="${radius}" fill="${css(mix(green, 0x1a3020, shade))}"/>`
  return `<path d="M-46 0Q-18 -90 -30 -220H34Q14 -90 54 0Z" fill="${dark}"/>
    ${crown(0, 300, 150, palette.grass, 0.35)}${crown(-120, 230, 90, palette.grass, 0.25)}${crown(110, 240, 100, palette.grass2, 0.3)}`
}

function mushroom({ wall, accent }: Paint, x: number, stem: number, half: number): string {
  return `<rect x="${x - 12}" y="${-stem}" width="24" height="${stem}" rx="10" fill="${wall}"/>
    <path d="M${x - half} ${-stem}Q${x} ${-stem - 1.3 * half} ${x + half} ${-stem}Z" fill="${accent}"/>
    <circle cx="${x - 0.25 * half}" cy="${-stem - 0.34 * half}" r="${0.13 * half}" fill="#fff"/>`
}

function spire({ accent }: Paint, x: number, height: number, half: number): string {
  const shoulder = -0.72 * height
  return `<path d="M${x - half} 0L${x - 0.8 * half} ${shoulder}L${x} ${-height}L${x + 0.8 * half} ${shoulder}L${x + half} 0Z" fill="${accent}" opacity=".9"/>
    <path d="M${x} 0V${-height}L${x + 0.8 * half} ${shoulder}L${x + half} 0Z" fill="#fff" opacity=".25"/>`
}

function temple({ wall, roof, dark }: Paint, disc: string): string {
  const tier = (width: number, from: number, to: number) =>
    `<rect x="${-width / 2}" y="${-to}" width="${width}" height="${to - from}" fill="${wall}"/>
     <rect x="${-width / 2}" y="${-to}" width="${width}" height="6" fill="${dark}" opacity=".35"/>`
  return `<circle cy="-340" r="34" fill="${disc}"/>
    ${tier(400, 0, 70)}${tier(340, 70, 140)}${tier(280, 140, 210)}
    <path d="M-165 -210L0 -300L165 -210Z" fill="${roof}"/>
    <rect x="-30" y="-90" width="60" height="90" fill="${dark}"/>`
}

function stormTower({ dark }: Paint, x: number, height: number): string {
  return `<path d="M${x - 24} 0L${x - 12} ${-height}H${x + 12}L${x + 24} 0Z" fill="${dark}"/>
    <circle cx="${x}" cy="${-height}" r="12" fill="#ffe56a"/>`
}
