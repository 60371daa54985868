import { reactive, ref } from 'vue'
import { showError, showMessage } from '@/common/feedback'
import { useSubmit } from '@/composables/useAction'
import { usePage } from '@/composables/usePage'
import { $api } from '@/project/api'
import type { GoodsDetails, SkuItem } from '@/project/records/goods'
import { goodsType, HIDDEN_PRICE, isOffShelf } from '@/project/records/goodsRules'
import type { SubmitSite } from '@/project/records/submitOrder'
import { router } from '@/project/router'
import { $user } from '@/project/user'
import type { GoodsPage } from './useGoodsDetails'

/** What the SKU popup asks for. */
export const buyType = { cart: 1, now: 2 } as const
export type BuyType = (typeof buyType)[keyof typeof buyType]

export interface SkuConfirmation {
  type: BuyType
  item: SkuItem
  count: number
}

/** Manual orders of the market's own goods, in the table of platforms. */
const MARKET = 8

const shortageQuestion = {
  title: '下单提示',
  content: '您当前选中商品SKU存在’缺货中‘的状态，请问是否忽略继续下单？',
}

const unfinishedText = ({ is_xiugai }: GoodsDetails): string =>
  Number(is_xiugai) < 0 ? '当前商品未完善，请联系客服修改！' : ''

/** Why the SKUs of the goods can't be chosen, in the words for the user; empty when they can. */
export const choiceRefusal = (goods: GoodsDetails): string =>
  unfinishedText(goods) || (isOffShelf(goods) ? '非常抱歉，该商品已下架！' : '')

/** The goods as the manual order page takes them: one site, one stall, one SKU line. */
export function submitContent(goods: GoodsDetails, sku: SkuItem, count: number): SubmitSite {
  const { goods_site_info: site, shop_info: shop } = goods
  return {
    site_id: site.id,
    site_name: site.site_name,
    site_code: site.site_code,
    shop_list: [
      {
        shop_id: shop.id,
        shop_name: shop.shop_name,
        site_info: shop.site_info,
        goods_list: [
          {
            id: goods.id,
            goods_id: goods.id,
            goods_type: goods.goods_type,
            goods_is_onsale: goods.is_on_sale,
            title: goods.title,
            remark: goods.remark,
            goods_sn: goods.goods_sn,
            goods_img: goods.image_url,
            price: goods.price,
            refund_type: goods.refund_type,
            is_col: goods.is_colGoods,
            sku: [
              {
                sku_id: sku.sku_id,
                key: sku.key,
                key_name: sku.key_name,
                sku_price: sku.price,
                goods_discount: sku.goods_discount,
                additional_price: sku.additional_price,
                store_count: sku.store_count,
                today_lack: sku.today_lack,
                count,
              },
            ],
          },
        ],
      },
    ],
  }
}

/** From the details page into the cart, or straight to the order. */
export function useBuying(page: Pick<GoodsPage, 'dataItem' | 'site_code' | 'isLoading' | 'reloadDatas'>) {
  const { confirm, navigateTo } = usePage()
  const showSkuPopup = ref(false)
  const showSkuType = ref<BuyType>(buyType.cart)

  /** After a login the record is still the visitor's, who sees no prices, until it has loaded again. */
  function isUpToDate({ price }: GoodsDetails): boolean {
    if (!page.isLoading && price !== HIDDEN_PRICE) return true
    if (!page.isLoading) page.reloadDatas()
    showMessage('商品信息加载中，请稍候！')
    return false
  }

  function chooseSku(type: BuyType): void {
    const goods = page.dataItem
    if (!goods || !$user.checkLogin() || !isUpToDate(goods)) return
    const refusal = choiceRefusal(goods)
    if (refusal) return showMessage(refusal)
    showSkuType.value = goods.goods_type === goodsType.gift ? buyType.now : type
    showSkuPopup.value = true
  }

  const { submit: addToCart } = useSubmit({
    send: ({ id: goods_id }: GoodsDetails, { id: sku_id, key_name }: SkuItem, count: number) =>
      $api.shopCart.addNew({ goods_id, sku_arr: [{ sku_id, key_name, count }] }, page.site_code),
    successText: '加入代发车成功！',
    whereToCheck: { text: '查看代发车', open: () => navigateTo(router.ZRShopCartPage) },
  })

  async function buyNow(goods: GoodsDetails, sku: SkuItem, count: number): Promise<void> {
    if (sku.today_lack && (await confirm(shortageQuestion)) !== 'confirm') return
    try {
      await $user.saveSubmitOrderContent([submitContent(goods, sku, count)], MARKET)
    } catch {
      return showError('数据异常，请稍后再试！')
    }
    navigateTo(router.ZRSubmitShopOrderPage)
  }

  /** The popup stays open: the user closes it. */
  function confirmSku({ type, item, count }: SkuConfirmation): void {
    const goods = page.dataItem
    if (!goods || !$user.checkLogin() || !isUpToDate(goods)) return
    const refusal = unfinishedText(goods)
    if (refusal) return showMessage(refusal)
    if (type === buyType.cart) return void addToCart(goods, item, count)
    void buyNow(goods, item, count)
  }

  return reactive({ showSkuPopup, showSkuType, chooseSku, confirmSku })
}
