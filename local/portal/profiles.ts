/** The portal's public radio profiles. */
import { randomInt } from 'node:crypto'
import { join } from 'node:path'
import { own } from '../../pukari/src/core/lookup.ts'
import type { Account } from '../accounts.ts'
import { HttpError } from '../http.ts'
import { samplePlayers } from '../samples.ts'
import { Table } from '../table.ts'

/**
 * The record kept under an account's uid. The uid stays out of it, so outsiders address a profile
 * by its slug alone.
 */
interface Profile {
  slug: string
  nick: string
  public: boolean
  avatar: string
  bio: string
  /** By part; what is missing counts as shown, the supporter's badge as hidden. */
  sections: Record<string, boolean>
  /** By network, as typed. */
  social: Record<string, string>
  /** The owner's numbers as they were when the profile was saved. */
  snapshot: Record<string, unknown>
  /** The year of the donation that the badge tells of, or 0. */
  support: number
}

/** Each field of the snapshot with the part of the profile that shows it. */
const partOfField = {
  games: 'games',
  gach: 'gach',
  stations: 'stations',
  songs: 'songs',
  top: 'top',
  sec: 'time',
  rach: 'rach',
} as const

/**
 * Tests whether a value from the request has the expected shape. Small tests are combined into
 * larger ones by `each` and `having`.
 */
type Form = (value: unknown) => boolean
const words: Form = value => typeof value === 'string'
/**
 * NaN fails here too, because NaN >= 0 is false.
 */
const amount: Form = value => typeof value === 'number' && value >= 0
const each =
  (form: Form): Form =>
  value =>
    Array.isArray(value) && value.every(form)
/**
 * Looks at the listed fields only, so an object with further fields still fits.
 */
const having =
  (forms: Record<string, Form>): Form =>
  value =>
    typeof value === 'object' &&
    value !== null &&
    Object.entries(forms).every(([field, form]) => form(own(value as Record<string, unknown>, field)))

const station = having({ id: words, n: words })
/** What each field of the snapshot looks like: everybody's pages show it. */
const formOfField: Readonly<Record<keyof typeof partOfField, Form>> = {
  games: each(having({ id: words, t: words })),
  gach: having({ d: amount, t: amount }),
  stations: each(station),
  songs: each(having({ a: words, t: words })),
  // Null is a real answer here: it passes the check, is stored and is shown, whereas a missing
  // `top` is left out.
  top: value => value === null || station(value),
  sec: amount,
  rach: having({ rank: words, points: amount, done: amount, total: amount, level: amount }),
}

/** Where a bare name leads. A website has no such place: its address must be written out. */
const networks = {
  instagram: 'https://www.instagram.com/',
  tiktok: 'https://www.tiktok.com/@',
  youtube: 'https://www.youtube.com/@',
  x: 'https://x.com/',
  twitch: 'https://www.twitch.tv/',
  facebook: 'https://www.facebook.com/',
  website: '',
} as const

const pageSize = 24
/**
 * Counted in characters of the JSON text, not in bytes.
 */
const largestSnapshot = 20_000

export function createProfiles(folder: string) {
  const profiles = new Table<Profile>(join(folder, 'profiles.json'))
  const reports = new Table<{ slug: string; reason: string }>(join(folder, 'profile-reports.json'))

  // The table is keyed by uid, so a slug has to be searched for. Both refusals are 404 and differ
  // in their text alone.
  function withSlug(slug: string): Profile {
    const profile = [...profiles.values()].find(candidate => candidate.slug === slug)
    if (!profile) throw new HttpError(404, 'Dieses Profil gibt es nicht.')
    if (!profile.public) throw new HttpError(404, 'Dieses Profil ist nicht öffentlich.')
    return profile
  }

  return {
    /** As its owner edits it; null when there is none yet. */
    get({ uid }: Account) {
      const profile = profiles.get(uid)
      if (!profile) return null
      // The snapshot is laid flat beside the other fields, under the names that `save` reads from
      // the body, so the page can send back what it got.
      const { snapshot, ...fields } = profile
      return { ...fields, ...snapshot }
    },

    // Replaces the whole record: a text left out becomes empty, not what it was before. Whatever
    // throws does so before `profiles.set`, so a refused save leaves the old profile in place. The
    // slug survives from the first save, which keeps shared addresses working.
    save(account: Account, body: Record<string, unknown>): Pick<Profile, 'slug' | 'support'> {
      // A part that was sent counts as shown only when it is exactly true. One that was not sent
      // stays absent, which `publicForm` reads as shown.
      const sections = record(body.sections, value => value === true)
      const profile: Profile = {
        slug: profiles.get(account.uid)?.slug ?? newSlug(),
        nick: nickname(body.nick),
        public: body.public === true,
        avatar: text(body.avatar, 8),
        bio: text(body.bio, 140),
        sections,
        social: record(body.social, value => text(value, 200)),
        snapshot: snapshot(body),
        support: sections.support && gaveMoney(account) ? new Date().getFullYear() : 0,
      }
      // An empty name is allowed and means no link. Anything else must lead to an address now,
      // since the stored text is turned into one again at every view.
      for (const [network, name] of Object.entries(profile.social)) {
        if (name && !link(network, name)) throw new HttpError(400, `Diesen Link kennen wir nicht: ${name}`)
      }
      profiles.set(account.uid, profile)
      return { slug: profile.slug, support: profile.support }
    },

    delete: ({ uid }: Account) => profiles.delete(uid),

    view: (slug: string) => publicForm(withSlug(slug)),

    list(search: string, wantedPage: number) {
      const wanted = search.trim().toLocaleLowerCase('de')
      const found = [...profiles.values()]
        .filter(profile => profile.public && profile.nick.toLocaleLowerCase('de').includes(wanted))
        .sort((a, b) => a.nick.localeCompare(b.nick, 'de'))
      // An empty result still has one page, so the page number below never drops to 0.
      const pages = Math.max(1, Math.ceil(found.length / pageSize))
      // NaN and 0 become 1, 2.7 becomes 2, and 9 of 3 pages becomes 3.
      const page = Math.min(Math.max(1, Math.floor(wantedPage) || 1), pages)
      const items = found.slice((page - 1) * pageSize, page * pageSize).map(profile => {
        const { social, support, ...item } = publicForm(profile)
        return { slug: profile.slug, ...item }
      })
      return { items, page, pages }
    },

    // `withSlug` throws for unknown and hidden profiles, so those cannot be reported. The random
    // key lets several reports on one profile stand side by side, and a long reason is cut, not
    // refused.
    report(slug: string, reason: string): void {
      reports.set(newSlug(), { slug: withSlug(slug).slug, reason: reason.slice(0, 200) })
    },

    close(): void {
      profiles.flush()
      reports.flush()
    },
  }
}

