// @vitest-environment jsdom
import { runInNewContext } from 'node:vm'
import { expect, test, vi } from 'vitest'
import { openNativeView } from './native'

/**
 * `vi.mock` is moved above the imports, so what its factory uses must be hoisted too.
 */
const plugin = vi.hoisted(() => ({ listeners: new Map<string, () => void>(), scripts: [] as string[] }))

vi.mock('@capgo/inappbrowser', () => ({
  ToolBarType: { BLANK: 'blank' },
  InAppBrowser: {
    addListener: (name: string, listener: () => void) => plugin.listeners.set(name, listener),
    // Only records the script. The test runs it later, with a `location` of its choice.
    executeScript: ({ code }: { code: string }) => Promise.resolve(plugin.scripts.push(code)),
    openWebView: vi.fn(),
  },
}))

const ADDRESS = 'https://m.example.com/seller/home/?token=secret'

test.each([
  ['chrome-error:', '网页加载失败，点击重试'],
  ['https:', ADDRESS],
])('a loaded %s page that spells out its address reads %s', (protocol, text) => {
  document.body.textContent = ADDRESS
  openNativeView(ADDRESS, document.body, vi.fn(), vi.fn())
  plugin.listeners.get('browserPageLoaded')!()
  // `splice(0)` also empties the list, so the second case doesn't run the scripts of the first. A
  // plain object serves as `location`, which lets each case set its protocol.
  for (const code of plugin.scripts.splice(0))
    runInNewContext(code, { window: {}, document, location: { protocol } })
  expect(document.body.textContent).toBe(text)
})
