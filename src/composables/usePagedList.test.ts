// @vitest-environment jsdom
import { expect, it, vi } from 'vitest'
import type { List } from '@/project/api/calls'
import { settle as settled } from '@/testing/app'
import { openPart } from '@/testing/part'
import { usePage } from './usePage'
import { usePagedList, type PagedListOptions } from './usePagedList'

interface Row {
  id: number
}
interface Call {
  pageNo: number
  pageSize: number
  answer: (ids: number[], count: number) => Promise<void>
  refuse: (status?: number) => Promise<void>
}

/** A list of two rows a page whose requests the test answers itself. */
async function makeList(options: PagedListOptions<List<Row>> = {}) {
  const calls: Call[] = []
  const load = (request: { pageNo: number; pageSize: number }) =>
    new Promise<List<Row>>((resolve, reject) => {
      const answer = (ids: number[], count: number) => {
        resolve({ rows: ids.map((id) => ({ id })), total: count })
        return settled()
      }
      const refuse = (status = -10000) => {
        reject({ status, msg: '网络不可用', code: '', error: undefined })
        return settled()
      }
      calls.push({ ...request, answer, refuse })
    })
  const { app, part } = await openPart(() => {
    const page = usePage()
    return { page, list: usePagedList(page, load, { pageSize: 2, ...options }) }
  })
  return { app, ...part, calls, ids: () => part.list.rows.map(({ id }) => id) }
}

it('loads page after page until all rows are there', async () => {
  const { app, list, page, calls, ids } = await makeList()
  list.reload()
  expect(app.isMasked()).toBe(true)
  await calls[0].answer([1, 2], 3)
  expect(app.isMasked()).toBe(false)
  expect(page.pageStatus).toBe(3)
  list.more()
  list.more()
  await calls[1].answer([3], 3)
  list.more()
  expect(calls.map(({ pageNo, pageSize }) => [pageNo, pageSize])).toEqual([
    [1, 2],
    [2, 2],
  ])
  expect([ids(), list.ended]).toEqual([[1, 2, 3], true])
})

it('loads no more after an empty page, whatever the total says', async () => {
  const { list, calls } = await makeList()
  list.reload()
  await calls[0].answer([1, 2], 1000)
  list.more()
  await calls[1].answer([], 1000)
  list.more()
  expect(calls).toHaveLength(2)
})

it('ignores replies and failures of older requests', async () => {
  const { app, list, page, calls, ids } = await makeList()
  list.reload()
  await calls[0].answer([1, 2], 9)
  list.more()
  list.reload()
  expect(ids()).toEqual([])
  list.reload()
  await calls[1].answer([3, 4], 9)
  await calls[2].refuse()
  expect([ids(), page.pageStatus, app.toast()]).toEqual([[], 9, ''])
  await calls[3].answer([7], 1)
  expect([ids(), page.pageStatus]).toEqual([[7], 1])
})

it('shows the failure panel if page 1 fails, and keeps the rows if a later page fails', async () => {
  const { app, list, page, calls, ids } = await makeList()
  list.reload()
  await calls[0].refuse(-100)
  expect([page.pageStatus, list.failed, app.toast()]).toEqual([-100, true, '网络不可用'])

  list.retry()
  await calls[1].answer([1, 2], 4)
  expect([page.pageStatus, list.failed]).toEqual([4, false])
  list.more()
  await calls[2].refuse()
  expect([page.pageStatus, list.failed, ids()]).toEqual([4, true, [1, 2]])
  list.retry()
  expect(calls[3].pageNo).toBe(2)
})

it('refreshes all pages shown, and keeps the old rows until then', async () => {
  const loaded = vi.fn()
  const { list, calls, ids } = await makeList({ onSuccess: loaded })
  list.reload()
  await calls[0].answer([1, 2], 9)
  list.more()
  await calls[1].answer([3, 4], 9)
  list.refresh()
  expect(calls.slice(2).map(({ pageNo }) => pageNo)).toEqual([1, 2])
  await calls[3].answer([4, 5], 8)
  expect(ids()).toEqual([1, 2, 3, 4])
  await calls[2].answer([1, 3], 8)
  expect([ids(), list.total]).toEqual([[1, 3, 4, 5], 8])
  expect(loaded).toHaveBeenLastCalledWith(expect.objectContaining({ pageNo: 1, refresh: true, total: 8 }))
  list.more()
  expect(calls[4].pageNo).toBe(3)
})

it.each([
  [2, 3],
  [3, 2],
])('keeps the rows of a refresh whose calls %s and %s fail in this order', async (first, second) => {
  const { app, list, page, calls, ids } = await makeList()
  list.reload()
  await calls[0].answer([1, 2], 9)
  list.more()
  await calls[1].answer([3, 4], 9)
  list.refresh()
  await Promise.all([calls[first].refuse(), calls[second].refuse()])
  expect([ids(), page.pageCode, app.toast()]).toEqual([[1, 2, 3, 4], 'success', '网络不可用'])
})

