import { computed, reactive, ref, watch } from 'vue'
import { requestError } from '@/common/errors'
import { showMessage } from '@/common/feedback'
import { pageState } from '@/common/pageState'
import { useAction } from '@/composables/useAction'
import { type Page } from '@/composables/usePage'
import { usePagedList } from '@/composables/usePagedList'
import { onAppEvent, onBarButtonTap, onShow, usePageContext } from '@/platform'
import { $api } from '@/project/api'
import type { CartLine } from '@/project/records/cart'
import { isSameId } from '@/project/records/common'
import { platformCode } from '@/project/records/platforms'
import { router } from '@/project/router'
import { store } from '@/project/store'
import { $user } from '@/project/user'
import { linesOf, settle, totalsOf, withoutLines } from './cartRules'
import { createCounts } from './counts'
import { createMarks } from './marks'
import { isBeingOrdered } from './ordering'

/** The cart of a page. It loads anew whenever the page is shown, and keeps its marks. */
export function useCart(page: Page) {
  const context = usePageContext()
  const isEditing = ref(false)
  const isLoaded = ref(false)
  const marks = createMarks()
  const { runAction } = useAction()

  const counts = createCounts((id, count): void => {
    const line = lines.value.find((one) => one.id === id)
    if (line) line.count = count
    // Its answer may still hold the old count.
    if (list.loading === 'pull') list.pull()
  })

  const list = usePagedList(
    page,
    async ({ pageNo }) => {
      await counts.saved()
      return $api.shopCart.loadShopCart({ page: pageNo })
    },
    {
      onSuccess({ pageNo, refresh }) {
        if (pageNo === 1 && !refresh) marks.clear()
        isLoaded.value = true
      },
    },
  )
  const lines = computed(() => list.rows.flatMap(linesOf))
  const totals = computed(() => totalsOf(list.rows, marks.has))

  onShow(() => {
    if ($user.loginStatus() === 1) {
      if (page.pageStatus === pageState.noLogin) page.pageStatus = 1
      return list.rows.length ? list.refresh({ mask: true }) : list.reload()
    }
    page.pageStatus = pageState.noLogin
    isLoaded.value = isEditing.value = false
    list.reset([])
  })

  onAppEvent('cartLinesOrdered', (ids) => {
    marks.unmark(ids)
    list.reset(withoutLines(list.rows, ids))
    if (context.isTop.value && list.started) list.refresh()
  })

  onBarButtonTap(() => {
    if (page.pageStatus === pageState.noLogin) return
    if (!list.rows.length && !isEditing.value) return showMessage('代发车空空的！')
    isEditing.value = !isEditing.value
  })
  watch(isEditing, (editing) => context.setBarButton(editing ? '完成' : '编辑'))

  async function remove(): Promise<void> {
    const c_id = lines.value.filter(marks.has).map(({ id }) => id)
    await runAction({
      confirm: { title: '删除提示', content: '是否删除选中商品内容！' },
      send: () => $api.shopCart.deleteNew({ c_id }),
      successText: '删除成功！',
      onSuccess: () => list.reload(),
    })
  }

  /** Asks before a line is ordered again of which an order may have been made. */
  async function confirmRepeat(): Promise<boolean> {
    const isOrdered = (line: CartLine) => store.state.orderedLines.some((id) => isSameId(id, line.id))
    if (!lines.value.some((line) => marks.has(line) && isOrdered(line))) return true
    const content = '所选商品可能已下单成功，请先到待付款订单核对！确定要再次下单吗？'
    return (await page.confirm({ title: '下单提示', content, confirmText: '再次下单' })) === 'confirm'
  }

  async function order(): Promise<void> {
    // The order is made with the counts that the boxes show.
    page.showLoading()
    const isSaved = await counts.saved()
    page.hideLoading()
    if (!isSaved || !(await confirmRepeat())) return
    const { sites, hasShortage, hasOffSale } = settle(list.rows, marks.has)
    if (hasOffSale || !sites.length) return showMessage('当前选中商品存在已下架或者售罄商品，请重新选择！')
    const content = '您当前选中商品存在’缺货中‘的SKU，请问是否忽略继续下单？'
    if (hasShortage && (await page.confirm({ title: '下单提示', content })) !== 'confirm') return
    await $user.saveSubmitOrderContent(sites, platformCode.market).catch(() => {
      throw requestError('下单失败，请点击重试！')
    })
    if (page.isTop) page.navigateTo(router.ZRSubmitShopOrderPage)
  }

  function press(): Promise<void> | void {
    if (!isLoaded.value) return
    if (!lines.value.some(marks.has)) return showMessage('至少选择一个商品！')
    if (lines.value.some((line) => marks.has(line) && isBeingOrdered(line.id)))
      return showMessage('所选商品正在下单，请稍候！')
    if (isEditing.value) return remove()
    if (!totals.value.maySettle)
      return showMessage('当前选中商品存在已下架/售罄商品/未完善商品，请重新选择！')
    return runAction({ mask: false, send: order })
  }

  return { list, marks, counts, press, state: reactive({ lines, totals, isEditing }) }
}
