/*
 * Checks `usePagedList` against a loader whose requests stay open until the test answers or
 * refuses them. `makeList` records each request in `calls` in the order made, so a test can settle
 * them late or in another order and then compare rows, total and page status. The feedback
 * functions are mocks, which shows when the mask or an error message appears. The last test covers
 * `readReply`, which reads rows and total out of differently shaped replies.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { readReply, usePagedList, type PagedListOptions } from './pagedList'

/**
 * Vitest moves `vi.mock` above the imports, so the mocks its factory uses must be created in
 * `vi.hoisted`.
 */
const { hideLoading, showError, showLoading } = vi.hoisted(() => ({
  hideLoading: vi.fn(),
  showError: vi.fn(),
  showLoading: vi.fn(),
}))
vi.mock('@/common/feedback', () => ({ hideLoading, showError, showLoading }))

interface Row {
  id: number
}
interface Call {
  pageNo: number
  pageSize: number
  answer: (ids: number[], count: number) => Promise<void>
  refuse: (status?: number) => Promise<void>
}

/**
 * A timer runs after the pending promise callbacks, so the list has handled an answer by the time
 * this resolves.
 */
const settled = () => new Promise<void>((resolve) => setTimeout(resolve))

/** A list of two rows a page whose calls are answered by hand. */
function makeList(options: PagedListOptions<Row, object> = {}) {
  const calls: Call[] = []
  const page = { pageStatus: 1, pageCode: '', clickPageStatusBtnHandler: () => {} }
  const load = (request: { pageNo: number; pageSize: number }) =>
    new Promise<object>((resolve, reject) => {
      const answer = (ids: number[], count: number) => {
        resolve({ data: ids.map((id) => ({ id })), count })
        return settled()
      }
      const refuse = (status = -10000) => {
        reject({ status, msg: '网络不可用', code: '', error: undefined })
        return settled()
      }
      calls.push({ ...request, answer, refuse })
    })
  const list = effectScope().run(() => usePagedList<Row>(page, load, { pageSize: 2, ...options }))!
  return { list, page, calls, ids: () => list.rows.map(({ id }) => id) }
}

// The mocks are shared by the whole module, so calls counted in one test would otherwise add to
// the next.
beforeEach(() => vi.clearAllMocks())

it('appends page after page until the rows reach the total', async () => {
  const { list, page, calls, ids } = makeList()
  list.reload()
  expect(showLoading).toHaveBeenCalledOnce()
  await calls[0].answer([1, 2], 3)
  expect(hideLoading).toHaveBeenCalledOnce()
  // The status takes the total that came with the first page, here 3.
  expect(page.pageStatus).toBe(3)
  list.more()
  // The second call comes while page 2 is still loading and must not request anything.
  list.more()
  await calls[1].answer([3], 3)
  list.more()
  expect(calls.map(({ pageNo, pageSize }) => [pageNo, pageSize])).toEqual([
    [1, 2],
    [2, 2],
  ])
  expect([ids(), list.ended]).toEqual([[1, 2, 3], true])
})

// Without this stop, a total of 1000 that the rows can't reach would lead to endless requests.
it('asks no further after an empty page, whatever the total says', async () => {
  const { list, calls } = makeList()
  list.reload()
  await calls[0].answer([1, 2], 1000)
  list.more()
  await calls[1].answer([], 1000)
  list.more()
  expect(calls).toHaveLength(2)
})

it('drops answers and failures of older requests', async () => {
  const { list, page, calls, ids } = makeList()
  list.reload()
  await calls[0].answer([1, 2], 9)
  list.more()
  list.reload()
  expect(ids()).toEqual([])
  list.reload()
  await calls[1].answer([3, 4], 9)
  await calls[2].refuse()
  // `calls[1]` is the old page 2 and `calls[2]` the reload that the next one replaced. Neither may
  // add rows or show an error, so the status is still the 9 from the first answer.
  expect([ids(), page.pageStatus, showError.mock.calls.length]).toEqual([[], 9, 0])
  await calls[3].answer([7], 1)
  expect([ids(), page.pageStatus]).toEqual([[7], 1])
})

it('gives the page the state of a failed first page, and keeps the rows when a later one fails', async () => {
  const { list, page, calls, ids } = makeList()
  list.reload()
  await calls[0].refuse(-100)
  expect([page.pageStatus, list.failed, showError.mock.calls]).toEqual([-100, true, [['网络不可用']]])

  list.retry()
  await calls[1].answer([1, 2], 4)
  expect([page.pageStatus, list.failed]).toEqual([4, false])
  list.more()
  await calls[2].refuse()
  // The failure of page 2 sets `failed` but leaves the status at 4, the total of page 1, so the
  // rows stay in view. `retry` then asks for page 2 again, not for page 1.
  expect([page.pageStatus, list.failed, ids()]).toEqual([4, true, [1, 2]])
  list.retry()
  expect(calls[3].pageNo).toBe(2)
})

it('refreshes all pages shown at once and leaves the rows until then', async () => {
  const loaded = vi.fn()
  const { list, calls, ids } = makeList({ loaded })
  list.reload()
  await calls[0].answer([1, 2], 9)
  list.more()
  await calls[1].answer([3, 4], 9)
  list.refresh()
  expect(calls.slice(2).map(({ pageNo }) => pageNo)).toEqual([1, 2])
  // Page 2 answers first and must wait for page 1: the rows are replaced in one go, ordered by
  // page and not by arrival.
  await calls[3].answer([4, 5], 8)
  expect(ids()).toEqual([1, 2, 3, 4])
  await calls[2].answer([1, 3], 8)
  expect([ids(), list.total]).toEqual([[1, 3, 4, 5], 8])
  expect(loaded).toHaveBeenLastCalledWith(expect.objectContaining({ pageNo: 1, refresh: true, total: 8 }))
  list.more()
  expect(calls[4].pageNo).toBe(3)
})

it('keeps the rows during a pull and shows no mask for it', async () => {
  const { list, calls, ids } = makeList()
  list.reload({ mask: false })
  await calls[0].answer([1, 2], 9)
  list.pull()
  expect(ids()).toEqual([1, 2])
  await calls[1].answer([5], 1)
  expect([ids(), showLoading.mock.calls.length]).toEqual([[5], 0])
})

it('takes rows that the page changed itself', async () => {
  const { list, calls, ids } = makeList()
  list.reload()
  await calls[0].answer([1, 2], 2)
  // `install` puts the row in front and raises the total from 2 to 3, whereas `reset` replaces the
  // rows and takes their number as the total.
  list.install([{ id: 0 }])
  expect([ids(), list.total]).toEqual([[0, 1, 2], 3])
  list.reset([{ id: 2 }])
  expect([ids(), list.total, list.ended]).toEqual([[2], 1, true])
})

// A count may be a text. A total beside the nested rows wins over the outer one, so 4 and not 9;
// without any total the number of rows counts, and null data gives an empty list.
it.each([
  [{ data: [1, 2], count: '5' }, 2, 5],
  [{ data: { data: [1], total: 4 }, total: 9 }, 1, 4],
  [{ data: { data: [1] }, total: 7 }, 1, 7],
  [{ data: { details: [1, 2], count: '3' } }, 2, 3],
  [{ data: [1, 2, 3] }, 3, 3],
  [{ data: {}, list: [1] }, 1, 1],
  [{ data: null }, 0, 0],
])('reads rows and total out of %j', (reply, rows, total) => {
  const answer = readReply(reply)
  expect([answer.rows.length, answer.total]).toEqual([rows, total])
})
