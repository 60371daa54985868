// @vitest-environment jsdom
import { readFileSync } from 'node:fs'
import { Capacitor } from '@capacitor/core'
import { flushPromises, mount } from '@vue/test-utils'
import { JSDOM } from 'jsdom'
import { beforeEach, expect, it, vi } from 'vitest'
import type { WebViewEvent } from '../device/native'
import PhWebView from './ph-web-view.vue'

/** The phone's side: one page that loads the bridge script, as the view's address or as one that it has gone on to. */
const phone = vi.hoisted(() => ({
  opened: [] as { url: string; hear: (event: WebViewEvent) => void }[],
  closed: vi.fn(),
  page: undefined as (Window & typeof globalThis) | undefined,
}))
vi.mock('../device/native', () => ({
  PhoneWebView: {
    open: ({ url }: { url: string }, hear: () => void) => Promise.resolve(phone.opened.push({ url, hear })),
    run: ({ script }: { script: string }) =>
      Promise.resolve({ json: JSON.stringify(phone.page!.eval(script)) ?? '' }),
    place: () => Promise.resolve(),
    close: phone.closed,
  },
}))

const ADDRESS = 'https://chat.example.com/work?token=secret'

beforeEach(() => {
  phone.opened = []
  vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(true)
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe() {}
      disconnect() {}
    },
  )
})

async function open() {
  const view = mount(PhWebView, { props: { src: ADDRESS, fill: true }, attachTo: document.body })
  await vi.waitFor(() => expect(phone.opened).toHaveLength(1))
  return view
}

async function load(url: string) {
  const page = new JSDOM('<title>客服</title>', { url, runScripts: 'outside-only' }).window
  const { hear } = phone.opened.at(-1)!
  Object.assign(page, { mobileApp: { postMessage: (data: string) => hear({ kind: 'message', data }) } })
  phone.page = page
  page.eval(readFileSync('server/web/bridge.js', 'utf8'))
  hear({ kind: 'load' })
  await vi.waitFor(() => page.eval('webViewBridge.postMessage({ data: 0 })'))
  return page
}

it('lets the web page and the app talk to each other', async () => {
  const view = await open()
  const page = await load(ADDRESS)
  page.eval(`webViewBridge.postMessage({ data: { type: 'openFile' } })
    webViewBridge.expose({ exposed(text) { document.body.append(text) } })
    function receiveData(text) { document.body.append(text) }`)
  expect(view.emitted('message')?.at(-1)).toEqual([{ type: 'openFile' }])
  expect(view.emitted('title')?.at(-1)).toEqual(['客服'])

  view.vm.call('receiveData', `'1'`)
  view.vm.call('exposed', '"2"')
  expect(page.document.body.textContent).toBe(`'1'"2"`)
})

it('tells nothing to a page of another site that the view has gone on to', async () => {
  const view = await open()
  const page = await load('https://other.example.com/')
  page.eval('function receiveData(text) { document.body.append(text) }')
  view.vm.call('receiveData', 'secret')
  expect(page.document.body.textContent).toBe('')
})

it('offers to load anew what could not be loaded', async () => {
  const view = await open()
  phone.opened[0]!.hear({ kind: 'failed' })
  await flushPromises()
  expect(phone.closed).toHaveBeenCalledOnce()
  await view.get('button').trigger('click')
  await vi.waitFor(() => expect(phone.opened.map(({ url }) => url)).toEqual([ADDRESS, ADDRESS]))
  expect(view.find('button').exists()).toBe(false)
})
