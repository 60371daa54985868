// @vitest-environment jsdom
import { flushPromises } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { defineComponent, h, nextTick, reactive } from 'vue'
import type { PageCode } from '@/common/pageState'
import { usePagedList, type PageState } from '@/composables/usePagedList'
import { hideAllMasks } from '@/platform'
import type { List } from '@/project/api/calls'
import { inPage, mountInPage, reachEnd } from '../../libs/testPage'
import ZrList from './zr-list.vue'

interface Exposed {
  reload(): void
  refresh(): void
  add(rows: number[], total: number): void
  failure(): void
  complete(): void
  install(rows: number[]): void
  reset(rows: number[]): void
}

function mountList(props: object = {}) {
  const wrapper = mountInPage(ZrList, { props: { pageSize: 2, ...props } })
  const list = wrapper.vm as unknown as Exposed
  const rows = () => wrapper.emitted<[number[]]>('input')?.at(-1)?.[0]
  const requestedPages = () =>
    wrapper.emitted<[{ pageNo: number }]>('loadDatas')?.map(([{ pageNo }]) => pageNo) ?? []
  return { wrapper, list, rows, requestedPages }
}

/** A list whose rows are loaded by `usePagedList`. */
const mountWithSource = (page: PageState, load: () => Promise<List<number>>) =>
  mountInPage(
    defineComponent(() => {
      const source = usePagedList(page, load)
      return () => h(ZrList, { source })
    }),
  )

it('asks its parent for page after page, and reports the rows', async () => {
  const { wrapper, list, rows, requestedPages } = mountList()
  expect(wrapper.emitted('loadDatas')).toEqual([[{ pageNo: 1, pageSize: 2 }]])
  list.add([1, 2], 3)
  reachEnd()
  reachEnd()
  list.add([3], 3)
  reachEnd()
  expect([requestedPages(), rows()]).toEqual([
    [1, 2],
    [1, 2, 3],
  ])
  await nextTick()
  expect(wrapper.text()).toContain('没有更多了')
})

it('refreshes page by page, then replaces the rows', () => {
  const { list, rows, requestedPages } = mountList()
  list.add([1, 2], 4)
  reachEnd()
  list.add([3, 4], 4)
  list.refresh()
  list.add([1, 3], 3)
  expect(rows()).toEqual([1, 2, 3, 4])
  list.add([4], 3)
  expect([requestedPages(), rows()]).toEqual([
    [1, 2, 1, 2],
    [1, 3, 4],
  ])
})

it('waits for a tap after a failed page', async () => {
  const { wrapper, list, rows, requestedPages } = mountList()
  list.add([1, 2], 4)
  reachEnd()
  list.failure()
  reachEnd()
  await nextTick()
  expect([requestedPages(), rows()]).toEqual([
    [1, 2],
    [1, 2],
  ])
  await wrapper.find('.zr-list__foot button').trigger('click')
  expect(requestedPages()).toEqual([1, 2, 2])
})

it('shows its empty panel only after a reply without rows', async () => {
  const { wrapper, list } = mountList({ emptyMode: 'coupon' })
  expect(wrapper.text()).not.toContain('优惠券')
  list.failure()
  await nextTick()
  expect(wrapper.text()).not.toContain('优惠券')
  list.reload()
  list.add([], 0)
  await nextTick()
  expect(wrapper.text()).toContain('暂无任何优惠券!')
  await wrapper.setProps({ emptyText: '还没有券' })
  expect(wrapper.text()).toContain('还没有券')
})

it('loads nothing by itself without `auto`, and no further page without `loadmoreEnabled`', () => {
  const { list, requestedPages } = mountList({ auto: false, loadmoreEnabled: false })
  expect(requestedPages()).toEqual([])
  list.reload()
  list.add([1, 2], 4)
  reachEnd()
  expect(requestedPages()).toEqual([1])
})

it('shows why the page could not be loaded instead of the rows', async () => {
  const page = reactive({
    pageStatus: 1,
    pageCode: 'success' as PageCode,
    clickPageStatusBtnHandler: vi.fn(),
  })
  const load = vi.fn().mockRejectedValue({ status: -10000, msg: '' })
  const wrapper = mountWithSource(page, load)
  await flushPromises()
  expect(page.pageStatus).toBe(-10000)
  page.pageCode = 'network_err'
  await nextTick()
  await wrapper.find('.zr-empty button').trigger('click')
  expect(page.clickPageStatusBtnHandler).toHaveBeenCalledOnce()
  expect(inPage('.zr-empty')).toHaveLength(1)
})

it('loads no further page while the rows are hidden because the page could not be loaded', async () => {
  const page = reactive({
    pageStatus: 1,
    pageCode: 'system_err' as PageCode,
    clickPageStatusBtnHandler: vi.fn(),
  })
  const load = vi.fn().mockResolvedValue({ rows: [1, 2], total: 10 })
  mountWithSource(page, load)
  await flushPromises()
  reachEnd()
  expect(load).toHaveBeenCalledTimes(1)
  page.pageCode = 'success'
  await nextTick()
  reachEnd()
  expect(load).toHaveBeenCalledTimes(2)
})

it('shows that it is loading when a return to the app has removed the mask', async () => {
  const page: PageState = { pageStatus: 1, pageCode: 'success', clickPageStatusBtnHandler: () => {} }
  const load = () => new Promise<List<number>>(() => {})
  const wrapper = mountInPage(
    defineComponent(() => {
      const source = usePagedList(page, load)
      source.reload()
      return () => h(ZrList, { source })
    }),
  )
  await nextTick()
  expect(wrapper.text()).not.toContain('加载中...')
  hideAllMasks()
  await nextTick()
  expect(wrapper.text()).toContain('加载中...')
})
