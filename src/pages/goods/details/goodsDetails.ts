import { onScopeDispose, reactive, ref, shallowRef } from 'vue'
import { hideLoading, showError, showLoading, showSuccess } from '@/common/feedback'
import { pageState, usePage } from '@/common/mixin'
import { useSubmit } from '@/common/submit'
import { afterPaint, appEvents, onLoad } from '@/platform'
import { $api } from '@/project/api'
import type { RequestError } from '@/project/api/http'
import type { GoodsDetails } from '@/project/records/goods'
import { prepareGoods } from '@/project/records/goodsRules'
import { $user } from '@/project/user'

/**
 * The goods record of one details page: loads it when the page opens and again after every login or logout, and keeps
 * it among the goods just looked at.
 */
export function useGoodsDetails() {
  const page = usePage({ reloadDatas })

  const goods_id = ref('')
  /** Empty until the first answer tells it, when the opener named none. */
  const site_code = ref('')
  const dataItem = shallowRef<GoodsDetails>()
  const isLoadOver = ref(false)
  /** The first picture has been drawn: time for all the rest. */
  const isPictureDrawn = ref(false)

  /** The load whose answer counts. */
  let newest = 0
  let isLoading = false

  function endLoading(): void {
    if (isLoading) hideLoading()
    isLoading = false
  }

  function take(goods: GoodsDetails): void {
    endLoading()
    site_code.value ||= goods.goods_site_info.site_code
    dataItem.value = goods
    isLoadOver.value = true
    page.pageStatus = 1
    void afterPaint().then(() => {
      isPictureDrawn.value = true
      $user.saveHistoryGoods(goods)
    })
  }

  /** A record that can't be read has no status of its own. */
  function fail({
    status = pageState.dataError,
    msg = '数据异常，请稍后再试！',
  }: Partial<RequestError>): void {
    endLoading()
    page.pageStatus = status
    isLoadOver.value = false
    showError(msg)
  }

  async function reloadDatas(): Promise<void> {
    if (!goods_id.value) return
    const load = ++newest
    isLoading = true
    showLoading()
    try {
      const { data } = await $api.goods.loadGoodsDetail({ goods_id: goods_id.value }, site_code.value)
      if (load === newest) take(prepareGoods(data, Date.now()))
    } catch (error) {
      if (load === newest) fail(error as Partial<RequestError>)
    }
  }

  const { allowUseSubmit: allowCollection, submit: changeCollection } = useSubmit({
    send: async (is_colGoods: number) => {
      await $api.user.collectGoods({ goods_id: goods_id.value }, is_colGoods)
      return is_colGoods === 1 ? 0 : 1
    },
    accepted: (is_colGoods) => {
      if (dataItem.value) dataItem.value = { ...dataItem.value, is_colGoods }
      showSuccess(is_colGoods ? '已收藏！' : '取消收藏成功！')
      appEvents.emit('collectionGoodsUpdate')
    },
  })

  async function toggleCollection(): Promise<void> {
    if (dataItem.value && allowCollection.value && $user.checkLogin())
      await changeCollection(dataItem.value.is_colGoods)
  }

  onLoad(({ id, site }) => {
    goods_id.value = id ?? ''
    site_code.value = site ?? ''
    if (!id) page.pageStatus = pageState.dataError
    void reloadDatas()
  })

  const listeners = ['loginStatusUpdate_login', 'loginStatusUpdate_logout'].map((event) =>
    appEvents.on(event, reloadDatas),
  )
  onScopeDispose(() => {
    listeners.forEach((off) => off())
    newest = 0
    endLoading()
  })

  return reactive({
    page,
    goods_id,
    site_code,
    dataItem,
    isLoadOver,
    isPictureDrawn,
    allowCollection,
    reloadDatas,
    toggleCollection,
  })
}

export type GoodsPage = ReturnType<typeof useGoodsDetails>
