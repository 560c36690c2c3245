/** One or many: "1 Punkt", "0 Punkte", "12.400 Punkte". */
export function counted(n: number, one: string, many: string): string {
  return `${n.toLocaleString('de-DE')} ${n === 1 ? one : many}`
}
