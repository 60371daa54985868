import { existingGoods } from '../data/goods'
import { listingShopsOf, outsideShopRecord } from '../data/outsideShops'
import { platformName, platforms } from '../data/platforms'
import { uploadByTask } from '../data/uploadRecords'
import { ok, refuse } from '../reply'
import type { Group } from '../router'

/** Which goods were listed into which shop. */
const makeListings = () => new Set<string>()

/** The platforms on which goods are listed in the background, with their logos. */
const served = { pdd: platforms.pdd, tb: platforms.taobao, dy: platforms.douyin, sph: platforms.wechat }

/** Listing goods in the background: the goods page's "快速上款". */
export const upload: Group = ({ member }) => {
  member('POST', 'pt/cloudGoods/getShopList', (call) => {
    const groups = Object.entries(served).map(([logo, paitai]) => ({
      paitai,
      name: platformName(paitai),
      logo_url: `/api/files/static/platform/${logo}.png`,
      shop_list: listingShopsOf(call)
        .filter(({ pt_id }) => pt_id === paitai)
        .map(outsideShopRecord),
    }))
    return ok(groups.filter(({ shop_list }) => shop_list.length))
  })

  member('POST', 'pt/autoUpGoods/addAutoUpGoodsTask', (call) => {
    const { mine, number, list } = call
    const goods = existingGoods(number('goods_id'))
    if (!goods.isOrderable || !goods.isOnSale) refuse('当前商品暂不支持上款')
    const known = listingShopsOf(call)
    const shops = (list('shop_list') as { shop_id?: unknown }[]).map(
      ({ shop_id }) => known.find((one) => one.shop_id === Number(shop_id)) ?? refuse('店铺不存在'),
    )
    if (!shops.length) refuse('请选择要上传的店铺')
    const closed = shops.find(({ status }) => status !== 1)
    if (closed) refuse(`${closed.shop_name}：${closed.status_msg}`)

    const listings = mine(makeListings)
    const again = shops.find(({ shop_id }) => listings.has(`${goods.id} ${shop_id}`))
    if (again && !number('is_more')) refuse(`${again.shop_name}已上传过该商品`)
    for (const { shop_id } of shops) listings.add(`${goods.id} ${shop_id}`)
    for (const { id } of shops) uploadByTask(call, goods, id)
    return ok()
  })
}
