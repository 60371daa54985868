// @vitest-environment jsdom
import { mount, type VueWrapper } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { defineComponent, h, nextTick, type Component } from 'vue'
import { pressBack } from './backPress'
import { onBackPress, onBarButtonTap, onHide, onLoad, onShow, onUnload, callForegroundHooks } from './hooks'
import PageStack from './PageStack.vue'
import { setTabBadge } from './pageTable'
import { prefetchViews, prerenderTab } from './prefetch'
import { getPages, goBack, openPage, openStartPage, replacePage, setUpPages, switchTab } from './stack'
import type { PageContext, PageStyle } from './types'
import { usePageContext } from './usePageContext'

const log: string[] = []
const contexts: Record<string, PageContext> = {}
let keepsOpen = false
let screen: VueWrapper

/** A page that logs its hooks. It has two show hooks, one of them in a component inside it. */
const pageOf = (name: string): Component => {
  const Part = defineComponent(() => {
    onShow(() => void log.push(`${name} part show`))
    return () => h('i')
  })
  return defineComponent(() => {
    contexts[name] = usePageContext()
    onLoad((query) => void log.push(`${name} load ${JSON.stringify(query)}`))
    onShow(() => void log.push(`${name} show`))
    onHide(() => void log.push(`${name} hide`))
    onUnload(() => void log.push(`${name} unload`))
    onBackPress(() => keepsOpen)
    onBarButtonTap((index) => void log.push(`${name} button ${index}`))
    return () => h('p', [name, h(Part)])
  })
}

const styles: Record<string, PageStyle[]> = {
  start: ['quit', 'own-bar'],
  home: ['quit', 'own-bar'],
  mine: ['quit'],
  a: [],
  b: [],
  modal: ['overlay', 'fades-in'],
  unwritten: ['own-bar'],
}
const leaveApp = vi.fn()

/** Resolves when everything that the last change causes has happened. */
const settled = async () => {
  for (let round = 0; round < 10; round++) await nextTick()
}
const routes = () => getPages().map(({ route }) => route)
const boxOf = (route: string) => screen.find<HTMLElement>(`[data-route=${route}]`).element
/** What has been logged since the last call. */
const taken = () => log.splice(0)

beforeEach(async () => {
  const components = Object.fromEntries(
    Object.keys(styles)
      .filter((route) => route !== 'unwritten')
      .map((route) => [route, pageOf(route)]),
  )
  setUpPages({
    pages: Object.entries(styles).map(([route, pageStyles]) => ({
      route,
      title: route,
      styles: pageStyles,
      button: route === 'a' ? { text: '编辑', look: 'text' } : undefined,
    })),
    tabs: ['home', 'mine'].map((route) => ({ route, text: route, picture: '', selectedPicture: '' })),
    view: (route) => async () => ({
      default: components[route] ?? (await Promise.reject(new Error('offline'))),
    }),
    leaveApp,
  })
  openStartPage()
  screen = mount(PageStack, { slots: { failed: '<b>not loaded</b>' }, attachTo: document.body })
  await settled()
  switchTab('/home')
  await settled()
  taken()
})

afterEach(() => {
  screen.unmount()
  keepsOpen = false
  leaveApp.mockClear()
})

test('each hook is called once, in order', async () => {
  openPage('/a', { query: { text: '100% & more' } })
  await settled()
  expect(taken()).toEqual(['home hide', 'a load {"text":"100% & more"}', 'a show', 'a part show'])
  openPage('/b')
  await settled()
  expect(taken()).toEqual(['a hide', 'b load {}', 'b show', 'b part show'])
  goBack()
  await settled()
  expect(taken()).toEqual(['b unload', 'a show', 'a part show'])
  switchTab('/home')
  await settled()
  expect(taken()).toEqual(['a unload', 'home show', 'home part show'])
})

test('two steps back in one tick close two pages, and the one between is never shown', async () => {
  openPage('/a')
  await settled()
  openPage('/b')
  await settled()
  taken()
  goBack()
  goBack()
  await settled()
  expect(routes()).toEqual(['home'])
  expect(taken()).toEqual(['b unload', 'a unload', 'home show', 'home part show'])
  goBack(5)
  expect(routes()).toEqual(['home'])
})

