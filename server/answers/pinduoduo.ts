import { makeSpecValues } from '../data/listing/pdd'
import { customSpecs, pddRule } from '../data/listing/pddCategories'
import { ok, refuse } from '../reply'
import type { Group } from '../router'
import { requestedActiveShop } from './requestedShops'

/** The platform's specs that correspond to the market's, by the id of the market's spec. */
const specNames: Record<string, string | undefined> = { 3: '尺码', 8: '颜色' }

/** Requests of Pinduoduo's upload page only. */
export const pinduoduo: Group = ({ member }) => {
  member('GET', 'pdd/pddGoods/getCatRule', (call) =>
    ok({ cat_rule_get_response: pddRule(call.number('cate_id'), requestedActiveShop(call)) }),
  )

  member('POST', 'pdd/pddGoods/getPddGoodsSpec', (call) => {
    requestedActiveShop(call)
    const paired = call.list('mrv_spec_ids').map((id) => {
      const data = customSpecs.find(({ parent_spec_name }) => parent_spec_name === specNames[String(id)])
      return [String(id), { status: data ? 1 : 0, data }] as const
    })
    return ok({ pt_goods_spec_list: customSpecs, mrv_goods_spec_list: Object.fromEntries(paired) })
  })

  member('POST', 'pdd/pddGoods/getSpecValueIds', (call) => {
    requestedActiveShop(call)
    const values = call.state.part(makeSpecValues)
    const list = (call.list('list') as { name?: string; parent_spec_id?: number | string }[]).map(
      ({ name, parent_spec_id }) =>
        name && parent_spec_id
          ? { name, spec_id: values.idOf(String(parent_spec_id), name) }
          : refuse('规格名称和规格id不能为空'),
    )
    return ok({ list })
  })
}
