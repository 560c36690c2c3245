/** The cloud database, as far as linking two devices needs it. Paths begin below its root. */
import { documentsPath, documentsUrl } from './endpoints.ts'
import { type Fields, plainFields, type TypedFields, typedFields } from './fields.ts'
import type { Identity } from './identity.ts'
import { request, statusOf } from './request.ts'

export interface Database {
  /** Null when there is no such document. */
  get(path: string): Promise<Fields | null>
  /** Also sets `t` to the server's time. With a mask, only the fields that it names change. */
  write(path: string, fields: Fields, condition?: { exists: boolean }, mask?: string[]): Promise<void>
  /** With `keepAlive`, the request outlives the page. */
  del(path: string, keepAlive?: boolean): Promise<void>
  /** The documents that a structured query finds below `parent`, each with its `id`. */
  query(parent: string, structuredQuery: object): Promise<(Fields & { id: string })[]>
}

interface Document {
  name: string
  fields?: TypedFields
}

export function createDatabase({ token }: Identity): Database {
  const headers = async () => ({ Authorization: `Bearer ${await token()}` })

  const post = async <Answer>(url: string, body: object) =>
    request<Answer>(url, {
      method: 'POST',
      headers: { ...(await headers()), 'Content-Type': 'application/json' },
      body: JSON.stringify(body),
    })

  return {
    async get(path) {
      try {
        const options = { headers: await headers() }
        return plainFields((await request<Document>(`${documentsUrl()}/${path}`, options)).fields)
      } catch (error) {
        if (statusOf(error) === 404) return null
        throw error
      }
    },

    async write(path, fields, condition, mask) {
      const write = {
        update: { name: `${documentsPath}/${path}`, fields: typedFields(fields) },
        updateTransforms: [{ fieldPath: 't', setToServerValue: 'REQUEST_TIME' }],
        ...(condition && { currentDocument: condition }),
        ...(mask && { updateMask: { fieldPaths: mask } }),
      }
      await post(`${documentsUrl()}:commit`, { writes: [write] })
    },

    async del(path, keepAlive = false) {
      const options = { method: 'DELETE', headers: await headers(), keepalive: keepAlive }
      await request(`${documentsUrl()}/${path}`, options)
    },

    async query(parent, structuredQuery) {
      const url = `${documentsUrl()}/${parent}:runQuery`
      const rows = await post<{ document?: Document }[]>(url, { structuredQuery })
      return rows.flatMap(({ document }) =>
        document
          ? [{ ...plainFields(document.fields), id: document.name.slice(document.name.lastIndexOf('/') + 1) }]
          : [],
      )
    },
  }
}