test('a page that closes before it is mounted is never shown', async () => {
  openPage('/a')
  goBack()
  await settled()
  openPage('/a')
  await nextTick()
  goBack()
  await settled()
  expect(taken().filter((line) => line.startsWith('a'))).toEqual([])
  expect(screen.text()).not.toContain('a')
})

test('an overlay leaves the page below visible, and calls none of its hide and show hooks', async () => {
  openPage('/a')
  await settled()
  taken()
  openPage('/modal')
  await settled()
  expect(contexts.a.isTop).toBe(false)
  expect(boxOf('a').style.visibility).toBe('')
  goBack()
  await settled()
  expect(taken()).toEqual(['modal load {}', 'modal show', 'modal part show', 'modal unload'])
  expect(contexts.a.isTop).toBe(true)
})

test('one route can be open several times with different queries; covered pages are hidden but stay mounted', async () => {
  for (const id of [1, 2, 3]) openPage('/a', { query: { id } })
  await settled()
  expect(getPages().map(({ query }) => query.id)).toEqual([undefined, '1', '2', '3'])
  const boxes = screen.findAll('[data-route=a]')
  expect(boxes.map((box) => (box.element as HTMLElement).style.visibility)).toEqual(['hidden', 'hidden', ''])
})

test('a covered page keeps its scroll position', async () => {
  openPage('/a')
  await settled()
  const scroll = () => screen.find('[data-route=a] .page-scroll').element
  scroll().scrollTop = 500
  openPage('/b')
  await settled()
  goBack()
  await settled()
  expect(scroll().scrollTop).toBe(500)
})

test('answers reach the opener with their values, also after the page has closed', async () => {
  const answers: unknown[] = []
  openPage('/modal', { events: { success: (...values: unknown[]) => answers.push(values) } })
  await settled()
  const { emit } = contexts.modal
  emit('success')
  goBack()
  await settled()
  emit('success', 1, 'two')
  emit('nobody')
  emit('toString')
  expect(answers).toEqual([[], [1, 'two']])
})

test('a dialog that closes and then emits may make its opener close, too', async () => {
  openPage('/a')
  await settled()
  openPage('/modal', { events: { success: () => goBack() } })
  await settled()
  goBack()
  contexts.modal.emit('success')
  await settled()
  expect(routes()).toEqual(['home'])
})

test('tab pages are kept, all others close when the tab changes', async () => {
  openPage('/a')
  await settled()
  switchTab('/mine')
  await settled()
  expect(taken().slice(-4)).toEqual(['a unload', 'mine load {}', 'mine show', 'mine part show'])
  switchTab('/home')
  openPage('/b')
  await settled()
  expect(routes()).toEqual(['home', 'b'])
  expect(taken()).toEqual(['mine hide', 'b load {}', 'b show', 'b part show'])
  goBack()
  await settled()
  expect(taken()).toEqual(['b unload', 'home show', 'home part show'])
  expect(screen.findAll('.page-tab')).toHaveLength(2)
})

test('a tab is rendered in advance when nothing scrolls any more, and shown when the user opens it', async () => {
  await prefetchViews(['mine'])
  vi.useFakeTimers()
  const prerendered = prerenderTab('mine')
  for (let scrolls = 0; scrolls < 5; scrolls++) {
    await vi.advanceTimersByTimeAsync(900)
    screen.get('.page-scroll').element.dispatchEvent(new Event('scroll'))
  }
  expect(screen.find('[data-route=mine]').exists()).toBe(false)
  await vi.advanceTimersByTimeAsync(1000)
  vi.useRealTimers()
  await prerendered
  await settled()
  expect([contexts.mine.isTop, routes(), taken()]).toEqual([false, ['home'], ['mine load {}']])
  switchTab('/mine')
  await settled()
  expect(taken()).toEqual(['home hide', 'mine show', 'mine part show'])
})

test('a tab that the user leaves before its file has loaded is there when the user returns', async () => {
  switchTab('/mine')
  switchTab('/home')
  await settled()
  switchTab('/mine')
  await settled()
  expect(taken().slice(-2)).toEqual(['mine show', 'mine part show'])
})

test('a route that does not exist leads to the home tab, a tab route to its tab', async () => {
  openPage('/a')
  openPage('/nowhere', { query: { id: 1 } })
  expect(routes()).toEqual(['home'])
  openPage('/a')
  openPage('/mine')
  expect(routes()).toEqual(['mine'])
})

