import { shallowRef } from 'vue'
import { showMessage } from '@/common/feedback'
import { useHandOver } from '@/composables/useHandOver'
import { usePage } from '@/composables/usePage'
import { useSheet } from '@/platform'
import { $api } from '@/project/api'
import type { GoodsDetails, SkuItem } from '@/project/records/goods'
import { goodsType, hidesPrices, isOffShelf, isUnfinished } from '@/project/records/goodsRules'
import { platformCode } from '@/project/records/platforms'
import type { SubmitSite } from '@/project/records/submitOrder'
import { router } from '@/project/router'
import { $user } from '@/project/user'
import { buyType, type BuyType, type SkuConfirmation, type SkuSelection } from './skuSelection'
import type { GoodsPage } from './useGoodsDetails'

const shortageQuestion = {
  title: '下单提示',
  content: '您当前选中商品SKU存在’缺货中‘的状态，请问是否忽略继续下单？',
}

const STILL_LOADING = '商品信息加载中，请稍候！'

const unfinishedText = (goods: GoodsDetails): string =>
  isUnfinished(goods) ? '当前商品未完善，请联系客服修改！' : ''

/** The text for the user if no SKU of the goods can be chosen, else ''. */
const choiceRefusal = (goods: GoodsDetails): string =>
  unfinishedText(goods) || (isOffShelf(goods) ? '非常抱歉，该商品已下架！' : '')

/** What the order page needs: one site with one stall and one SKU line. */
function submitContent(goods: GoodsDetails, sku: SkuItem, count: number): SubmitSite {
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

/** Adds goods to the cart or orders them, with the SKU popup for the choice. */
export function useBuying(page: Pick<GoodsPage, 'dataItem' | 'site_code' | 'checkUpToDate' | 'cartActions'>) {
  const { confirm, navigateTo } = usePage()
  const openSheet = useSheet()
  const handOver = useHandOver('数据异常，请稍后再试！')
  /** The popup opens again with what was chosen in it last. */
  const selection = shallowRef<SkuSelection>()

  /** A question may stay open until the goods it was asked about are out of date. */
  function checkUpToDate(goods: GoodsDetails): boolean {
    if (page.checkUpToDate() && goods === page.dataItem) return true
    showMessage(STILL_LOADING)
    return false
  }

  const addToCart = ({ id: goods_id }: GoodsDetails, { id: sku_id, key_name }: SkuItem, count: number) =>
    page.cartActions.runAction({
      content: () => ({ goods_id, sku_arr: [{ sku_id, key_name, count }] }),
      send: (goods) => $api.shopCart.addNew(goods, page.site_code),
      successText: '加入代发车成功！',
      whereToCheck: {
        subject: `SKU for the cart ${sku_id}`,
        text: '查看代发车',
        open: () => navigateTo(router.ZRShopCartPage),
      },
    })

  async function buyNow(goods: GoodsDetails, sku: SkuItem, count: number): Promise<void> {
    if (sku.today_lack && (await confirm(shortageQuestion)) !== 'confirm') return
    if (!checkUpToDate(goods)) return
    await handOver(
      $user.saveSubmitOrderContent([submitContent(goods, sku, count)], platformCode.market),
      () => navigateTo(router.ZRSubmitShopOrderPage),
    )
  }

  function onConfirm({ type, item, count }: SkuConfirmation): void {
    const goods = page.dataItem
    if (!goods || !$user.checkLogin() || !checkUpToDate(goods)) return
    const refusal = unfinishedText(goods)
    if (refusal) return showMessage(refusal)
    if (type === buyType.cart) return void addToCart(goods, item, count)
    void buyNow(goods, item, count)
  }

  /** Opens the SKU popup. It stays open after a confirmation, until the user closes it. */
  function chooseSku(type: BuyType): void {
    const goods = page.dataItem
    if (!goods || !$user.checkLogin()) return
    // The popup may show an old record until the new one has come, but not the visitor's, which has no prices.
    if (!page.checkUpToDate() && hidesPrices(goods)) return showMessage(STILL_LOADING)
    const refusal = choiceRefusal(goods)
    if (refusal) return showMessage(refusal)
    void openSheet(
      () => import('./components/GoodsSkuPopup.vue'),
      () => ({
        dataItem: page.dataItem,
        type: goods.goods_type === goodsType.gift ? buyType.now : type,
        selection: selection.value,
        'onUpdate:selection': (changed: SkuSelection) => (selection.value = changed),
        onConfirm,
      }),
    )
  }

  return { chooseSku }
}
