/** A message that somebody has reported: where it stands now, and what the operator can do about it. */
import { element } from '../../cloud/shared/elements.ts'
import { simple } from '../../cloud/shared/firestore.ts'
import { visible } from '../../cloud/shared/visible.ts'
import type { ReportRow } from '../../cloud/velmora-bug.ts'
import { ban, messageAddress, removeMessage } from '../kit/moderation.ts'
import { button } from '../kit/page.ts'
import { api } from '../kit/requests.ts'
import { details } from './details.ts'

interface Message {
  uid: string
  name: string
  text: string
}

/** Rooms and ids as the chat has them. Anything else in a report would lead the operator's rights elsewhere. */
const ROOM = /^[a-z\d-]{1,40}$/
const ID = /^[\w-]{1,40}$/

export async function showMessage(entry: HTMLElement, report: ReportRow): Promise<void> {
  const { room, m, u, proven } = report
  const message = await find(room, m).catch(() => undefined)
  const state = element('small')
  const controls = element('div', { className: 'buttons' })
  entry.append(state, controls, details(`Autor: ${u} · Nachricht: ${m}`))

  if (message === undefined) {
    state.textContent = 'Die Nachricht ist gerade nicht abrufbar.'
    return
  }
  if (message) {
    const { uid, name, text } = message
    // older reports say what the reporter wanted them to say
    entry.querySelector('p')!.textContent = text
    state.textContent = `Von „${name}“, steht noch im Chat.`
    const remove = button('🗑 Nachricht löschen', async () => {
      if (!(await removeMessage(room, m, `Die Nachricht von „${name}“ löschen?`))) return
      state.textContent = `Von „${name}“, gelöscht.`
      remove.remove()
    })
    controls.append(remove, banButton(uid, `„${name}“ vom Chat ausschließen?`))
    return
  }
  state.textContent = proven
    ? 'Steht nicht mehr im Chat.'
    : 'Steht nicht mehr im Chat. Text und Autor stehen hier nur so, wie sie gemeldet wurden.'
  const doubt = proven ? '' : 'Ob er sie geschrieben hat, ist nicht belegt. '
  controls.append(banButton(u, `${doubt}Den Autor der Nachricht vom Chat ausschließen?`))
}

function banButton(uid: string, question: string): HTMLButtonElement {
  const made = button(
    '⛔ Spieler sperren',
    async () => {
      if (await ban(uid, question)) made.replaceWith('⛔ Gesperrt')
    },
    'danger',
  )
  return made
}

/** Null when it is gone. */
async function find(room: string, id: string): Promise<Message | null> {
  if (!ROOM.test(room) || !ID.test(id)) return null
  const answer = await api(messageAddress(room, id))
  if (answer.status === 404) return null
  if (!answer.ok) throw new Error('load')
  const { u, n, x } = simple((await answer.json()).fields)
  return { uid: String(u), name: visible(String(n)), text: visible(String(x)) }
}
