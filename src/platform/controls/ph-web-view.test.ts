// @vitest-environment jsdom
import { readFileSync } from 'node:fs'
import { Capacitor } from '@capacitor/core'
import { flushPromises, mount } from '@vue/test-utils'
import { JSDOM } from 'jsdom'
import { beforeEach, expect, it, vi } from 'vitest'
import { ref } from 'vue'
import type { WebViewEvent } from '../device/native'
import type { LivePage } from '../pages/livePage'
import { stack } from '../pages/stack'
import { pageKey } from '../pages/usePageContext'
import PhWebView from './ph-web-view.vue'

/** A phone whose web view has loaded one page with the bridge script: that of `src`, or another one opened from there. */
const phone = vi.hoisted(() => ({
  opened: [] as { url: string; onEvent: (event: WebViewEvent) => void }[],
  closed: vi.fn(),
  page: undefined as (Window & typeof globalThis) | undefined,
}))
// Vitest moves this call above the imports, so its factory can use `phone` only because that is
// hoisted as well.
vi.mock('../device/native', () => ({
  PhoneWebView: {
    // `push` returns the new length, so the first opened view resolves with 1 and the second with
    // 2.
    open: ({ url }: { url: string }, onEvent: () => void) =>
      Promise.resolve(phone.opened.push({ url, onEvent })),
    // A script without a result evaluates to undefined, for which `JSON.stringify` returns
    // undefined too. The fallback keeps `json` a string.
    run: ({ script }: { script: string }) =>
      Promise.resolve({ json: JSON.stringify(phone.page!.eval(script)) ?? '' }),
    place: () => Promise.resolve(),
    close: phone.closed,
  },
}))

const page = { title: ref(''), phase: ref('still') } as unknown as LivePage
const ADDRESS = 'https://chat.example.com/work?token=secret'

beforeEach(() => {
  phone.opened = []
  stack.value = [page]
  vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(true)
  vi.stubGlobal(
    'ResizeObserver',
    class {
      /**
       * jsdom has no ResizeObserver and no layout, so an observer that never reports is enough.
       */
      observe() {}
      disconnect() {}
    },
  )
})

async function open() {
  const view = mount(PhWebView, {
    props: { src: ADDRESS, fill: true, followTitle: true },
    global: { provide: { [pageKey as symbol]: page } },
    attachTo: document.body,
  })
  await vi.waitFor(() => expect(phone.opened).toHaveLength(1))
  return view
}

async function load(url: string) {
  // With 'outside-only' the test can call `eval` in the window, while scripts inside the page
  // itself don't run.
  const webPage = new JSDOM('<title>客服</title>', { url, runScripts: 'outside-only' }).window
  const { onEvent } = phone.opened.at(-1)!
  // `mobileApp` passes messages to the view opened last. It is in place before the bridge script
  // runs and the load is reported.
  Object.assign(webPage, { mobileApp: { postMessage: (data: string) => onEvent({ kind: 'message', data }) } })
  phone.page = webPage
  webPage.eval(readFileSync('server/web/bridge.js', 'utf8'))
  onEvent({ kind: 'load' })
  // `waitFor` repeats the call until it no longer throws, so `load` returns only when the bridge
  // accepts messages.
  await vi.waitFor(() => webPage.eval('webViewBridge.postMessage({ data: 0 })'))
  return webPage
}

it('lets the web page and the app talk to each other', async () => {
  const view = await open()
  const webPage = await load(ADDRESS)
  // Covers both ways to offer a function to the app: `exposed` is registered with the bridge,
  // `receiveData` is a plain global.
  webPage.eval(`webViewBridge.postMessage({ data: { type: 'openFile' } })
    webViewBridge.expose({ exposed(text) { document.body.append(text) } })
    function receiveData(text) { document.body.append(text) }`)
  // Only the last message counts, since `load` has already posted one of its own.
  expect(view.emitted('message')?.at(-1)).toEqual([{ type: 'openFile' }])
  expect(page.title.value).toBe('客服')

  // The quotes are part of the text. They must arrive unchanged, which fails if the argument is
  // pasted into a script without escaping.
  view.vm.call('receiveData', `'1'`)
  view.vm.call('exposed', '"2"')
  expect(webPage.document.body.textContent).toBe(`'1'"2"`)
})

it('calls no function of another site that the user has opened in the view', async () => {
  const view = await open()
  // The view was opened for `ADDRESS` but now shows another host. That page has the bridge and a
  // function of the right name, so only its address can prevent the call.
  const webPage = await load('https://other.example.com/')
  webPage.eval('function receiveData(text) { document.body.append(text) }')
  view.vm.call('receiveData', 'secret')
  expect(webPage.document.body.textContent).toBe('')
})

it('offers a retry for a page that could not be loaded', async () => {
  const view = await open()
  phone.opened[0]!.onEvent({ kind: 'failed' })
  await flushPromises()
  expect(phone.closed).toHaveBeenCalledOnce()
  await view.get('button').trigger('click')
  // The retry opens a second view with the same address, after the failed one has been closed.
  await vi.waitFor(() => expect(phone.opened.map(({ url }) => url)).toEqual([ADDRESS, ADDRESS]))
  expect(view.find('button').exists()).toBe(false)
})
