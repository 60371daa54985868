/** Adds browser functions that jsdom lacks, and finds elements by what the user sees. */
import { Blob, File } from 'node:buffer'

type SightCallback = (
  entries: { target: Element; isIntersecting: boolean; boundingClientRect: DOMRect }[],
) => void
const observers = new Set<SightObserver>()

class SightObserver {
  private readonly targets = new Set<Element>()
  constructor(private callback: SightCallback) {}
  observe(target: Element): void {
    this.targets.add(target)
    observers.add(this)
  }
  unobserve = (target: Element): void => void this.targets.delete(target)
  disconnect(): void {
    this.targets.clear()
    observers.delete(this)
  }
  showAll(): void {
    const entry = { isIntersecting: true, boundingClientRect: new DOMRect(0, 0, 100, 100) }
    this.callback([...this.targets].map((target) => ({ target, ...entry })))
  }
}

/** Scrolls every list to its end. */
export const reachEnd = (): void => [...observers].forEach((observer) => observer.showAll())

class SizeObserver {
  observe = (): void => {}
  unobserve = (): void => {}
  disconnect = (): void => {}
}

class BlobReader {
  result = ''
  onload = (): void => {}
  async readAsDataURL(blob: Blob): Promise<void> {
    this.result = `data:${blob.type};base64,${Buffer.from(await blob.arrayBuffer()).toString('base64')}`
    this.onload()
  }
}

/** Node's `fetch` can't send jsdom's files and forms, so Node's own classes replace them. */
export async function useNodeFiles(): Promise<void> {
  const headers = { 'content-type': 'application/x-www-form-urlencoded' }
  const FormData = (await new Response('', { headers }).formData()).constructor
  Object.assign(globalThis, { Blob, File, FormData, FileReader: BlobReader })
}

export function completeBrowser(): void {
  Object.assign(globalThis, { IntersectionObserver: SightObserver, ResizeObserver: SizeObserver })
  globalThis.CSS ??= { supports: () => true } as unknown as typeof CSS
  for (const name of ['scrollTo', 'scrollBy', 'scrollIntoView'] as const) Element.prototype[name] ??= () => {}
  // In jsdom these only log an error.
  window.scrollTo = () => {}
  Object.assign(HTMLMediaElement.prototype, { load() {}, pause() {}, async play() {} })
}

/** A popup that is sliding out counts as hidden. */
const isHidden = (element: Element): boolean =>
  element instanceof HTMLElement &&
  (Boolean(element.hidden) ||
    element.style.display === 'none' ||
    element.matches('.ph-popup[class*=-leave-active]'))

/** All elements in `root`, except those that are hidden by `v-show` or in a closed popup. */
export const visibleIn = (root: Element): Element[] =>
  [...root.children].flatMap((child) => (isHidden(child) ? [] : [child, ...visibleIn(child)]))

function rawText(node: Node): string {
  if (node instanceof Text) return node.data
  return node instanceof Element && !isHidden(node) ? [...node.childNodes].map(rawText).join('') : ''
}

/** The text as the user reads it, without hidden parts and icons. */
export const textOf = (node: Node): string =>
  rawText(node)
    .replace(/[\uE000-\uF8FF]/g, '')
    .replace(/\s+/g, ' ')
    .trim()

export type Label = string | RegExp

export const matches = (text: string | null, label: Label): boolean =>
  text !== null && (typeof label === 'string' ? text === label : label.test(text))

/** The innermost elements with this whole text or `aria-label`. */
export function findLabelled(root: Element, label: Label): Element[] {
  const found = visibleIn(root).filter(
    (element) => matches(textOf(element), label) || matches(element.getAttribute('aria-label'), label),
  )
  return found.filter((element) => !found.some((other) => other !== element && element.contains(other)))
}
