import type { VueWrapper } from '@vue/test-utils'
import { afterAll, vi } from 'vitest'
import { getPages } from '@/platform'
import { pressBack } from '@/platform/pages/backPress'
import { topPage } from '@/platform/pages/stack'
import { matches, findLabelled, reachEnd, visibleIn, textOf, type Label } from './dom'
import { server, settle } from './network'

export interface Where {
  /** Only in the row or card that shows this text. */
  near?: Label
  /** Index among several matches. By default the last one, which is in the popup if one is open. */
  nth?: number
}

const topBox = (): Element => topPage()?.box.value ?? document.body
const notice = (part: string) => document.querySelector(`.ph-notice__${part}.ph-notice--shown`)
const isMasked = (): boolean => notice('mask') !== null && !document.querySelector('.ph-notice--aside')

const toasts: string[] = []
function recordToasts(changes: MutationRecord[]): void {
  for (const { target, addedNodes } of changes)
    if (target instanceof Element && target.matches('.ph-notice__text'))
      toasts.push(...[...addedNodes].map(textOf))
}
const toastWatcher = new MutationObserver(recordToasts)
toastWatcher.observe(document.body, { childList: true, subtree: true })
afterAll(() => toastWatcher.disconnect())

function toastsSoFar(): string[] {
  recordToasts(toastWatcher.takeRecords())
  return [...toasts]
}
export const forgetToasts = (): void => void toasts.splice(0, toastsSoFar().length)

/** The system's alert, or else the dialog of the top page. */
const dialog = (): Element | undefined =>
  document.querySelector('.ph-alert') ??
  visibleIn(topBox()).findLast((element) => element.matches('[role=alertdialog], .zr-box'))

function candidatesNear(text: Label, candidates: Element[]): Element[] {
  let row: Element | null | undefined = findLabelled(topBox(), text).at(-1)
  while (row && !candidates.some((candidate) => row?.contains(candidate))) row = row.parentElement
  return candidates.filter((candidate) => row?.contains(candidate))
}

/** Waits until the element is there, as a user would. */
const find = (label: Label, { near, nth = -1 }: Where, candidates: () => Element[]): Promise<Element> =>
  vi.waitFor(
    () => {
      const found = (near ? candidatesNear(near, candidates()) : candidates()).at(nth)
      if (!found)
        throw new Error(`No "${label}" on ${topPage()?.record.route}, which shows: ${textOf(topBox())}`)
      return found
    },
    { timeout: 5000, interval: 10 },
  )

async function click(element: Element): Promise<void> {
  element.dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true }))
  await settle()
}

async function tap(label: Label, where: Where = {}): Promise<void> {
  const element = await find(label, where, () => (isMasked() ? [] : findLabelled(topBox(), label))).catch(
    (error: unknown) => {
      throw isMasked() ? new Error(`The loading mask covers "${label}".`) : error
    },
  )
  await click(element)
}

const field = (label: Label, where: Where = {}) =>
  find(label, where, () => {
    const fields = visibleIn(topBox()).filter((element) => element.matches('input, textarea'))
    const named = fields.filter((one) =>
      ['placeholder', 'aria-label'].some((name) => matches(one.getAttribute(name), label)),
    )
    return named.length ? named : candidatesNear(label, fields)
  }) as Promise<HTMLInputElement>

/** What the user does and sees. Each action resolves when all requests are done and their replies
 * shown, but before a closed page has moved away: wait for what `closeThen` does with `vi.waitFor`. */
export const screenOf = (wrapper: VueWrapper) => ({
  /** For elements without a text: `wrapper.get('.price')`, `wrapper.findComponent(…)`. */
  wrapper,
  settle,

  /** Taps the element of the top page with exactly this text or `aria-label`. */
  tap,

  async tapInTurn(...labels: Label[]): Promise<void> {
    for (const label of labels) await tap(label)
  },

  /** Waits before the tap, since a button ignores a second tap for half a second. */
  async tapAgain(label: Label, where?: Where): Promise<void> {
    await new Promise((resolve) => setTimeout(resolve, 520))
    await tap(label, where)
  },

  /** Finds the field with this placeholder or `aria-label`, or beside this text. */
  field,

  /** Replaces the field's text and leaves the field, with `enter` by the keyboard's confirm key. */
  async type(
    label: Label,
    text: string,
    { enter, ...where }: Where & { enter?: boolean } = {},
  ): Promise<void> {
    const input = await field(label, where)
    input.focus()
    input.value = text
    input.dispatchEvent(new Event('input', { bubbles: true }))
    await settle()
    if (enter)
      for (const type of ['keydown', 'keypress', 'keyup'])
        input.dispatchEvent(new KeyboardEvent(type, { key: 'Enter', keyCode: 13, bubbles: true }))
    input.dispatchEvent(new Event('change', { bubbles: true }))
    input.blur()
    await settle()
  },

  /** Taps a button of the open dialog. Returns the dialog's text. */
  async answer(button: Label = '确定'): Promise<string> {
    const element = await find(button, {}, () => {
      const box = dialog()
      return box ? findLabelled(box, button) : []
    })
    const said = textOf(dialog()!)
    await click(element)
    return said
  },

  /** The phone's back key. */
  async back(): Promise<void> {
    pressBack()
    await settle()
  },

  /** The button in the title bar, also when it is an icon. */
  tapBarButton: async () =>
    click(await find('bar button', {}, () => [...topBox().querySelectorAll('.title-bar-button')])),

  /** Scrolls every list to its end, where it loads its next page. */
  async reachEnd(): Promise<void> {
    reachEnd()
    await settle()
  },

  /** Calls the opener's listener, as the top page does by its `emit`. */
  async emit(name: string, ...values: unknown[]): Promise<void> {
    const listener = topPage()?.listeners[name]
    if (!listener) throw new Error(`Nobody listens for "${name}" of ${topPage()?.record.route}.`)
    listener(...(values as never[]))
    await settle()
  },

  /** The whole text of the top page, including its title and open popups. */
  text: (): string => textOf(topBox()),
  /** The texts of all visible elements of the top page that match the selector. */
  texts: (selector: string): string[] =>
    visibleIn(topBox())
      .filter((element) => element.matches(selector))
      .map(textOf),
  title: (): string | undefined => topPage()?.title.value,
  /** '' if none is shown. */
  toast: (): string => notice('toast')?.textContent ?? '',
  /** All toasts of this test, in order. */
  toasts: toastsSoFar,
  /** '' if none is open. */
  dialog: (): string => textOf(dialog() ?? new Text()),
  isMasked,
  /** The open pages from bottom to top. */
  routes: (): string[] => getPages().map(({ route }) => route),
  top: () => {
    const { route, query } = getPages().at(-1)!
    return { route, query }
  },
  /** The parameters (from query and body) of all calls whose path ends with `path`. */
  sent: (path: string) => server.requests(path).map(({ query, body }) => ({ ...query, ...body })),
})

export type Screen = ReturnType<typeof screenOf>
