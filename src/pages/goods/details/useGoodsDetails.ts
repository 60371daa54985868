import { computed, markRaw, reactive, ref } from 'vue'
import { showSuccess } from '@/common/feedback'
import { useAction } from '@/composables/useAction'
import { useSubmit } from '@/composables/useSubmit'
import { useLoad } from '@/composables/useLoad'
import { usePage } from '@/composables/usePage'
import { afterPaint, appEvents, onAppEvent } from '@/platform'
import { $api } from '@/project/api'
import { prepareGoods } from '@/project/records/goodsRules'
import { $user } from '@/project/user'

/**
 * The goods record of a details page. It is loaded when the page opens and after each login or logout, and added to the
 * browsing history.
 */
export function useGoodsDetails() {
  const page = usePage()

  const goods_id = page.query.id ?? ''
  /** If the query names no site, the first reply does. */
  const site_code = ref(page.query.site ?? '')
  /** The rest of the page is drawn only after the first picture. */
  const isPictureDrawn = ref(false)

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
        site_code.value ||= goods.goods_site_info.site_code
        void afterPaint().then(() => {
          isPictureDrawn.value = true
          $user.saveHistoryGoods(goods)
        })
      },
    },
  )
  onAppEvent(['loginStatusUpdate_login', 'loginStatusUpdate_logout'], () => record.reload())
  const dataItem = computed(() => record.data)

  const { allowUseSubmit: allowCollection, submit: changeCollection } = useSubmit({
    send: async (is_colGoods: number) => {
      await $api.user.collectGoods({ goods_id }, is_colGoods)
      return is_colGoods === 1 ? 0 : 1
    },
    onSuccess: (is_colGoods) => {
      if (record.data) record.data = markRaw({ ...record.data, is_colGoods })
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
    isLoading: computed(() => record.loading),
    isPictureDrawn,
    reloadDatas: page.reloadDatas,
    toggleCollection,
  })
}

export type GoodsPage = ReturnType<typeof useGoodsDetails>
