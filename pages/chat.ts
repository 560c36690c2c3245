/** The moderated chat: three rooms for everybody, and one for each game. */
import type { CloudAccount } from '../cloud/shared/account.ts'
import type { CatalogEntry } from '../cloud/shared/catalog.ts'
import { element } from '../cloud/shared/elements.ts'
import { baseOf } from '../cloud/shared/firestore.ts'
import { isObject, parsed, store, stored } from '../cloud/shared/local-store.ts'
import type { ChatMessage } from '../cloud/velmora-chat.ts'
import { type Feed, openFeed } from './chat/feed.ts'
import { createMessageList, type MessageAction } from './chat/message-list.ts'
import { type PresenceShow, showPresence } from './chat/presence.ts'
import { createSender } from './chat/sender.ts'
import { loadWords } from './chat/words.ts'
import { loadCatalog, shortTitle, withIcon } from './kit/catalog.ts'
import { confirmed } from './kit/dialog.ts'
import { checkedName } from './kit/nickname.ts'
import { isOperator, readable } from './kit/operator.ts'
import { available, chips, part } from './kit/page.ts'
import { watchPlayer } from './kit/player.ts'
import { api, post } from './kit/requests.ts'
import { failure } from './kit/texts.ts'
import { toast } from './kit/toast.ts'

const NICK = 'velmora-chat-nick:'
const HIDDEN = 'velmora-chat-block'

type View = 'gate' | 'nickBox' | 'chat'

