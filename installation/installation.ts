/** What differs from one installation of the site to the next. */
import type { GameAchRow } from '../cloud/shared/ach.ts'
import type { BoardDef } from '../cloud/shared/board.ts'

/** Everything here ends up in scripts that players load, so nothing in it is a secret. */
export interface Installation {
  /** Base address of the radio portal, ending in "/": its API, its sign-in page, its pairing link. */
  portalBase: string
  /** Host names of the portal; a page on one of them (or below) talks to its own origin. */
  portalHosts: readonly string[]
  /** Address of this site's root folder as the public reaches it, ending in "/". */
  publicBase: string
  /** Host names under which the cloud provider's sign-in window may be opened, sub-domains included. */
  signInHosts: readonly string[]
  /** Origins of the pages that may exchange the account with a page of ours in their frame. */
  trustedOrigins: readonly string[]
  /** Hosts from which the native apps serve their local copies of the site. */
  appHosts: Readonly<Record<'android' | 'windows', string>>
  cloud: {
    /** Empty switches every cloud feature off. */
    projectId: string
    apiKey: string
    /** Empty means the project's default domain. */
    authDomain: string
    /** Each endpoint is the address before the version segment ("/v1/…"), without a slash at its end. */
    firestore: string
    secureToken: string
    identityToolkit: string
    /** Folder of the provider's web client modules, ending in "/". */
    webClientBase: string
  }
  /**
   * Servers that help two devices in different networks to reach each other. Without this, they are public
   * ones.
   */
  iceServers?: RTCIceServer[]
  radio: {
    /** Folder of the live streams, without a slash at its end; a station's slug follows. */
    streamBase: string
    apiBase: string
    stations: readonly { slug: string; title: string; name: string }[]
    /** Name of the radio platform, and the sites that are named as the music's source. */
    platform: string
    sites: readonly { label: string; url: string }[]
  }
  /** Leaderboards of the operator's other games, by their cloud names; an empty list keeps a game out. */
  boards: Readonly<Record<string, readonly BoardDef[]>>
  /** By kind of game ("abenteuer", "action", "denken", "quiz", "sim", "tisch", "musik") their cloud names. */
  genres: Readonly<Record<string, readonly string[]>>
  /** How achievements are found in their saves, by cloud names. */
  gameAchievements: Readonly<Record<string, GameAchRow>>
  /** Where other games keep a document for each player, to be deleted with the account. */
  playerCollections: readonly string[]
  /** Where the usage beacon reports to. */
  statsUrl: string
  /** Signed in with this verified address, a player may moderate. */
  operatorEmail: string
  /** Page for a new issue in the public tracker. */
  issueTracker: string
  /** What the legal pages say of the operator; lines are separated by line breaks. */
  operator: Readonly<Record<'name' | 'address' | 'email' | 'phone' | 'vat', string>>
}
