import { now } from '../data/clock'
import { findGoods } from '../data/goods'
import { douyinTree } from '../data/listing/douyinCategories'
import { listingGoods } from '../data/listing/goods'
import { pdd } from '../data/listing/pdd'
import { brands, type ListingPlatform, wayTo } from '../data/listing/platform'
import { openShop, spaceOf } from '../data/listing/shopSpace'
import { listingShopsOf, outsideShop, outsideShopRecord } from '../data/outsideShops'
import { platformName, platforms } from '../data/platforms'
import { platformDefaults } from '../data/shopSettings'
import { uploadRecordsOf } from '../data/uploadRecords'
import { ok, refuse } from '../reply'
import type { Group, MemberCall, Routes } from '../router'

const served: Record<number, ListingPlatform | undefined> = { [platforms.pdd]: pdd }

/** Of platforms that have a daily upload, but no upload page here. */
const trees = { [platforms.douyin]: douyinTree, [platforms.jd]: pdd.tree } as Record<number, unknown>

const platformOf = ({ number }: MemberCall) =>
  served[number('pt_id')] ?? refuse(`${platformName(number('pt_id'))}上货暂未开通`)

const goodsOf = ({ number }: MemberCall) => findGoods(number('goods_id')) ?? refuse('商品不存在或已被删除')

function shopOf(call: MemberCall) {
  const shop = openShop(call, call.number('shop_id'))
  return shop.pt_id === call.number('pt_id') ? shop : refuse('店铺不属于该平台')
}

function preparation({ member }: Routes) {
  member('GET', 'pt/upGoods/getGoodsInfo', (call) => {
    const { tree, categoryOf } = platformOf(call)
    const goods = goodsOf(call)
    return ok(listingGoods(goods, wayTo(tree, categoryOf(goods))))
  })

  member('GET', 'v1/pddshop/getUploadGoods', (call) =>
    ok({ id: 300 + call.number('pt_id'), ...platformDefaults(call, call.number('pt_id')) }),
  )

  member('GET', 'pt/upGoodsV2/getShopsAndUpGoods', (call) => {
    const listed = uploadRecordsOf(call).filter(({ goods }) => goods.id === call.number('goods_id'))
    return ok(
      listingShopsOf(call)
        .filter(({ pt_id }) => pt_id === call.number('pt_id'))
        .filter(({ shop_type }) => [0, shop_type].includes(call.number('shop_type')))
        .map((shop) => ({
          ...outsideShopRecord(shop),
          is_up: Number(listed.some(({ shopId }) => shopId === shop.id)),
        })),
    )
  })

  member('POST', 'pt/shop/getTemplateList', (call) => ok(shopOf(call).templates))

  member('GET', 'v1/user/getUpGoodsConfig', (call) =>
    ok(outsideShop(call, call.number('shop_id')).up_goods_config),
  )

  member('GET', 'pt/goodsCate/getCateTree', (call) =>
    ok(trees[call.number('pt_id')] ?? platformOf(call).tree),
  )

  member('POST', 'pt/shop/getBrandList', (call) => {
    shopOf(call)
    const wanted = call.text('brand_name').toLowerCase()
    return ok(brands.filter(({ brand_name }) => brand_name.toLowerCase().includes(wanted)))
  })

  member('GET', 'image:goods/getGoodsTjTitles', (call) => {
    const { title, ware } = goodsOf(call)
    return ok(
      ware.leads
        .filter((lead) => !title.includes(lead))
        .slice(0, 4)
        .map((lead) => `${lead}${title}`),
    )
  })
}

function submission({ member }: Routes) {
  const transfer = (call: MemberCall) => {
    const shop = shopOf(call)
    if (!call.text('imageUrl')) refuse('文件地址不能为空')
    return spaceOf(call, shop).add(shop, call.text('imageName'))
  }

  member('POST', 'image:upPtImg', (call) => ok({ [platformOf(call).addressField]: transfer(call).url }))
  member('POST', 'image:upPtVideo', (call) => ok(transfer(call)))

  member('POST', 'pt/upGoodsV2/upGoods', (call) => {
    const [goods, shop] = [goodsOf(call), shopOf(call)]
    if (!goods.isOrderable) refuse('当前商品暂不支持上款')
    platformOf(call).check(call.record('up_data'), shop, call)
    const records = uploadRecordsOf(call)
    const id = Math.max(9000, ...records.map((record) => record.id)) + 1
    records.unshift({ id, goods, shopId: shop.id, createdAt: now() })
    return ok({ id }, '上传成功')
  })
}

/** The upload pages: what is alike on all platforms. */
export const listing: Group = (routes) => {
  preparation(routes)
  submission(routes)
}
