import { computed, markRaw, reactive, ref } from 'vue'
import { showSuccess } from '@/common/feedback'
import { useAction } from '@/composables/useAction'
import { useSubmit } from '@/composables/useSubmit'
import { useLoad } from '@/composables/useLoad'
import { usePage } from '@/composables/usePage'
import { afterPaint, appEvents, onAppEvent, onShow } from '@/platform'
import { $api } from '@/project/api'
import { hidesPrices, prepareGoods } from '@/project/records/goodsRules'
import { $user } from '@/project/user'

/** Prices and shortages change during the day, so nobody buys by an older record. */
const FRESH_MS = 5 * 60 * 1000

/**
 * The goods record of a details page. It is loaded when the page opens, after each login or logout, and when the user
 * returns to it later. Each time it is added to the browsing history.
 */
export function useGoodsDetails() {
  const page = usePage()

  const goods_id = page.query.id ?? ''
  /** If the query names no site, the first reply does. */
  const site_code = ref(page.query.site ?? '')
  /** The rest of the page is drawn only after the first picture. */
  const isPictureDrawn = ref(false)

  let loadedAt = 0
  const isOld = (): boolean => Date.now() - loadedAt > FRESH_MS

  const record = useLoad(
    page,
    async () => {
      const { data } = await $api.goods.loadGoodsDetail({ goods_id }, site_code.value)
      // Not made reactive, since the record is large and only replaced as a whole.
      return markRaw(prepareGoods(data, Date.now()))
    },
    {
      needs: () => goods_id,
      onSuccess(goods) {
        loadedAt = Date.now()
        site_code.value ||= goods.goods_site_info.site_code
        // A user with hidden prices has lost his login. This call for members finds it out and ends it.
        if (hidesPrices(goods) && $user.loginStatus() === 1) void $user.reloadUserAccountInfo()
        void afterPaint().then(() => {
          isPictureDrawn.value = true
          $user.saveHistoryGoods(goods)
        })
      },
    },
  )
  onAppEvent(['loginStatusUpdate_login', 'loginStatusUpdate_logout'], () => record.reload())
  onShow(() => {
    if (record.data && !record.loading && isOld()) void record.refresh()
  })
  const dataItem = computed(() => record.data)

  /** Whether the user can buy by the record. If it is too old or lacks the prices, it's loaded again. */
  function checkUpToDate(): boolean {
    if (record.loading) return false
    if (record.data && !hidesPrices(record.data) && !isOld()) return true
    void record.refresh()
    return false
  }

  const { allowUseSubmit: allowCollection, submit: changeCollection } = useSubmit({
    send: async (is_colGoods: number) => {
      await $api.user.collectGoods({ goods_id }, is_colGoods)
      return is_colGoods === 1 ? 0 : 1
    },
    onSuccess: (is_colGoods) => {
      if (record.data) record.data = markRaw({ ...record.data, is_colGoods })
      // A reply under way may not contain the change yet.
      if (record.loading) void record.refresh()
      showSuccess(is_colGoods ? '已收藏！' : '取消收藏成功！')
      appEvents.emit('collectionGoodsUpdate')
    },
  })

  async function toggleCollection(): Promise<void> {
    if (dataItem.value && allowCollection.value && $user.checkLogin())
      await changeCollection(dataItem.value.is_colGoods)
  }

  // Created here, because they remember a call that got no reply: `GoodsContent` is removed when a reload fails.
  const cartActions = markRaw(useAction())
  const menuActions = markRaw(useAction())

  return reactive({
    page,
    cartActions,
    menuActions,
    goods_id,
    site_code,
    dataItem,
    isLoadOver: computed(() => Boolean(record.data)),
    checkUpToDate,
    isPictureDrawn,
    toggleCollection,
  })
}

export type GoodsPage = ReturnType<typeof useGoodsDetails>
