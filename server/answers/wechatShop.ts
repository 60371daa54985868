import { wechatCategory } from '../data/listing/wechatCategories'
import { ok } from '../reply'
import type { Group } from '../router'
import { requestedActiveShop } from './requestedShops'

/** Requests of the WeChat shop's upload page only. */
export const wechatShop: Group = ({ member }) => {
  member('POST', 'pt/upGoods/getCategoryAttribute', (call) =>
    ok(wechatCategory(call.number('cate_id'), requestedActiveShop(call))),
  )
}
