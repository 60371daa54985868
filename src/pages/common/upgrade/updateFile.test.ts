/*
 * Checks which file is chosen for an update and from where it may be loaded. Pages need both the
 * hot type and an address, otherwise the full version is taken. Each address then passes through
 * `mayLoad` three times, since the answer depends on the kind of file and on development.
 */
import { expect, test } from 'vitest'
import { mayLoad, updateFile } from './updateFile'

const hot_url = 'https://files.example/pages.wgt'
const download_url = 'https://files.example/app.apk'

test.each([
  ['new pages', 0, { hot_url, download_url }, { isPages: true, url: hot_url }],
  ['new pages without an address', 0, { hot_url: '', download_url }, { isPages: false, url: download_url }],
  ['a full version', 1, { hot_url, download_url }, { isPages: false, url: download_url }],
  ['an unknown type', NaN, { hot_url, download_url }, { isPages: false, url: download_url }],
  ['a record without addresses', 1, {}, { isPages: false, url: '' }],
])('%s has the right address', (_name, type, record, file) => {
  expect(updateFile(type, record)).toEqual(file)
})

// `localhost.example` must fail for pages even in development: the host has to equal a local name,
// not just start with it.
test.each([
  ['https://files.example/pages.wgt', true, true, true],
  ['http://files.example/pages.wgt', false, false, true],
  ['http://localhost:5173/pages.wgt', false, true, true],
  ['http://localhost.example/pages.wgt', false, false, true],
  ['file:///sdcard/pages.wgt', false, false, false],
  ['/pages.wgt', false, false, false],
  ['', false, false, false],
])(
  '"%s" may be loaded for pages on a phone: %s, in development: %s, for a full version: %s',
  (url, phone, developing, full) => {
    expect([
      mayLoad({ isPages: true, url }, false),
      mayLoad({ isPages: true, url }, true),
      mayLoad({ isPages: false, url }, false),
    ]).toEqual([phone, developing, full])
  },
)
