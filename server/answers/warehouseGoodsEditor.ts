import { categoriesOf, leavesOf } from '../data/categories'
import { allSites } from '../data/sites'
import { categoryRules } from '../data/warehouse/categoryRules'
import { findOwnGoods, ownGoodsOf, ownGoodsRecord } from '../data/warehouse/goods'
import { ownGoodsFrom } from '../data/warehouse/saving'
import { ok, refuse } from '../reply'
import type { Group, MemberCall } from '../router'

const PATH = 'v1/mrvUserGoods'

const named = (call: MemberCall) => findOwnGoods(call, call.number('id'))

/** Making and changing the user's own goods. Their pictures go through the image server's answers. */
export const warehouseGoodsEditor: Group = ({ answer, member }) => {
  // It is asked with the app's current site, which need not be that of the goods.
  answer('GET', 'v1/goodsCate/getCateAttrAndSpecData', ({ number }) => {
    const ways = allSites().flatMap(({ site_code }) => leavesOf(categoriesOf(site_code)))
    const way = ways.find((one) => one[one.length - 1].id === number('cate_id')) ?? refuse('商品分类不存在')
    return ok(categoryRules(way))
  })

  member('POST', `${PATH}/getInfo`, (call) => ok(ownGoodsRecord(call, named(call))))

  member('POST', `${PATH}/add`, (call) => {
    const goods = ownGoodsFrom(call, call.params)
    ownGoodsOf(call).unshift(goods)
    return ok({ id: goods.id })
  })

  member('POST', `${PATH}/edit`, (call) => {
    const goods = named(call)
    Object.assign(goods, ownGoodsFrom(call, call.params, goods))
    return ok({ id: goods.id })
  })
}
