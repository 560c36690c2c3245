/** How rocks are laid into the ground, and how things of one kind differ a little. */
import type { InstanceField } from '../../engine/vegetation.ts'
import { heightAt, type Layout, type Rock } from '../../logic/layout.ts'

/** Lies as its ground does, and so deep that no side of it hangs in the air. */
export function layRock(
  field: InstanceField,
  L: Layout,
  { kind, x, z, s, ry }: Omit<Rock, 'y'>,
  colour: number,
): void {
  const reach = 0.8 * s
  const y = heightAt(L, x, z)
  const riseX = (heightAt(L, x + reach, z) - heightAt(L, x - reach, z)) / (2 * reach)
  const riseZ = (heightAt(L, x, z + reach) - heightAt(L, x, z - reach)) / (2 * reach)
  let gap = 0
  for (let angle = 0; angle < 6; angle += Math.PI / 4) {
    const [dx, dz] = [reach * Math.cos(angle), reach * Math.sin(angle)]
    gap = Math.max(gap, y + riseX * dx + riseZ * dz - heightAt(L, x + dx, z + dz))
  }
  field.add(`rock_${kind}`, x, y - gap - 0.15 * s, z, s, ry, colour, riseX, riseZ)
}

/** A tint for one thing among many: `light` makes it a little darker or lighter, `hue` yellower or bluer. */
export function shadeOf(light: number, hue = 0): number {
  const level = 0.925 + light
  const channel = (value: number) => Math.round(255 * Math.min(1, value))
  return (channel(level * (1 + 0.16 * hue)) << 16) | (channel(level) << 8) | channel(level * (1 - 0.3 * hue))
}
