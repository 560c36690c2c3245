/**
 * How two devices agree on a connection: the guest leaves its offer in the host's inbox, the host writes its
 * answer beside it. Both are sent once, with all candidates, since each write costs.
 */
import { hostPath } from './claims.ts'
import type { Cloud } from './cloud.ts'
import type { Conn } from './conn.ts'
import type { Fields } from './fields.ts'
import { gathered } from './ice.ts'
import type { JoinRequest } from './inbox.ts'
import { randomText } from './random.ts'
import { persist, statusOf } from './request.ts'

/** Milliseconds for the channel to open once the answer is known. */
const guestPatience = 15_000
const hostPatience = 30_000

/** How often the guest looks for an answer, and its pauses in between in ms: short at first. */
const mostLooks = 25
const pauseAfter = (looks: number) => (looks < 10 ? 1000 : 2000)

const longestMetadata = 2000
const longestLabel = 40

const wait = (ms: number) => new Promise<false>(resolve => setTimeout(resolve, ms, false))

/** The host's side. The connection is closed when it doesn't come about. */
export async function answerGuest(
  { database }: Cloud,
  configuration: RTCConfiguration,
  { path, offer }: JoinRequest,
  conn: Conn,
): Promise<void> {
  conn.opened.then(opened => {
    if (!opened) database.del(path).catch(() => {})
  })
  // the game may have closed it as soon as it heard of it
  if (conn.done) return
  try {
    const connection = new RTCPeerConnection(configuration)
    conn.carryOn(connection)
    connection.addEventListener('datachannel', ({ channel }) => conn.useChannel(channel))
    await connection.setRemoteDescription({ type: 'offer', sdp: offer })
    await describe(connection)
    if (conn.done) return
    const answer = { a: connection.localDescription!.sdp }
    // it may have got through although it seems to have failed, and the guest be on the way
    await persist(() => database.write(path, answer, { exists: true }, ['a'])).catch(() => {})
    if (await Promise.race([conn.opened, wait(hostPatience)])) return
  } catch {
    // the guest has gone, or sent something that is no offer
  }
  conn.close()
}

export interface Knock {
  /** The peer id to reach, and the uid of the device that holds it. */
  host: string
  holder: string
  uid: string
  /** The guest's own peer id. */
  guest: string
}

/** The guest's side: resolves when the connection is open, or closed meanwhile, and fails otherwise. */
export async function knock(
  { database }: Cloud,
  configuration: RTCConfiguration,
  { host, holder, uid, guest }: Knock,
  conn: Conn,
): Promise<void> {
  const path = `${hostPath(host)}/in_${holder}/${uid}_${randomText(10)}`
  const connection = new RTCPeerConnection(configuration)
  conn.carryOn(connection)
  conn.useChannel(connection.createDataChannel(conn.label || 'lx', { ordered: true }))
  await describe(connection)
  if (conn.done) return

  try {
    const request = requestOf(connection, guest, conn)
    await persist(() => database.write(path, request, { exists: false })).catch(error => {
      // an earlier try got through, only its answer didn't
      if (statusOf(error) !== 409) throw error
    })
    for (let looks = 1; looks <= mostLooks; looks++) {
      const answered = await persist(() => database.get(path))
      if (conn.done) return
      if (!answered) throw new Error('The host turned the request down.')
      if (answered.a) {
        await connection.setRemoteDescription({ type: 'answer', sdp: String(answered.a) })
        if (await Promise.race([conn.opened, wait(guestPatience)])) return
        throw new Error('The channel did not open.')
      }
      await Promise.race([conn.opened, wait(pauseAfter(looks))])
      if (conn.done) return
    }
    throw new Error('The host did not answer.')
  } finally {
    database.del(path).catch(() => {})
  }
}

function requestOf(connection: RTCPeerConnection, guest: string, { label, metadata }: Conn): Fields {
  const text = JSON.stringify(metadata)
  return {
    o: connection.localDescription!.sdp,
    a: '',
    p: guest,
    ...(text && text.length <= longestMetadata && { m: text }),
    ...(label && { l: label.slice(0, longestLabel) }),
  }
}

async function describe(connection: RTCPeerConnection): Promise<void> {
  await connection.setLocalDescription()
  await gathered(connection)
}
