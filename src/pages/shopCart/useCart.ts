/*
 * Ties together the paged stalls, the ticks, the count requests and the login state behind the
 * cart page. Lines, ticked rows and totals are all derived from `list.rows`, so a change to the
 * rows reaches them without further steps. A new count goes to the server first and into its line
 * afterwards; loading and checkout both wait for that. The main button enters through `onButton`,
 * which deletes or checks out depending on `isEditing`.
 */
import { computed, reactive, ref, watch } from 'vue'
import { showMessage } from '@/common/feedback'
import { pageState } from '@/common/pageState'
import { useAction } from '@/composables/useAction'
import { useHandOver } from '@/composables/useHandOver'
import { type Page } from '@/composables/usePage'
import { usePagedList } from '@/composables/usePagedList'
import { useRowSelection } from '@/composables/useRowSelection'
import { onAppEvent, onBarButtonTap, onShow } from '@/platform'
import { $api } from '@/project/api'
import { isBeingOrdered } from '@/project/beingOrdered'
import type { CartLine } from '@/project/records/cart'
import { isSameId } from '@/project/records/common'
import { platformCode } from '@/project/records/platforms'
import { router } from '@/project/router'
import { store } from '@/project/store'
import { $user } from '@/project/user'
import { checkoutOf, linesOf, totalsOf, withoutLines } from './cartRules'
import { useLineCounts } from './useLineCounts'

/** The cart and what its buttons do. It reloads whenever its page is shown; ticked lines stay ticked. */
export function useCart(page: Page) {
  const isEditing = ref(false)
  const isLoaded = ref(false)
  const { runAction } = useAction()
  const handOver = useHandOver()

  // Runs once the server has accepted a count. The line is looked up anew, since a load may have
  // replaced the rows in the meantime. The restarted load must not be returned: it waits for
  // `counts.saved()`, which in turn waits for this callback, so they would block each other.
  const counts = useLineCounts((id, count): void => {
    const line = lines.value.find((one) => one.id === id)
    if (line) line.count = count
    // A reload under way may bring the old count, so start it again.
    if (list.loading === 'pull' || list.loading === 'refresh') list[list.loading]()
  })

  const list = usePagedList(
    page,
    async ({ pageNo }) => {
      // Rows requested after the pending counts already contain them. The result is ignored, so a
      // refused count doesn't stop the load.
      await counts.saved()
      return $api.shopCart.loadShopCart({ page: pageNo })
    },
    {
      onSuccess({ pageNo, refresh }): void {
        // A refresh and a further page keep the ticks; any other load of the first page starts
        // without them.
        if (pageNo === 1 && !refresh) selection.clear()
        isLoaded.value = true
      },
    },
  )
  const lines = computed(() => list.rows.flatMap(linesOf))
  /** Goods, a stall or "全选" count as ticked when all their lines are. */
  const selection = useRowSelection(reactive({ rows: lines }), ({ id }) => String(id))
  const totals = computed(() => totalsOf(list.rows, selection.has))

  onShow(() => {
    if ($user.loginStatus() === 1) {
      // Removes the login panel.
      if (page.pageStatus === pageState.noLogin) page.pageStatus = 1
      return list.rows.length ? list.refresh({ mask: true }) : list.reload()
    }
    // After a logout the rows go as well, so the next login starts with a full load instead of a
    // refresh. Until then the main button does nothing.
    page.pageStatus = pageState.noLogin
    isLoaded.value = isEditing.value = false
    list.reset([])
  })

  onAppEvent('cartLinesOrdered', (ids) => {
    // Ordered lines disappear at once, without waiting for the server. A page that isn't on top
    // skips the refresh, as it loads again when shown.
    selection.drop(ids)
    list.reset(withoutLines(list.rows, ids))
    if (page.isTop && list.started) list.refresh()
  })

  onBarButtonTap(() => {
    if (page.pageStatus === pageState.noLogin) return
    if (!list.rows.length && !isEditing.value) return showMessage('代发车空空的！')
    isEditing.value = !isEditing.value
  })
  watch(isEditing, (editing) => page.setBarButton(editing ? '完成' : '编辑'))

  async function deleteLines(): Promise<void> {
    // Collected before the confirmation appears, so exactly the lines ticked at the tap are
    // deleted.
    const c_id = lines.value.filter(selection.has).map(({ id }) => id)
    await runAction({
      confirm: { title: '删除提示', content: '是否删除选中商品内容！' },
      send: () => $api.shopCart.deleteNew({ c_id }),
      successText: '删除成功！',
      reload: () => list.reload(),
    })
  }

  /** Asks for a confirmation if a ticked line may have been ordered before. */
  async function confirmRepeat(): Promise<boolean> {
    const isOrdered = (line: CartLine) => store.state.orderedLines.some((id) => isSameId(id, line.id))
    if (!selection.rows.some(isOrdered)) return true
    const content = '所选商品可能已下单成功，请先到待付款订单核对！确定要再次下单吗？'
    return (await page.confirm({ title: '下单提示', content, confirmText: '再次下单' })) === 'confirm'
  }

  async function checkOut(): Promise<void> {
    // The order must have the counts that the number boxes show.
    page.showLoading()
    const isSaved = await counts.saved()
    page.hideLoading()
    if (!isSaved || !(await confirmRepeat())) return
    // Read after the waiting above, because saving changes the counts and a load may have replaced
    // the rows. `sites` is empty if no ticked line is left by then.
    const { sites, hasShortage, hasOffSale } = checkoutOf(list.rows, selection.has)
    if (hasOffSale || !sites.length) return showMessage('当前选中商品存在已下架或者售罄商品，请重新选择！')
    const content = '您当前选中商品存在’缺货中‘的SKU，请问是否忽略继续下单？'
    if (hasShortage && (await page.confirm({ title: '下单提示', content })) !== 'confirm') return
    await handOver(
      $user.saveSubmitOrderContent(sites, platformCode.market),
      () => page.navigateTo(router.ZRSubmitShopOrderPage),
      '下单失败，请点击重试！',
    )
  }

  function onButton(): Promise<void> | void {
    if (!isLoaded.value) return
    if (!selection.rows.length) return showMessage('至少选择一个商品！')
    // Comes before the choice between deleting and checking out, so lines being ordered can't be
    // deleted either.
    if (selection.rows.some(({ id }) => isBeingOrdered(id))) return showMessage('所选商品正在下单，请稍候！')
    if (isEditing.value) return deleteLines()
    if (!totals.value.canCheckOut)
      return showMessage('当前选中商品存在已下架/售罄商品/未完善商品，请重新选择！')
    return runAction({ mask: false, send: checkOut })
  }

  return { list, selection, counts, onButton, state: reactive({ lines, totals, isEditing }) }
}
