/** The moderated chat: rooms for everybody, and one for each game. */
import type { CloudAccount } from '../cloud/shared/account.ts'
import type { CatalogEntry } from '../cloud/shared/catalog.ts'
import { element } from '../cloud/shared/elements.ts'
import { isObject, store, stored } from '../cloud/shared/local-store.ts'
import type { ChatMessage } from '../cloud/velmora-chat/message.ts'
import { type Feed, openFeed } from './chat/feed.ts'
import { createHiding } from './chat/hiding.ts'
import { createMessageList, type MessageAction } from './chat/message-list.ts'
import { type PresenceShow, showPresence } from './chat/presence.ts'
import { report } from './chat/reporting.ts'
import { createSender } from './chat/sender.ts'
import { BANNED, isBanned } from './kit/ban.ts'
import { loadCatalog, shortTitle, withIcon } from './kit/catalog.ts'
import { confirmed } from './kit/dialog.ts'
import { ban, removeMessage } from './kit/moderation.ts'
import { checkedName } from './kit/nickname.ts'
import { isOperator } from './kit/operator.ts'
import { available, chips, part } from './kit/page.ts'
import { watchPlayer } from './kit/player.ts'
import { failure } from './kit/texts.ts'
import { toast } from './kit/toast.ts'
import { loadWords } from './kit/words.ts'

const NICK = 'velmora-chat-nick:'

type View = 'gate' | 'nickBox' | 'chat'

function startPage(): void {
  const chat = globalThis.VelmoraChat!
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
  const list = createMessageList(part('list'), () => games)
  const hiding = createHiding(list, part<HTMLButtonElement>('hidden'))
  const sender = createSender()

  function view(shown: View): void {
    for (const id of ['gate', 'nickBox', 'chat']) part(id).hidden = id !== shown
  }

  /** Why a message was refused stays until the next one is written, whatever becomes of the room meanwhile. */
  const problems = { message: '', room: '' }
  const problem = (about: keyof typeof problems) => (text: string) => {
    problems[about] = text
    part('err').textContent = problems.message || problems.room
  }

  // signing in

  async function signedIn(player: CloudAccount): Promise<void> {
    me = player
    part('gate').hidden = true
    nick = stored(NICK + player.uid) ?? (await nickFromCloud())
    if (me !== player) return
    if (nick) await enter()
    else askNick(board?.nick() ?? '')
  }

  async function nickFromCloud(): Promise<string> {
    const known = await board?.getUserDoc('chat').catch(() => null)
    const { ok, text } = globalThis.VelmoraChatFilter!.check(isObject(known) ? known['n'] : '')
    return ok && text.length >= 2 ? text : ''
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
    sender.banned = await isBanned(uid).catch(() => false)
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
    problem('message')('')
    problem('room')('')
    feed = openFeed(room, { messages, problem: problem('room') })
  }

  function messages(fresh: readonly ChatMessage[], first: boolean): void {
    if (fresh.length > 0 && list.empty()) list.clear()
    for (const message of fresh)
      list.add(message, message.u === me?.uid, hiding.hides(message), actions(message))
    if (!first) return
    list.notice(
      fresh.length > 0 ? '— neueste Nachrichten —' : 'Noch nichts geschrieben – mach den Anfang! 👋',
    )
    list.toEnd()
  }

  const reports: MessageAction = {
    icon: '⚑',
    label: 'Nachricht melden',
    once: true,
    async run(message) {
      const reporter = me!.uid
      // it may have been lifted meanwhile
      if (sender.banned) await checkBan(me!)
      if (sender.banned) {
        toast(BANNED)
        return false
      }
      const sure = await confirmed(`${quoted(message)} melden?`, 'Melden')
      return sure && report(room, message, reporter)
    },
  }

  const removes: MessageAction = {
    icon: '🗑',
    label: 'Nachricht löschen',
    async run(message, entry) {
      const gone = await removeMessage(room, message.id, `${quoted(message)} löschen?`)
      if (gone) entry.remove()
      return gone
    },
  }

  const bans: MessageAction = {
    icon: '⛔',
    label: 'Spieler sperren',
    run: ({ u, n }) => ban(u, `„${globalThis.VelmoraChatFilter!.mask(n)}“ vom Chat ausschließen?`),
  }

  function actions({ u }: ChatMessage): MessageAction[] {
    if (u === me?.uid) return [removes]
    return operator ? [reports, hiding.action, removes, bans] : [reports, hiding.action]
  }

  /** The list may have moved under the finger, so a question says which message it is about. */
  function quoted({ n, x }: ChatMessage): string {
    const { mask } = globalThis.VelmoraChatFilter!
    return `Die Nachricht „${mask(x)}“ von „${mask(n)}“`
  }

  // writing

  /** The message is there at once; whether it was sent shows later. False when it wasn't. */
  async function send(typed: string): Promise<boolean> {
    const player = me
    if (!player) return false
    problem('message')('')
    const sentTo = room
    // it may have been lifted meanwhile
    if (sender.banned) await checkBan(player)
    const message = { id: chat.rid(), u: player.uid, n: nick, x: typed, ts: '', t: Date.now() }
    try {
      message.x = sender.check(typed)
      if (list.empty()) list.clear()
      list.addWaiting(message)
      await sender.send(player, sentTo, message)
      if (room === sentTo) feed?.wake()
      return true
    } catch (error) {
      // an answer that got lost may still have been a yes
      if (!list.takeBack(message.id) || me !== player) return true
      problem('message')(failure(error, 'Senden nicht möglich.'))
      return false
    }
  }

  async function submit(event: Event): Promise<void> {
    event.preventDefault()
    const typed = messageField.value
    if (!typed.trim()) return
    messageField.value = ''
    messageField.focus()
    // before what has been typed since
    if (!(await send(typed))) messageField.value = [typed, messageField.value].filter(Boolean).join(' ')
  }

  function seek(event: Event): void {
    event.preventDefault()
    const title = seekChoice.value
    if (title) send(`🎮 Sucht Mitspieler: ${title}`)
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
  messageField.addEventListener('input', () => problem('message')(''))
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

function chosenRoom(): string {
  const asked = (new URLSearchParams(location.search).get('room') ?? '').toLowerCase()
  return globalThis.VelmoraChat!.ROOM_RE.test(asked) ? asked : 'lobby'
}

if (available('VelmoraCloud', 'VelmoraChatFilter', 'VelmoraChat')) startPage()
else {
  gateSays('Der Chat ist gerade nicht verfügbar.')
  part('cloudMount').hidden = true
}
