/*
 * Shows a member the shops that goods can be listed in, grouped by platform, and lists goods in
 * the chosen ones. The listing request makes all its own checks before it notes a listing or calls
 * uploadByTask, so one bad shop stops the request for the others too.
 */
import { platformCode } from '../../src/project/records/platforms'
import { existingGoods } from '../data/goods'
import { listingShopsOf, outsideShopRecord, shopStatus } from '../data/outsideShops'
import { platformName } from '../data/platforms'
import { uploadByTask } from '../data/uploadRecords'
import { ok, refuse } from '../reply'
import type { Group } from '../router'

/** Listed goods, as "<goods id> <shop id>". */
const makeListings = () => new Set<string>()

/** The platforms that support "快速上款", by the file names of their logos. */
const supported = {
  pdd: platformCode.pinduoduo,
  tb: platformCode.taobao,
  dy: platformCode.douyin,
  sph: platformCode.wechat,
}

/** "快速上款" on the goods page: the server lists the goods without an upload form. */
export const upload: Group = ({ member }) => {
  member('POST', 'pt/cloudGoods/getShopList', (call) => {
    const groups = Object.entries(supported).map(([logo, paitai]) => ({
      paitai,
      name: platformName(paitai),
      logo_url: `/api/files/static/platform/${logo}.png`,
      shop_list: listingShopsOf(call)
        .filter(({ pt_id }) => pt_id === paitai)
        .map(outsideShopRecord),
    }))
    // Platforms without a shop are left out, since a length of 0 is falsy.
    return ok(groups.filter(({ shop_list }) => shop_list.length))
  })

  member('POST', 'pt/autoUpGoods/addAutoUpGoodsTask', (call) => {
    const { mine, number, list } = call
    const goods = existingGoods(number('goods_id'))
    if (!goods.isOrderable || !goods.isOnSale) refuse('当前商品暂不支持上款')
    const known = listingShopsOf(call)
    // Ids are compared as numbers, so "7" finds shop 7, and one unknown id refuses the request.
    const shops = (list('shop_list') as { shop_id?: unknown }[]).map(
      ({ shop_id }) => known.find((one) => one.shop_id === Number(shop_id)) ?? refuse('店铺不存在'),
    )
    if (!shops.length) refuse('请选择要上传的店铺')
    const inactive = shops.find(({ status }) => status !== shopStatus.active)
    if (inactive) refuse(`${inactive.shop_name}：${inactive.status_msg}`)

    const listings = mine(makeListings)
    const again = shops.find(({ shop_id }) => listings.has(`${goods.id} ${shop_id}`))
    // Goods 12 sent to shop 7 are noted as "12 7". Sending them there again is refused unless
    // is_more is a non-zero number; then the Set stays the same but uploadByTask runs again.
    if (again && !number('is_more')) refuse(`${again.shop_name}已上传过该商品`)
    for (const { shop_id } of shops) listings.add(`${goods.id} ${shop_id}`)
    // uploadByTask takes the shop's id, while the noted pairs use shop_id; the two are separate
    // fields.
    for (const { id } of shops) uploadByTask(call, goods, id)
    return ok()
  })
}
