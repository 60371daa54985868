/** What a page needs of a browser and jsdom lacks, and how a test finds what the user sees. */
import { Blob, File } from 'node:buffer'

type Tell = (entries: { target: Element; isIntersecting: boolean; boundingClientRect: DOMRect }[]) => void
const observers = new Set<SightObserver>()

class SightObserver {
  private readonly targets = new Set<Element>()
  constructor(private tell: Tell) {}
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
    this.tell([...this.targets].map((target) => ({ target, ...entry })))
  }
}

/** Brings the end of every list into sight. */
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

/** jsdom's files and forms can't travel in Node's requests, so Node's own take their place. */
export async function useNodeFiles(): Promise<void> {
  const headers = { 'content-type': 'application/x-www-form-urlencoded' }
  const FormData = (await new Response('', { headers }).formData()).constructor
  Object.assign(globalThis, { Blob, File, FormData, FileReader: BlobReader })
}

export function completeBrowser(): void {
  Object.assign(globalThis, { IntersectionObserver: SightObserver, ResizeObserver: SizeObserver })
  globalThis.CSS ??= { supports: () => true } as unknown as typeof CSS
  for (const name of ['scrollTo', 'scrollBy', 'scrollIntoView'] as const) Element.prototype[name] ??= () => {}
  // jsdom has these, but only to complain.
  window.scrollTo = () => {}
  Object.assign(HTMLMediaElement.prototype, { load() {}, pause() {}, async play() {} })
}

/** A popup that is sliding out takes no taps any more. */
const isHidden = (element: Element): boolean =>
  element instanceof HTMLElement &&
  (Boolean(element.hidden) ||
    element.style.display === 'none' ||
    element.matches('.ph-popup[class*=-leave-active]'))

/** Everything in `root` that no `v-show` or closed popup hides, in the order of the document. */
export const shownIn = (root: Element): Element[] =>
  [...root.children].flatMap((child) => (isHidden(child) ? [] : [child, ...shownIn(child)]))

function rawText(node: Node): string {
  if (node instanceof Text) return node.data
  return node instanceof Element && !isHidden(node) ? [...node.childNodes].map(rawText).join('') : ''
}

/** As it is read: without hidden parts and the glyphs of the icon font, blanks run together. */
export const textOf = (node: Node): string =>
  rawText(node)
    .replace(/[\uE000-\uF8FF]/g, '')
    .replace(/\s+/g, ' ')
    .trim()

export type Label = string | RegExp

export const fits = (text: string | null, label: Label): boolean =>
  text !== null && (typeof label === 'string' ? text === label : label.test(text))

/** The innermost elements with this whole text or `aria-label`. */
export function labelled(root: Element, label: Label): Element[] {
  const found = shownIn(root).filter(
    (element) => fits(textOf(element), label) || fits(element.getAttribute('aria-label'), label),
  )
  return found.filter((element) => !found.some((other) => other !== element && element.contains(other)))
}
