import { timeText } from '../data/clock'
import { mainView, picture } from '../data/goods'
import { outsideShop } from '../data/outsideShops'
import { uploadRecordsOf } from '../data/uploadRecords'
import { paged } from '../reply'
import type { Group } from '../router'

export const uploadRecords: Group = ({ member }) => {
  member('GET', 'pt/upGoodsV2/getUpList', (call) => {
    const rows = uploadRecordsOf(call).map(({ id, goods, shopId, createdAt }) => {
      const shop = outsideShop(call, shopId)
      return {
        id,
        pt_id: shop.pt_id,
        pt_shop_name: shop.shop_name,
        platform_is_xj_text: '在售',
        goods_id: goods.id,
        goods_img: picture(goods, mainView(goods), 400),
        mrv_shop_name: goods.shop.name,
        goods_sn: goods.number,
        price: goods.price,
        create_time: timeText(createdAt),
      }
    })
    return paged(rows, call)
  })
}
