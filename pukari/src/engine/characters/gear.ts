import type { Sitter } from './person.ts'

export function gear(_: Sitter): void {}
