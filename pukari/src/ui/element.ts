/** Builds the page's elements. */
import { own } from '../core/lookup.ts'
import { TYPES } from '../data/types.ts'

type Listeners = {
  [Name in keyof HTMLElementEventMap as `on${Name}`]?:
    | ((event: HTMLElementEventMap[Name]) => unknown)
    | null
    | undefined
}

/** Missing, null and false values are skipped; other names than these become attributes. */
export interface Attributes extends Listeners {
  /** In addition to the descriptor's. */
  class?: string | false | null | undefined
  style?: string | Readonly<Record<string, string | number>> | null | undefined
  text?: string | number | null | undefined
  /** Markup: never anything that came from outside. */
  html?: string | null | undefined
  dataset?: Readonly<Record<string, string | number>> | null | undefined
  /** An element got the focus of the controls, see `FocusNav`. */
  onnavfocus?: (event: CustomEvent) => unknown
  [attribute: string]: unknown
}

export type Children = Node | string | number | null | undefined | false | readonly Children[]

type TagOf<Descriptor extends string> = Descriptor extends `${infer Tag}#${string}`
  ? Tag
  : Descriptor extends `${infer Tag}.${string}`
    ? Tag
    : Descriptor

type ElementOf<Descriptor extends string> =
  TagOf<Descriptor> extends keyof HTMLElementTagNameMap
    ? HTMLElementTagNameMap[TagOf<Descriptor>]
    : HTMLElement

/** `h('button.card.focusable', { onclick }, ['Text', element])`; an id follows the tag: "div#dialog.wide". */
export function h<Descriptor extends string>(
  descriptor: Descriptor,
  attributes?: Attributes | null,
  children?: Children,
): ElementOf<Descriptor> {
  const [head = '', ...classes] = descriptor.split('.')
  const [tag, id] = head.split('#')
  const element = document.createElement(tag || 'div')
  if (id) element.id = id
  element.classList.add(...classes)
  for (const [name, value] of Object.entries(attributes ?? {})) {
    if (value !== undefined && value !== null && value !== false) setAttribute(element, name, value)
  }
  append(element, children)
  return element as ElementOf<Descriptor>
}

function setAttribute(element: HTMLElement, name: string, value: unknown): void {
  if (name === 'class') element.classList.add(...String(value).split(/\s+/).filter(Boolean))
  else if (name === 'style' && typeof value === 'object') setStyle(element.style, value as object)
  else if (name === 'html') element.innerHTML = String(value)
  else if (name === 'text') element.textContent = String(value)
  else if (name === 'dataset') Object.assign(element.dataset, value)
  else if (name.startsWith('on')) listen(element, name.slice(2).toLowerCase(), value as Listener)
  else element.setAttribute(name, value === true ? '' : String(value))
}

function setStyle(style: CSSStyleDeclaration, rules: object): void {
  for (const [name, value] of Object.entries(rules)) {
    if (name.includes('-')) style.setProperty(name, String(value))
    else Object.assign(style, { [name]: value })
  }
}

type Listener = (event: Event) => unknown

/** Nobody waits for what a press sets off, so its failure is reported here. */
function listen(element: HTMLElement, event: string, listener: Listener): void {
  element.addEventListener(event, occurred => {
    const result = listener(occurred)
    if (result instanceof Promise) result.catch(error => console.error('PUKARI', error))
  })
}

function append(element: HTMLElement, child: Children): void {
  if (Array.isArray(child)) for (const one of child) append(element, one)
  else if (child !== undefined && child !== null && child !== false) element.append(child as Node | string)
}

/** The pill of a creature's or a move's type; nothing for a type that doesn't exist. */
export function typeBadge(id: string | undefined): HTMLElement | null {
  const type = own(TYPES, id)
  return type
    ? h('span.type', { style: { '--type': type.color } }, [h('i', null, type.icon), ` ${type.name}`])
    : null
}

/** Below these shares of the whole, in per cent, the bar turns yellow and red. */
const MIDDLE = 50
const LOW = 22

/** `max` is above zero. */
export function hpBar(hp: number, max: number, cls?: string): HTMLElement {
  const share = Math.min(100, Math.max(0, (hp / max) * 100))
  const level = share < LOW ? 'low' : share < MIDDLE && 'mid'
  const bar = h('div.bar', { class: cls }, h('i', { style: { width: `${share}%` } }))
  if (level) bar.classList.add(level)
  return bar
}