/** What everybody may see of a profile. */
function publicForm({ nick, avatar, bio, sections, social, snapshot, support }: Profile) {
  const links = Object.entries(social).map(([network, name]) => [network, link(network, name)])
  // A part is hidden only by an explicit false. The field `sec` follows the switch named `time`;
  // the others share their part's name.
  const shown = Object.entries(partOfField).filter(
    ([field, part]) => sections[part] !== false && snapshot[field] !== undefined,
  )
  // Spreading a support of 0 adds nothing, so the field is missing when there is no badge.
  return {
    nick,
    avatar,
    bio,
    social: Object.fromEntries(links.filter(([, address]) => address)) as Record<string, string>,
    ...(support && { support }),
    ...Object.fromEntries(shown.map(([field]) => [field, snapshot[field]])),
  }
}

/** The address behind what somebody typed; empty when there is none. */
function link(network: string, typed: string): string {
  // A full https address is taken as it stands, for whichever network it was entered. Blanks,
  // quotes and angle brackets rule it out.
  if (/^https:\/\/[^\s"'<>]+$/.test(typed)) return typed
  const base = own(networks, network)
  return base && /^@?[\w.-]+$/.test(typed) ? base + typed.replace('@', '') : ''
}

function nickname(value: unknown): string {
  const nick = text(value, 24)
  // The minimum counts code points, the maximum in `text` UTF-16 units: a fox emoji is one towards
  // the 3 but two towards the 24.
  if ([...nick].length < 3) throw new HttpError(400, 'Der Spitzname braucht 3 bis 24 Zeichen.')
  return nick
}

/**
 * Anything but a string counts as empty. The length is measured after trimming, and too long a
 * text is refused, not cut.
 */
function text(value: unknown, longest: number): string {
  const typed = typeof value === 'string' ? value.trim() : ''
  if (typed.length > longest) throw new HttpError(400, `Höchstens ${longest} Zeichen: ${typed}`)
  return typed
}

/**
 * Entries after the twentieth are dropped silently, and a value that is no object gives an empty
 * record.
 */
function record<T>(value: unknown, read: (value: unknown) => T): Record<string, T> {
  const entries = Object.entries(typeof value === 'object' && value ? value : {})
  return Object.fromEntries(entries.slice(0, 20).map(([key, entry]) => [key, read(entry)]))
}

/**
 * Picks the known fields out of the body and ignores the rest. Only undefined counts as missing; a
 * null must pass the field's own check.
 */
function snapshot(body: Record<string, unknown>): Record<string, unknown> {
  const fields = Object.entries(formOfField).flatMap(([field, fits]) => {
    if (body[field] === undefined) return []
    if (!fits(body[field])) throw new HttpError(400, `Das können wir nicht lesen: ${field}`)
    return [field]
  })
  const numbers = Object.fromEntries(fields.map(field => [field, body[field]]))
  if (JSON.stringify(numbers).length > largestSnapshot) throw new HttpError(400, 'Das Profil ist zu groß.')
  return numbers
}

/**
 * Goes by the sample players' e-mail addresses, so an account outside that list never gets the
 * badge.
 */
const gaveMoney = ({ email }: Account) =>
  samplePlayers.some(player => player.email === email && player.supporter)

/**
 * Ten digits in base 36, where 35 becomes 'z'. With 36 to the tenth possibilities a duplicate is
 * unlikely, and none is looked for.
 */
const newSlug = () => Array.from({ length: 10 }, () => randomInt(36).toString(36)).join('')
