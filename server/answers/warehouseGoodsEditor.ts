import { categoriesOf, leavesOf } from '../data/categories'
import { allSites } from '../data/sites'
import { categoryRules } from '../data/warehouse/categoryRules'
import { findOwnGoods, ownGoodsOf, ownGoodsRecord } from '../data/warehouse/goods'
import { ownGoodsFrom } from '../data/warehouse/saving'
import { ok, refuse } from '../reply'
import type { Group, MemberCall } from '../router'

const PATH = 'v1/mrvUserGoods'

const requestedGoods = (call: MemberCall) => findOwnGoods(call, call.number('id'))

/** Creating and editing the user's own goods. Their pictures are uploaded through pictures.ts. */
export const warehouseGoodsEditor: Group = ({ answer, member }) => {
  // Search all sites: the request has the app's current site, which may not be the site of the goods.
  answer('GET', 'v1/goodsCate/getCateAttrAndSpecData', ({ number }) => {
    const paths = allSites().flatMap(({ site_code }) => leavesOf(categoriesOf(site_code)))
    const path = paths.find((one) => one[one.length - 1].id === number('cate_id')) ?? refuse('商品分类不存在')
    return ok(categoryRules(path))
  })

  member('POST', `${PATH}/getInfo`, (call) => ok(ownGoodsRecord(call, requestedGoods(call))))

  member('POST', `${PATH}/add`, (call) => {
    const goods = ownGoodsFrom(call, call.params)
    ownGoodsOf(call).unshift(goods)
    return ok({ id: goods.id })
  })

  member('POST', `${PATH}/edit`, (call) => {
    const goods = requestedGoods(call)
    Object.assign(goods, ownGoodsFrom(call, call.params, goods))
    return ok({ id: goods.id })
  })
}
