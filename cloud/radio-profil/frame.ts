/** What all views of the profiles share. */
import { type Html, html } from '../shared/html.ts'

export interface RadioProfileOptions {
  mode?: string
  slug?: string
  /** A fresh token each time; empty while signed out. */
  token?(): Promise<string>
  nav?(mode: string, slug?: string): void
  catalogUrl?: string
}

export interface View {
  host: HTMLElement
  options: RadioProfileOptions
  signedIn: boolean
  /** Whether the host still shows this view; an answer that comes too late draws nothing. */
  current(): boolean
}

export const NO_CONNECTION = 'Keine Verbindung – bitte später erneut versuchen.'
export const FAILED = 'Das hat nicht geklappt.'

/** Without a mode there are no tabs. */
export function draw({ host, signedIn }: View, title: string, content: Html, mode?: 'me' | 'list'): void {
  const tab = (id: 'me' | 'list', label: string) =>
    html`<button type="button" role="tab" class="sdp-btn${mode === id ? ' on' : ''}" aria-selected="${String(mode === id)}" data-sdp-go="${id}">${label}</button>`
  const tabs = [...(signedIn ? [tab('me', '🙂 Mein Profil')] : []), tab('list', '👥 Nutzerliste')]
  host.innerHTML = html`<div class="sdp">
    <p class="sdp-k">SANDORIX RADIO</p>
    <h1>${title}</h1>
    ${mode ? html`<div class="sdp-tabs" role="tablist">${tabs}</div>` : html``}
    ${content}
  </div>`.markup
}

export const card = (text: string): Html => html`<div class="sdp-card">${text}</div>`

export const loading = ({ host }: View, text: string): void => {
  host.innerHTML = html`<div class="sdp"><p class="mut">${text}</p></div>`.markup
}

/** An element that the view has just drawn. */
export const inside = <Kind extends HTMLElement>({ host }: View, id: string): Kind => {
  const found = host.querySelector<Kind>(`#${id}`)
  if (!found) throw new Error(`The view has no element "${id}".`)
  return found
}

export function say(line: HTMLElement, text: string, kind: 'ok' | 'err' | '' = ''): void {
  line.className = `sdp-msg ${kind}`
  line.textContent = text
}

/** 3 Std. 20 Min. */
export function dur(seconds: unknown): string {
  const whole = Math.max(0, Math.round(Number(seconds) || 0))
  const hours = Math.floor(whole / 3600)
  const minutes = `${Math.floor((whole % 3600) / 60)} Min.`
  return hours ? `${hours} Std. ${minutes}` : minutes
}
