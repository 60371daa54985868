/*
 * Checks listing goods on Pinduoduo, from the image transfer to the stored result, against a
 * server in the same process. `list` makes a fresh server, transfers an image, fetches the spec
 * ids and sends the product; it returns the message and the first shop's `is_up`. The refused
 * cases spoil the valid product in one place each, so the message shows which rule applied.
 */
import { describe, expect, it } from 'vitest'
import type { PddProduct } from '../src/project/records/pinduoduoProduct'
import { makeServer } from './app'
import { testCaller } from './testCaller'

type Draft = Pick<PddProduct, 'goods_name' | 'goods_properties' | 'items' | 'carousel_gallery'>

const entry = (ref_pid: number, vid: number) => ({ ref_pid, vid, ref_name: '', value: '', value_unit: '' })

/** Lists a hoodie in two colours and two sizes in shop 11. `change` edits the product before it is sent. */
async function list(change: (product: Draft) => unknown) {
  const server = makeServer()
  const { call, login } = testCaller(server)
  await login()
  const place = { pt_id: 1, shop_id: 11 }

  const transfer = new Request('http://market.test/image/upPtImg', {
    method: 'POST',
    headers: { token: server.control.logIn() },
    body: JSON.stringify({ ...place, imageUrl: 'a.jpg', imageName: 'zhutu-00' }),
  })
  // This address is in the shop's image space; the plain `a.jpg` isn't, which the last refused
  // case relies on.
  const { url } = ((await (await server.fetch(transfer)).json()) as { data: { url: string } }).data
  await login()
  const idsOf = async (parent_spec_id: number, ...names: string[]) => {
    const body = { ...place, list: names.map((name) => ({ name, parent_spec_id })) }
    const { data } = await call<{ list: { spec_id: number }[] }>('pdd/pddGoods/getSpecValueIds', body)
    return data.list.map(({ spec_id }) => spec_id)
  }
  const [colours, sizes] = [await idsOf(1215, '白色', '黑色'), await idsOf(1226, 'M', 'L')]
  const sku = { multi_price: 60, price: 66, sku_img: url, store_count: 5, out_sku_sn: 'A' }

  // `items` becomes 2 × 2 = 4 SKUs in the order white M, white L, black M, black L; the refused
  // cases pick them by index.
  const up_data = {
    goods_name: '卫衣',
    cat_id: 15113,
    cost_template_id: 1101,
    two_pieces_discount: 95,
    market_price: 99,
    goods_properties: [entry(349, 34903), entry(396, 39601), entry(400, 40001), entry(321, 32101)],
    carousel_gallery: [url],
    detail_gallery: [url],
    items: colours.flatMap((colour) => sizes.map((size) => ({ ...sku, spec_id_list: [colour, size] }))),
  }
  // Edits `up_data` in place and its result is ignored, so a case may end in `pop()` or an
  // assignment.
  change(up_data)
  const { msg } = await call('pt/upGoodsV2/upGoods', { ...place, goods_id: 10001, up_data })
  // Asks the server afterwards, so a refusal that still marked the goods as listed would be
  // noticed.
  const shops = await call<{ is_up: number }[]>('pt/upGoodsV2/getShopsAndUpGoods?pt_id=1&goods_id=10001')
  return [msg, shops.data[0].is_up]
}

describe('a listing on Pinduoduo', () => {
  it('marks the goods as listed in the shop', async () =>
    expect(await list(() => {})).toEqual(['上传成功', 1]))

  // `pop` removes property 321 and `splice` removes 396. The third case changes the value of 349,
  // the parent of 396, so the untouched 396 no longer fits.
  it.each<[string, (product: Draft) => unknown]>([
    ['必填属性[上市时节]未填写', ({ goods_properties }) => goods_properties.pop()],
    ['必填属性[成分含量]未填写', ({ goods_properties }) => goods_properties.splice(1, 1)],
    ['属性[成分含量]与其父属性不匹配', ({ goods_properties }) => (goods_properties[0].vid = 34902)],
    ['sku规格组合不完整或有重复', ({ items }) => items.pop()],
    ['规格值id不存在', ({ items }) => (items[2].spec_id_list[0] = -1)],
    ['sku价格必须大于0', ({ items }) => (items[3].multi_price = '.')],
    ['图片不在店铺的图片空间内', ({ carousel_gallery }) => carousel_gallery.push('a.jpg')],
  ])('is refused: %s', async (msg, change) => expect(await list(change)).toEqual([msg, 0]))
})
