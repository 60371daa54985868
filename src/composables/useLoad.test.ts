// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { requestError } from '@/common/errors'
import { settle, takeConsoleErrors } from '@/testing/app'
import { openPart } from '@/testing/part'
import { useLoad, type LoadOptions } from './useLoad'
import { usePage } from './usePage'

/** A page whose requests the test answers itself. */
async function openLoad(options: LoadOptions<string> = {}) {
  const calls: { answer(data: string | null): Promise<void>; fail(thrown?: unknown): Promise<void> }[] = []
  const load = () =>
    new Promise<string | null>((resolve, reject) =>
      calls.push({
        answer: (data) => (resolve(data), settle()),
        fail: (thrown = requestError('网络不可用', -10000)) => (reject(thrown), settle()),
      }),
    )
  const { app, part } = await openPart(() => {
    const page = usePage()
    return { page, record: useLoad(page, load, options) }
  })
  const { page, record } = part
  return { app, page, record, calls, shown: () => [record.data, page.pageCode, app.isMasked(), app.toast()] }
}

test('only the reply to the newest load is shown, and it hides the mask of an older one', async () => {
  const { record, calls, shown } = await openLoad()
  void record.reload()
  void record.refresh()
  await calls[0].answer('旧')
  await calls[1].fail()
  expect(shown()).toEqual([undefined, 'success', true, ''])
  await calls[2].answer('新')
  expect(shown()).toEqual(['新', 'success', false, ''])
})

test('a failed reload shows the failure panel, whose button loads again; a failed refresh keeps the data', async () => {
  const { page, record, calls, shown } = await openLoad()
  await calls[0].answer('单')
  void record.refresh()
  await calls[1].fail()
  expect(shown()).toEqual(['单', 'success', false, '网络不可用'])
  void record.reload()
  await calls[2].fail()
  expect(shown()).toEqual([undefined, 'network_err', false, '网络不可用'])
  page.clickPageStatusBtnHandler()
  await calls[3].answer('单')
  expect(shown().slice(0, 3)).toEqual(['单', 'success', false])
})

test('a reply to a closed page does nothing', async () => {
  const loaded = vi.fn()
  const { app, calls } = await openLoad({ onSuccess: loaded })
  await app.back()
  await calls[0].answer('单')
  expect([loaded.mock.calls, app.isMasked()]).toEqual([[], false])
})

test('nothing is requested if the page lacks what the load needs', async () => {
  const { calls, shown } = await openLoad({ needs: () => '' })
  expect([calls, shown()]).toEqual([[], [undefined, 'data_err', false, '']])
})

test.each([
  [null, 'data_err'],
  ['', 'nodata'],
])('the reply %j leads to the page state %s', async (data, code) => {
  const { page, calls } = await openLoad({ pageStatus: (text) => text.length })
  await calls[0].answer(data)
  expect(page.pageCode).toBe(code)
})

test('an error in a callback shows the failure panel and is logged', async () => {
  const { calls, shown } = await openLoad({ onSuccess: (text) => JSON.parse(text) })
  await calls[0].answer('单')
  expect(shown()).toEqual([undefined, 'system_err', false, expect.stringMatching(/^应用:/)])
  expect(takeConsoleErrors()).toHaveLength(1)
})