/** Requests the second page of a list whose rows have changed on the server since the first one was loaded. */
async function loadAfterChange(before: number[], now: number[]) {
  const made = await makeList()
  const { list, calls } = made
  const answer = (call: Call) => call.answer(now.slice((call.pageNo - 1) * 2, call.pageNo * 2), now.length)
  list.reload()
  await calls[0].answer(before.slice(0, 2), before.length)
  list.more()
  await answer(calls[1])
  return { ...made, answer }
}

it.each([
  ['left', [1, 2, 3, 4, 5], [2, 3, 4, 5]],
  ['come', [1, 2, 3], [0, 1, 2, 3]],
  ['all left', [1, 2, 3], []],
])('if rows have %s before the next page, all pages load again', async (_, before, now) => {
  const { list, calls, ids, answer } = await loadAfterChange(before, now)
  expect([ids(), list.loading]).toEqual([[1, 2], 'refresh'])
  await Promise.all(calls.slice(2).map(answer))
  expect([ids(), list.loading, list.ended]).toEqual([now, '', true])
  expect(calls.map(({ pageNo }) => pageNo)).toEqual([1, 2, 1, 2])
})

it('a list that allows gaps loads each page only once, however its total changes', async () => {
  const { list, calls, ids } = await makeList({ allowsGaps: true })
  list.reload()
  for (const [at, total] of [9, 8, 10].entries()) {
    await calls[at].answer([2 * at, 2 * at + 1], total)
    list.more()
  }
  expect([ids(), calls.map(({ pageNo }) => pageNo)]).toEqual([
    [0, 1, 2, 3, 4, 5],
    [1, 2, 3, 4],
  ])
})

it('if loading all pages again fails, the rows stay, and the next page is not added to them later', async () => {
  const { list, calls, ids, answer } = await loadAfterChange([1, 2, 3, 4, 5], [2, 3, 4, 5])
  await calls[2].refuse()
  expect([ids(), list.failed, list.ended]).toEqual([[1, 2], true, false])
  list.more()
  await answer(calls[4])
  await Promise.all(calls.slice(5).map(answer))
  expect(ids()).toEqual([2, 3, 4, 5])
})

it('loads all pages again after rows were dropped whose deletion was not followed by a refresh', async () => {
  const { list, calls, ids } = await makeList()
  list.reload()
  await calls[0].answer([1, 2], 4)
  list.drop(({ id }) => id === 1)
  list.more()
  await calls[1].answer([4], 3)
  await Promise.all([calls[2].answer([2, 3], 3), calls[3].answer([4], 3)])
  expect(ids()).toEqual([2, 3, 4])
})

it.each([
  ['on each page', (pageNo: number) => pageNo, 6],
  ['with each request', (_: number, call: number) => call, 6],
  ['all the time', (_: number, _call: number, time: number) => time, 13],
])('a list whose total differs %s does not load for ever', async (_, difference, requests) => {
  const { list, calls, ids } = await makeList()
  let time = 0
  let answered = 0
  const answerAll = async () => {
    while (answered < calls.length) {
      time += 1
      for (const { pageNo, answer } of calls.slice(answered))
        await answer(
          pageNo < 4 ? [pageNo * 2, pageNo * 2 + 1] : [],
          100 + difference(pageNo, ++answered, time),
        )
    }
  }
  list.reload()
  await answerAll()
  for (let ends = 0; ends < 9; ends++) {
    list.more()
    await answerAll()
  }
  expect([ids(), list.ended, calls.length]).toEqual([[2, 3, 4, 5, 6, 7], true, requests])
})

it('hides its mask when the page closes, and shows no toast afterwards', async () => {
  const { app, list, calls } = await makeList()
  list.reload()
  await app.back()
  expect(app.isMasked()).toBe(false)
  await calls[0].refuse()
  expect(app.toast()).toBe('')
})

it('loads again when the button of the failure panel is tapped', async () => {
  const { list, page, calls } = await makeList()
  list.reload()
  await calls[0].refuse()
  page.clickPageStatusBtnHandler()
  await calls[1].answer([1], 1)
  expect(page.pageCode).toBe('success')
})

it('keeps the rows and shows no mask while it is pulled down', async () => {
  const { app, list, calls, ids } = await makeList()
  list.reload({ mask: false })
  await calls[0].answer([1, 2], 9)
  list.pull()
  expect([ids(), app.isMasked()]).toEqual([[1, 2], false])
  await calls[1].answer([5], 1)
  expect(ids()).toEqual([5])
})

it('accepts rows from the page itself', async () => {
  const { list, calls, ids } = await makeList()
  list.reload()
  await calls[0].answer([1, 2], 2)
  list.install([{ id: 0 }])
  expect([ids(), list.total]).toEqual([[0, 1, 2], 3])
  list.reset([{ id: 2 }])
  expect([ids(), list.total, list.ended]).toEqual([[2], 1, true])
})
