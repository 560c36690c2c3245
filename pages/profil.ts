/** The player's public profile, their friends, and who invites whom. */
import { installation } from '#installation'
import type { CloudAccount } from '../cloud/shared/account.ts'
import { element } from '../cloud/shared/elements.ts'
import { store, stored } from '../cloud/shared/local-store.ts'
import { BANNED, isBanned } from './kit/ban.ts'
import { loadCatalog } from './kit/catalog.ts'
import { confirmed } from './kit/dialog.ts'
import { checkedName } from './kit/nickname.ts'
import { available, button, part } from './kit/page.ts'
import { watchPlayer } from './kit/player.ts'
import { api, post } from './kit/requests.ts'
import { failure } from './kit/texts.ts'
import { toast } from './kit/toast.ts'
import { loadWords } from './kit/words.ts'
import { showFriends } from './profil/friends.ts'
import { showInvitations } from './profil/invitations.ts'
import { showOther } from './profil/other.ts'
import { addressOf, createGames, getProfile, type Profile, summaryOf } from './profil/profiles.ts'

const EMOJI = 'velmora-profile-emoji'

/** Milliseconds for which the database refuses another of the same kind. */
const PAUSE = 10_000

async function startPage(): Promise<void> {
  const engage = globalThis.VelmoraEngage!
  const board = globalThis.VelmoraBoard!
  const { FS } = globalThis.VelmoraCloud!
  const nick = part<HTMLInputElement>('nick')
  const link = part<HTMLInputElement>('link')
  const publish = part<HTMLButtonElement>('publish')
  const favourites = ['game1', 'game2', 'game3'].map(id => part<HTMLSelectElement>(id))
  const catalog = await loadCatalog()
  const games = createGames(catalog ?? [])

  let me: CloudAccount | null = null
  let mine: Profile | null = null
  let emoji = '🎮'
  let sent = { what: '', at: 0 }

  /** Whoever presses again in a hurry means what is done already, and would read that it was refused. */
  function isRepeated(what: string): boolean {
    const repeated = what === sent.what && performance.now() - sent.at < PAUSE
    if (!repeated) sent = { what, at: performance.now() }
    return repeated
  }

  async function signedIn(player: CloudAccount): Promise<void> {
    me = player
    part('gate').hidden = true
    emoji = stored(EMOJI) || '🎮'
    await board.loadProfile().catch(() => {})
    if (me !== player) return
    nick.value = board.nick()
    part('inside').hidden = false
    const current = () => me === player
    link.value = `${installation.publicBase}profil.html?u=${player.uid}`
    let listing = 0
    const friends = () => {
      const asked = ++listing
      return showFriends(part('friends'), player, games, invite, () => current() && asked === listing)
    }
    friends()
    showInvitations(part('invitations'), player, games, current)
    showOther(player, games, invite, friends, current)
    await load(player)
  }

  /** An empty form in place of a profile that couldn't be read would wipe it at the next press. */
  async function load(player: CloudAccount): Promise<void> {
    const form = part('form')
    form.hidden = true
    part('unread').hidden = true
    try {
      const profile = await getProfile(player.uid)
      if (me !== player) return
      mine = profile
      if (mine) {
        emoji = mine.e || emoji
        nick.value = mine.n
      }
      form.hidden = false
      fillFavourites()
      draw()
    } catch {
      if (me === player) part('unread').hidden = false
    }
  }

  function signedOut(): void {
    me = null
    mine = null
    for (const id of ['friends', 'invitations']) part(id).replaceChildren()
    for (const id of ['inside', 'other', 'count']) part(id).hidden = true
    link.value = ''
    nick.value = ''
    part('name').textContent = '–'
    part('summary').textContent = ''
    part('gate').hidden = false
  }

  function fillFavourites(): void {
    const chosen = mine?.g.split(',') ?? []
    favourites.forEach((choice, i) => {
      choice.disabled = !catalog
      choice.replaceChildren(
        element('option', { value: '' }, '– keins –'),
        ...games.entries.map(entry => element('option', { value: entry.cloud!.game }, games.label(entry))),
      )
      choice.value = games.entries.some(({ cloud }) => cloud!.game === chosen[i]) ? chosen[i]! : ''
    })
  }

  function draw(): void {
    part('avatar').textContent = emoji
    part('name').textContent = mine?.n || nick.value || 'Noch kein Profil'
    part('summary').textContent = mine ? summaryOf(mine) : 'Noch nicht veröffentlicht'
    part('remove').hidden = !mine
    publish.textContent = mine ? 'Profil aktualisieren' : 'Profil veröffentlichen'
    for (const choice of part('emojis').children) choice.ariaPressed = String(choice.textContent === emoji)
  }

  function profile(name: string): Profile {
    // without the games neither favourites nor points can be told: those that are published stay
    if (!catalog) return { r: '', p: 0, a: 0, g: '', ...mine, n: name, e: emoji }
    const own = globalThis.VelmoraGameAch?.collect() ?? {}
    const { rank, done } = globalThis.VelmoraAch!.run(catalog, board, {
      cloud: true,
      board: board.shared(),
      own,
    })
    const g = [...new Set(favourites.map(({ value }) => value).filter(Boolean))].join(',')
    return { n: name, e: emoji, r: rank.name, p: rank.pts, a: done, g }
  }

  async function submit(event: Event): Promise<void> {
    event.preventDefault()
    const player = me
    if (!player) return
    const problem = part('err')
    problem.textContent = ''
    publish.disabled = true
    try {
      const next = profile(checkedName(nick.value))
      if (isRepeated(JSON.stringify(next))) return
      const answer = await post(engage.commitUrl(FS), engage.profileBody(FS, player.uid, next))
      if (answer.status === 403)
        throw new Error(
          (await isBanned(player.uid)) ? BANNED : 'Bitte kurz warten und noch einmal versuchen.',
        )
      if (!answer.ok) throw new Error('Veröffentlichen gerade nicht möglich.')
      if (me !== player) return
      mine = next
      store(EMOJI, emoji)
      draw()
      toast('Profil veröffentlicht ✓')
    } catch (error) {
      sent.what = ''
      problem.textContent = failure(error, 'Fehler')
    } finally {
      publish.disabled = false
    }
  }

  async function remove(): Promise<void> {
    if (!me || !(await confirmed('Dein veröffentlichtes Profil entfernen?', 'Entfernen'))) return
    try {
      const answer = await api(addressOf(`profiles/${me.uid}`), { method: 'DELETE' })
      if (!answer.ok) throw new Error('Entfernen nicht möglich')
      mine = null
      sent.what = ''
      draw()
      toast('Profil entfernt.')
    } catch (error) {
      toast(`⚠ ${failure(error, 'Fehler')}`)
    }
  }

  async function invite(uid: string, name: string, game: string): Promise<void> {
    if (!game) return toast('⚠ Bitte ein Spiel wählen.')
    if (!me || isRepeated(`${uid} ${game}`)) return
    const sender = mine?.n || board.nick() || 'Spieler'
    try {
      const answer = await post(engage.commitUrl(FS), engage.inviteBody(FS, me.uid, sender, uid, game))
      if (answer.status === 403) throw new Error((await isBanned(me.uid)) ? BANNED : `${name} ${TOO_SOON}`)
      if (!answer.ok) throw new Error('Einladen gerade nicht möglich.')
      toast(`📨 Einladung an ${name} gesendet.`)
    } catch (error) {
      sent.what = ''
      toast(`⚠ ${failure(error, 'Fehler')}`)
    }
  }

  async function copy(): Promise<void> {
    try {
      await navigator.clipboard.writeText(link.value)
      toast('Link kopiert ✓')
    } catch {
      link.select()
    }
  }

  part('emojis').replaceChildren(
    ...engage.EMOJIS.map(sign => {
      const choice = button(sign, () => {
        emoji = sign
        draw()
      })
      choice.ariaLabel = `Avatar ${sign}`
      return choice
    }),
  )
  part('form').addEventListener('submit', submit)
  part('remove').addEventListener('click', remove)
  part('copy').addEventListener('click', copy)
  part('again').addEventListener('click', () => me && load(me))
  loadWords().catch(() => {})
  watchPlayer({ signedIn, signedOut, refused: () => gateSays('Bitte neu anmelden.') }).look()
}

const TOO_SOON =
  'hat noch kein veröffentlichtes Profil – oder du hast gerade erst eingeladen. Bitte kurz warten.'

const gateSays = (text: string) => {
  part('gatetext').textContent = text
}

if (
  available('VelmoraCloud', 'VelmoraBoard', 'VelmoraAch', 'VelmoraChat', 'VelmoraChatFilter', 'VelmoraEngage')
)
  startPage()
else {
  gateSays('Profile sind gerade nicht verfügbar.')
  part('cloudMount').hidden = true
}
