import { reactive, ref, shallowRef } from 'vue'
import { config } from '@/common/config'
import { showMessage, showSuccess } from '@/common/feedback'
import { requestPermissions } from '@/common/permissions'
import { utils } from '@/common/utils'
import { uploadPages, type MenuRow } from '@/components/goods/listingPlatforms'
import { useAction } from '@/composables/useAction'
import { usePage } from '@/composables/usePage'
import { openPage, switchTab } from '@/platform'
import { $api } from '@/project/api'
import type { Id } from '@/project/records/common'
import { platformCode } from '@/project/records/platforms'
import type { ListingShop, PlatformShops } from '@/project/records/platformShop'
import { navigateTo, router } from '@/project/router'
import { $user } from '@/project/user'
import { FAST_LISTING, tool } from './menuRows'
import type { GoodsPage } from './useGoodsDetails'

interface MenuOptions {
  openCloudDisk: () => void
  /** Empties the error report after it was sent. */
  clearErrorFeedback: () => void
}

/** What the goods menu "上传/工具" and its popups do. */
export function useMenuActions(goods: Pick<GoodsPage, 'goods_id' | 'dataItem'>, options: MenuOptions) {
  const showMenusPopup = ref(false)
  const showAutoUpload = ref(false)
  const showErrorFeedbackPopup = ref(false)
  const autoUploadPlatformList = shallowRef<PlatformShops[]>([])
  const errorFeedbackList = shallowRef<{ id: Id; name: string }[]>([])

  const page = usePage()
  const { runAction } = useAction()

  const openAutoUpload = () =>
    runAction({
      send: () => $api.user.loadCloudGoodsPlatformShop(),
      onSuccess({ data }) {
        // Pinduoduo's shops take no listings from the server.
        autoUploadPlatformList.value = data.filter(({ paitai }) => paitai !== platformCode.pinduoduo)
        showMenusPopup.value = false
        showAutoUpload.value = true
      },
    })

  /** "快速上款": the chosen shops, and whether they may list the goods again. */
  const submitAutoUpload = (shops: ListingShop[], allowRepeat: boolean) =>
    runAction({
      validate: () => (shops.length ? '' : '请选择要上传的店铺！'),
      send: () =>
        $api.upload.addAutoUploadTask({
          goods_id: goods.goods_id,
          shop_list: shops.map(({ pt_id, shop_id, shop_name }) => ({ pt_id, shop_id, shop_name })),
          is_more: allowRepeat ? 1 : 0,
        }),
      successText: '任务添加成功！',
      whereToCheck: { text: '查看上款任务', open: () => navigateTo(router.ZRUploadManagerPage) },
      onSuccess() {
        showAutoUpload.value = false
      },
    })

  /** The kinds of errors are asked for once. */
  const openErrorFeedback = () =>
    runAction({
      mask: false,
      async send() {
        if (errorFeedbackList.value.length) return
        const { data } = await $api.goods.loadErrorFeedbackTypeDatas({ goods_id: goods.goods_id })
        errorFeedbackList.value = data
      },
      onSuccess: () => (showErrorFeedbackPopup.value = true),
    })

  const submitErrorFeedback = (error_types: string[], error_msg: string) =>
    runAction({
      validate: () => (error_types.length ? '' : '请选择错误内容！'),
      send: () =>
        $api.goods.submitErrorFeedback({ goods_id: goods.goods_id, error_types, error_msg, captcha: '' }),
      onSuccess() {
        showErrorFeedbackPopup.value = false
        showSuccess('提交成功！')
        options.clearErrorFeedback()
      },
    })

  /** Hands the record to the goods image page: 0 saves pictures, 1 searches by one of them. */
  async function openGoodsImage(type: 0 | 1): Promise<void> {
    try {
      await $user.saveGoodsDetails(goods.dataItem)
    } catch {
      return showMessage('数据异常，请稍后再试！')
    }
    openPage('/pages/goods/details/image/image', { query: { type } })
  }

  function clickPlatform({ code }: MenuRow): void {
    if (goods.dataItem?.is_order === 0)
      void page.alert({
        title: '上货提示',
        content: '非常抱歉，当前商品不支持下单，暂不支持上款！',
      })
    else if (code === FAST_LISTING) void openAutoUpload()
    else navigateTo(uploadPages[code], { id: goods.goods_id })
  }

  const tools: Record<number, () => void> = {
    [tool.home]: () => switchTab('/pages/tabbar/home/home'),
    [tool.copyLink]: () =>
      utils.copy(`${config.getProjectInfo().data.pc_url}/${goods.goods_id}.html`, '链接已复制！'),
    [tool.pictures]: () => requestPermissions('WRITE_EXTERNAL_STORAGE', () => void openGoodsImage(0)),
    [tool.cloudDisk]: options.openCloudDisk,
    [tool.searchSame]: () => void openGoodsImage(1),
    [tool.errorFeedback]: () => void openErrorFeedback(),
  }

  /** Kind 1: a platform row; kind 0: the code of a tool. */
  function clickMens(_kind: 0 | 1, row: MenuRow | number): void {
    if (typeof row === 'number') tools[row]?.()
    else clickPlatform(row)
  }

  return reactive({
    showMenusPopup,
    showAutoUpload,
    showErrorFeedbackPopup,
    autoUploadPlatformList,
    errorFeedbackList,
    clickMens,
    submitAutoUpload,
    submitErrorFeedback,
    openGoodsImage,
  })
}
