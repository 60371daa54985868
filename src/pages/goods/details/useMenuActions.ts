import { ref } from 'vue'
import { config } from '@/common/config'
import { showMessage } from '@/common/feedback'
import { requestPermissions } from '@/common/permissions'
import { utils } from '@/common/utils'
import { uploadPages, type MenuRow } from '@/components/goods/listingPlatforms'
import { useAction } from '@/composables/useAction'
import { usePage } from '@/composables/usePage'
import { openPage, switchTab, useSheet } from '@/platform'
import { $api } from '@/project/api'
import { pictureUse } from '@/project/pageLinks'
import type { Id } from '@/project/records/common'
import { platformCode } from '@/project/records/platforms'
import type { ListingShop, PlatformShops } from '@/project/records/platformShop'
import { navigateTo, router } from '@/project/router'
import { $user } from '@/project/user'
import { FAST_LISTING, tool } from './menuRows'
import type { GoodsPage } from './useGoodsDetails'

/** Opens the menu "上传/工具" and does what is chosen there. */
export function useMenuActions(goods: Pick<GoodsPage, 'goods_id' | 'dataItem' | 'menuActions'>) {
  const { runAction } = goods.menuActions
  const page = usePage()
  // `useSheet` opens one sheet at a time, so each has its own: a tool opens its sheet before the menu has closed, and the
  // error report may open over another one, since its types load without a mask.
  const openMenuSheet = useSheet()
  const openCloudDiskSheet = useSheet()
  const openAutoUploadSheet = useSheet()
  const openErrorSheet = useSheet()
  /** Apart from the other actions, which must not wait for it: users don't see that it is under way. */
  const { runAction: loadErrorTypes } = useAction()

  const showMore = ref(false)
  const allowRepeat = ref(false)
  let errorFeedbackList: { id: Id; name: string }[] = []

  /** "快速上款": lists the goods in the chosen shops. */
  const openAutoUpload = (platformList: PlatformShops[]) =>
    openAutoUploadSheet<void>(
      () => import('./components/AutoUploadPopup.vue'),
      (answer) => ({
        closeOnClickOverlay: false,
        platformList,
        allowRepeat: allowRepeat.value,
        'onUpdate:allowRepeat': (allows: boolean) => (allowRepeat.value = allows),
        onSubmit: (shops: ListingShop[], allowRepeat: boolean) =>
          runAction({
            validate: () => (shops.length ? '' : '请选择要上传的店铺！'),
            content: () => ({
              goods_id: goods.goods_id,
              shop_list: shops.map(({ pt_id, shop_id, shop_name }) => ({ pt_id, shop_id, shop_name })),
              is_more: allowRepeat ? 1 : 0,
            }),
            send: $api.upload.addAutoUploadTask,
            successText: '任务添加成功！',
            whereToCheck: {
              subject: shops.map(({ shop_id }) => `goods ${goods.goods_id} for shop ${shop_id}`),
              text: '查看上款任务',
              open: () => navigateTo(router.ZRUploadManagerPage),
            },
            onSuccess: () => answer(),
          }),
      }),
    )

  const openErrorFeedback = () =>
    openErrorSheet<void>(
      () => import('./components/ErrorFeedbackPopup.vue'),
      (answer) => ({
        list: errorFeedbackList,
        onSubmit: (error_types: string[], error_msg: string) =>
          runAction({
            validate: () => (error_types.length ? '' : '请选择错误内容！'),
            send: () =>
              $api.goods.submitErrorFeedback({
                goods_id: goods.goods_id,
                error_types,
                error_msg,
                captcha: '',
              }),
            successText: '提交成功！',
            onSuccess: () => answer(),
          }),
      }),
    )

  /** Loads the types of errors only once. */
  const reportError = () =>
    loadErrorTypes({
      mask: false,
      async send() {
        if (errorFeedbackList.length) return
        errorFeedbackList = (await $api.goods.loadErrorFeedbackTypeDatas({ goods_id: goods.goods_id })).data
      },
      onSuccess: () => void openErrorFeedback(),
    })

  const openCloudDisk = () =>
    openCloudDiskSheet(
      () => import('./components/CloudDiskPopup.vue'),
      () => ({ dataItem: goods.dataItem }),
    )

  /** Opens the page with the pictures of the goods. */
  async function openGoodsImage(use: keyof typeof pictureUse): Promise<void> {
    try {
      await $user.saveGoodsDetails(goods.dataItem)
    } catch (thrown) {
      console.error(thrown)
      return showMessage('数据异常，请稍后再试！')
    }
    openPage('/pages/goods/details/image/image', { query: { type: pictureUse[use] } })
  }

  /** Opens the platform's upload page over the menu, which stays open, or fast listing in place of the menu. */
  function clickPlatform({ code }: MenuRow, closeMenu: () => void): void {
    if (goods.dataItem?.is_order === 0)
      void page.alert({
        title: '上货提示',
        content: '非常抱歉，当前商品不支持下单，暂不支持上款！',
      })
    else if (code === FAST_LISTING)
      void runAction({
        send: () => $api.user.loadCloudGoodsPlatformShop(),
        onSuccess({ data }) {
          // The server can't list goods in Pinduoduo's shops.
          const platformList = data.filter(({ paitai }) => paitai !== platformCode.pinduoduo)
          closeMenu()
          void openAutoUpload(platformList)
        },
      })
    else navigateTo(uploadPages[code], { id: goods.goods_id })
  }

  const tools: Record<number, () => void> = {
    [tool.home]: () => switchTab('/pages/tabbar/home/home'),
    [tool.copyLink]: () =>
      utils.copy(`${config.getProjectInfo().data.pc_url}/${goods.goods_id}.html`, '链接已复制！'),
    [tool.pictures]: () => requestPermissions('WRITE_EXTERNAL_STORAGE', () => void openGoodsImage('save')),
    [tool.cloudDisk]: () => void openCloudDisk(),
    [tool.searchSame]: () => void openGoodsImage('search'),
    [tool.errorFeedback]: () => void reportError(),
  }

  const openMenu = () =>
    openMenuSheet<void>(
      () => import('./components/MenusPopup.vue'),
      (closeMenu) => ({
        dataItem: goods.dataItem,
        showMore: showMore.value,
        'onUpdate:showMore': (shows: boolean) => (showMore.value = shows),
        onClickMens(_kind: 0 | 1, row: MenuRow | number) {
          if (typeof row === 'number') tools[row]?.()
          else clickPlatform(row, closeMenu)
        },
      }),
    )

  return { openMenu, openCloudDisk, openGoodsImage }
}