function startPage(): void {
  const chat = globalThis.VelmoraChat!
  const { FS } = globalThis.VelmoraCloud!
  const board = globalThis.VelmoraBoard
  const nickField = part<HTMLInputElement>('nick')
  const messageField = part<HTMLInputElement>('msg')
  const seekChoice = part<HTMLSelectElement>('seekGame')

  let games: readonly CatalogEntry[] = []
  let me: CloudAccount | null = null
  let nick = ''
  let operator = false
  let room = chosenRoom()
  let feed: Feed | undefined
  let presence: PresenceShow | undefined
  const hidden = new Set(Object.keys(hiddenPlayers()))
  const list = createMessageList(part('list'), () => games)
  const sender = createSender()

  function view(shown: View): void {
    for (const id of ['gate', 'nickBox', 'chat']) part(id).hidden = id !== shown
  }

  const problem = (text: string) => {
    part('err').textContent = text
  }

  // signing in

  async function signedIn(player: CloudAccount): Promise<void> {
    me = player
    nick = stored(NICK + player.uid) ?? (await nickFromCloud())
    if (me !== player) return
    if (nick) await enter()
    else askNick(board?.nick() ?? '')
  }

  async function nickFromCloud(): Promise<string> {
    const known = await board?.getUserDoc('chat').catch(() => null)
    const name = isObject(known) ? String(known['n'] ?? '') : ''
    return name.length >= 2 && globalThis.VelmoraChatFilter!.check(name).ok ? name : ''
  }

  function signedOut(): void {
    feed?.stop()
    presence?.leave()
    presence = undefined
    sender.reset()
    me = null
    nick = ''
    list.clear()
    view('gate')
  }

  function askNick(name: string): void {
    feed?.stop()
    nickField.value = name
    view('nickBox')
    nickField.focus()
  }

  function takeNick(event: Event): void {
    event.preventDefault()
    if (!me) return
    try {
      nick = checkedName(nickField.value)
    } catch (error) {
      part('nickErr').textContent = failure(error)
      return
    }
    part('nickErr').textContent = ''
    store(NICK + me.uid, nick)
    board?.putUserDoc('chat', { n: nick }).catch(() => {})
    enter()
  }

  async function enter(): Promise<void> {
    const player = me!
    part('who').textContent = `Du schreibst als „${nick}“.`
    view('chat')
    presence ??= showPresence(part('on'), player, () => nick)
    // what the buttons of a message offer depends on it
    const [mayModerate] = await Promise.all([isOperator(player), checkBan(player)])
    if (me !== player || part('chat').hidden) return
    operator = mayModerate
    openRoom(room)
    presence?.refresh()
  }

  async function checkBan({ uid }: CloudAccount): Promise<void> {
    sender.banned = await readable(`chat_ban/${uid}`).catch(() => false)
  }

  // rooms

  function openRoom(next: string): void {
    room = next
    const { ROOMS } = chat
    const known = ROOMS.some(({ id }) => id === room)
    const tabs = ROOMS.map(({ id, label }) => [id as string, label as string] as const)
    const extra = known ? [] : [[room, chat.roomTitle(room, games)] as const]
    chips(part('rooms'), [...tabs, ...extra], room, id => id !== room && openRoom(id))
    part('seek').hidden = room !== 'mitspieler'
    feed?.stop()
    list.clear()
    problem('')
    feed = openFeed(room, { messages, problem })
  }

  function messages(fresh: readonly ChatMessage[], first: boolean): void {
    if (fresh.length > 0 && list.empty()) list.clear()
    for (const message of fresh)
      list.add(message, message.u === me?.uid, hidden.has(message.u), actions(message))
    if (!first) return
    list.notice(fresh.length > 0 ? '— neueste Nachrichten —' : 'Noch nichts geschrieben – sei der Erste! 👋')
    list.toEnd()
  }

  const report: MessageAction = {
    icon: '⚑',
    label: 'Nachricht melden',
    once: true,
    async run(message) {
      const sent = await done(() => post(chat.commitUrl(FS), chat.reportBody(FS, room, message, me!.uid)))
      toast(sent ? '⚑ Danke, die Nachricht wurde gemeldet.' : 'Melden gerade nicht möglich.')
    },
  }

  const hide: MessageAction = {
    icon: '🚫',
    label: 'Spieler ausblenden',
    run({ u }) {
      hidden.add(u)
      store(HIDDEN, JSON.stringify(Object.fromEntries(Array.from(hidden, uid => [uid, 1]))))
      list.hide(u)
      toast('Spieler ausgeblendet.')
    },
  }

  const remove: MessageAction = {
    icon: '🗑',
    label: 'Nachricht löschen',
    async run({ id }, entry) {
      const address = `${baseOf(FS)}/chat/${room}/m/${id}`
      if (await done(() => api(address, { method: 'DELETE' }))) entry.remove()
      else toast('Löschen nicht möglich.')
    },
  }

  const ban: MessageAction = {
    icon: '⛔',
    label: 'Spieler sperren',
    async run({ u, n }) {
      const name = globalThis.VelmoraChatFilter!.mask(n)
      if (!(await confirmed(`„${name}“ vom Chat ausschließen?`, 'Ausschließen'))) return
      const sent = await done(() => post(chat.commitUrl(FS), chat.banBody(FS, u)))
      toast(sent ? '⛔ Gesperrt.' : 'Sperren nicht möglich.')
    },
  }

  function actions({ u }: ChatMessage): MessageAction[] {
    if (u === me?.uid) return [remove]
    return operator ? [report, hide, remove, ban] : [report, hide]
  }

  // writing

  async function send(text: string, button: HTMLButtonElement): Promise<boolean> {
    const player = me
    if (!player) return false
    button.disabled = true
    problem('')
    try {
      await sender.send(player, nick, room, text)
      feed?.wake()
      return true
    } catch (error) {
      problem(failure(error, 'Senden nicht möglich.'))
      return false
    } finally {
      button.disabled = false
    }
  }

  async function submit(event: Event): Promise<void> {
    event.preventDefault()
    if (!messageField.value.trim()) return
    if (await send(messageField.value, part<HTMLButtonElement>('send'))) messageField.value = ''
    messageField.focus()
  }

  function seek(event: Event): void {
    event.preventDefault()
    const title = seekChoice.value
    if (title) send(`🎮 Sucht Mitspieler: ${title}`, part<HTMLButtonElement>('seekBtn'))
  }

  function listGames(): void {
    const playable = games.filter(
      ({ cloud, multiplayer, modes }) => cloud?.game && (multiplayer || modes?.online),
    )
    const options = playable.map(game => {
      const value = shortTitle(game)
      return element('option', { value }, withIcon(game, value))
    })
    seekChoice.replaceChildren(...options)
    // the room may be called after a game
    if (feed && !part('chat').hidden) openRoom(room)
  }

  part('nickForm').addEventListener('submit', takeNick)
  part('chNick').addEventListener('click', () => askNick(nick))
  part('form').addEventListener('submit', submit)
  part('seek').addEventListener('submit', seek)
  messageField.addEventListener('input', () => problem(''))
  document.addEventListener('visibilitychange', () => {
    if (document.hidden || !nick || part('chat').hidden) return
    feed?.wake()
    presence?.refresh()
  })

  loadWords().catch(() => {})
  loadCatalog().then(catalog => {
    games = catalog ?? []
    listGames()
  })
  watchPlayer({ signedIn, signedOut, refused: () => gateSays('Bitte neu anmelden.') }).look()
}

const gateSays = (text: string) => {
  part('gatetext').textContent = text
}

async function done(request: () => Promise<Response>): Promise<boolean> {
  try {
    return (await request()).ok
  } catch {
    return false
  }
}

function chosenRoom(): string {
  const asked = (new URLSearchParams(location.search).get('room') ?? '').toLowerCase()
  return globalThis.VelmoraChat!.ROOM_RE.test(asked) ? asked : 'lobby'
}

function hiddenPlayers(): object {
  const known = parsed(stored(HIDDEN))
  return isObject(known) ? known : {}
}

if (available('VelmoraCloud', 'VelmoraChatFilter', 'VelmoraChat')) startPage()
else {
  gateSays('Der Chat ist gerade nicht verfügbar.')
  part('cloudMount').hidden = true
}
