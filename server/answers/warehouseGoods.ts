/*
 * Lists and deletes a member's own warehouse goods. Deleting sets a flag on the found goods and
 * does not take them out of the data.
 */
import { findOwnGoods, ownGoodsAt, ownGoodsRow } from '../data/warehouse/goods'
import { ok, refuse, totalled } from '../reply'
import type { Group, MemberCall } from '../router'

const PATH = 'v1/mrvUserGoods'

const requestedGoods = (call: MemberCall) => findOwnGoods(call, call.number('id'))

/** The user's own goods in the cloud warehouse. */
export const warehouseGoods: Group = ({ member }) => {
  member('POST', `${PATH}/getList`, (call) => {
    // Upper and lower case count as equal, and an empty search text matches every number.
    const wanted = call.text('goods_sn').toLowerCase()
    const rows = ownGoodsAt(call)
      .filter(({ number }) => number.toLowerCase().includes(wanted))
      .map((goods) => ownGoodsRow(call, goods))
    return totalled(rows, call)
  })

  member('POST', `${PATH}/del`, (call) => {
    const goods = requestedGoods(call)
    // One SKU with stock left is enough to keep the goods.
    if (goods.skus.some(({ stock }) => stock > 0)) refuse('该商品还有库存，不能删除')
    goods.isDeleted = true
    return ok({}, '删除成功')
  })
}
