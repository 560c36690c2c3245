/** A document's fields as plain values, and in the typed form of the cloud database. */
export type Field = string | number | null
export type Fields = Record<string, Field>

export type TypedFields = Record<string, Record<string, unknown>>

export const typedFields = (fields: Fields): TypedFields => mapped(fields, typed)

/** Times become milliseconds since the epoch; what we never write ourselves becomes null. */
export const plainFields = (fields: TypedFields = {}): Fields => mapped(fields, plain)

const mapped = <From, To>(fields: Record<string, From>, change: (value: From) => To): Record<string, To> =>
  Object.fromEntries(Object.entries(fields).map(([name, value]) => [name, change(value)]))

function typed(value: Field): Record<string, unknown> {
  if (typeof value === 'string') return { stringValue: value }
  if (typeof value === 'number') return { integerValue: String(Math.floor(value)) }
  return { nullValue: null }
}

function plain({ stringValue, integerValue, timestampValue }: Record<string, unknown>): Field {
  if (typeof stringValue === 'string') return stringValue
  if (integerValue !== undefined) return Number(integerValue)
  if (typeof timestampValue === 'string') return Date.parse(timestampValue)
  return null
}