test('replacing closes the top page, but never a tab', async () => {
  openPage('/a')
  await settled()
  replacePage('/b')
  await settled()
  expect(routes()).toEqual(['home', 'b'])
  expect(screen.findAll('[data-route=a]')).toHaveLength(0)
  switchTab('/mine')
  replacePage('/a')
  expect(routes()).toEqual(['mine', 'a'])
})

test('a page can keep itself open on a back press, but not on `goBack`', async () => {
  openPage('/a')
  await settled()
  keepsOpen = true
  await screen.find('[data-route=a] [aria-label=返回]').trigger('click')
  expect(routes()).toEqual(['home', 'a'])
  goBack()
  expect(routes()).toEqual(['home'])
})

test('a swipe from the edge returns the page to its place or closes it, whatever happens meanwhile', async () => {
  const width = vi.spyOn(HTMLElement.prototype, 'clientWidth', 'get').mockReturnValue(400)
  openPage('/a')
  await settled()
  const content = screen.find('[data-route=a] p')
  const touch = (name: string, ...places: number[]) =>
    content.trigger(name, { touches: places.map((clientX) => ({ clientX, clientY: 300 })) })
  const pulled = () => boxOf('a').style.transform

  await touch('touchstart', 5)
  await touch('touchmove', 25)
  expect(pulled()).toBe('translate3d(5%, 0, 0)')
  // The page has loaded, and a re-render has removed the touched element.
  const place = content.element.parentElement
  content.element.remove()
  await touch('touchend')
  await settled()
  expect([routes(), pulled()]).toEqual([['home', 'a'], ''])

  place?.append(content.element)
  await touch('touchstart', 5)
  await touch('touchmove', 205)
  await touch('touchstart', 205, 300)
  await touch('touchend')
  expect(routes()).toEqual(['home'])
  width.mockRestore()
})

test('a page that opened without animation closes with its usual one', async () => {
  vi.stubGlobal('matchMedia', () => ({ matches: false }))
  // Like web views before 84, without `finished`.
  const animate = vi.fn((_way: Keyframe[]) => ({ onfinish: () => {}, cancel: () => {} }))
  Object.assign(Element.prototype, { animate })
  openPage('/a', { animation: 'none' })
  await settled()
  expect(animate).not.toHaveBeenCalled()
  goBack()
  await settled()
  expect(animate.mock.calls.flat(2)).toContainEqual({ transform: 'translate3d(100%, 0, 0)', opacity: '1' })
  expect(screen.find('[data-route=a]').exists()).toBe(true)
  for (const { value } of animate.mock.results) (value as Animation).onfinish?.(new Event('finish') as never)
  await settled()
  expect(screen.find('[data-route=a]').exists()).toBe(false)
  Reflect.deleteProperty(Element.prototype, 'animate')
  vi.unstubAllGlobals()
})

test('a back press on a tab leaves the app', () => {
  pressBack()
  expect(leaveApp).toHaveBeenCalledOnce()
  expect(routes()).toEqual(['home'])
})

test('hide and show hooks are called when the app leaves the foreground and returns', async () => {
  openPage('/a')
  await settled()
  taken()
  callForegroundHooks(false)
  callForegroundHooks(true)
  expect(taken()).toEqual(['a hide', 'a show', 'a part show'])
})

test('title, button and badge follow what the page sets', async () => {
  openPage('/a')
  await settled()
  contexts.a.setTitle('新标题')
  contexts.a.setBarButton('完成')
  contexts.a.expose({ search: 'x' })
  setTabBadge(1, '12')
  await settled()
  expect(screen.find('[data-route=a] h1').text()).toBe('新标题')
  const button = screen.find('[data-route=a] .title-bar-button')
  expect(button.text()).toBe('完成')
  taken()
  await button.trigger('click')
  expect(taken()).toEqual(['a button 0'])
  expect(getPages()[1].exposed).toEqual({ search: 'x' })
  expect(screen.find('.tab-bar b').text()).toBe('12')
  setTabBadge(1, null)
  await settled()
  expect(screen.find('.tab-bar b').exists()).toBe(false)
})

test('a page whose file fails to load has a title bar with a back button', async () => {
  openPage('/unwritten')
  await settled()
  const page = screen.find('[data-route=unwritten]')
  expect(page.text()).toContain('not loaded')
  await page.find('[aria-label=返回]').trigger('click')
  expect(routes()).toEqual(['home'])
})
