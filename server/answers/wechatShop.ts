import { wechatCategory } from '../data/listing/wechatCategories'
import { ok } from '../reply'
import type { Group } from '../router'
import { askedOpenShop } from './askedShops'

/** What only the WeChat shop's upload page asks. */
export const wechatShop: Group = ({ member }) => {
  member('POST', 'pt/upGoods/getCategoryAttribute', (call) =>
    ok(wechatCategory(call.number('cate_id'), askedOpenShop(call))),
  )
}
