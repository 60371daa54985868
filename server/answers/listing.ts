import { platformCode, type UploadPageCode } from '../../src/project/records/platforms'
import { existingGoods } from '../data/goods'
import { douyin } from '../data/listing/douyin'
import { listingGoods } from '../data/listing/goods'
import { jd } from '../data/listing/jd'
import { kuaishou } from '../data/listing/kuaishou'
import { pdd } from '../data/listing/pdd'
import { brands, type ListingPlatform, pathTo } from '../data/listing/platform'
import { spaceOf } from '../data/listing/shopSpace'
import { taobao } from '../data/listing/taobao'
import { wechat } from '../data/listing/wechat'
import { xhs } from '../data/listing/xhs'
import { listingShopsOf, outsideShopRecord } from '../data/outsideShops'
import { platformName } from '../data/platforms'
import { platformDefaults } from '../data/shopSettings'
import { recordUpload, uploadRecordsOf } from '../data/uploadRecords'
import { findOwnGoods, ownGoodsOf } from '../data/warehouse/goods'
import { listingOwnGoods } from '../data/warehouse/listing'
import { nextId } from '../data/warehouse/site'
import { ok, refuse } from '../reply'
import type { Group, MemberCall, Routes } from '../router'
import { requestedActiveShop, requestedShop } from './requestedShops'

const listingPlatforms: Record<number, ListingPlatform | undefined> = {
  [platformCode.pinduoduo]: pdd,
  [platformCode.taobao]: taobao,
  [platformCode.douyin]: douyin,
  [platformCode.xiaohongshu]: xhs,
  [platformCode.wechat]: wechat,
  [platformCode.kuaishou]: kuaishou,
  [platformCode.jd]: jd,
} satisfies Record<UploadPageCode, ListingPlatform>

const platformOf = ({ number }: MemberCall) =>
  listingPlatforms[number('pt_id')] ?? refuse(`${platformName(number('pt_id'))}上货暂未开通`)

const goodsOf = ({ number }: MemberCall) => existingGoods(number('goods_id'))

function shopOf(call: MemberCall) {
  const shop = requestedActiveShop(call)
  return shop.pt_id === call.number('pt_id') ? shop : refuse('店铺不属于该平台')
}

function preparation({ member }: Routes) {
  member('GET', 'pt/upGoods/getGoodsInfo', (call) => {
    const { tree, categoryOf } = platformOf(call)
    const goods = goodsOf(call)
    return ok(listingGoods(goods, pathTo(tree, categoryOf(goods))))
  })

  member('GET', 'v1/pddshop/getUploadGoods', (call) =>
    ok({ id: 300 + call.number('pt_id'), ...platformDefaults(call, call.number('pt_id')) }),
  )

  member('GET', 'pt/upGoodsV2/getShopsAndUpGoods', (call) => {
    const listed = uploadRecordsOf(call).filter(({ goods }) => goods.id === call.number('goods_id'))
    const own = ownGoodsOf(call).find(({ id }) => id === call.number('goods_id'))
    const listedIn = own?.listedIn ?? listed.map(({ shopId }) => shopId)
    return ok(
      listingShopsOf(call)
        .filter(({ pt_id }) => pt_id === call.number('pt_id'))
        .filter(({ shop_type }) => [0, shop_type].includes(call.number('shop_type')))
        .map((shop) => ({
          ...outsideShopRecord(shop),
          is_up: Number(listedIn.includes(shop.id)),
        })),
    )
  })

  member('POST', 'pt/shop/getTemplateList', (call) => ok(shopOf(call).templates))

  member('GET', 'v1/user/getUpGoodsConfig', (call) => ok(requestedShop(call).up_goods_config))

  member('GET', 'pt/goodsCate/getCateTree', (call) => ok(platformOf(call).tree))

  member('POST', 'pt/shop/getBrandList', (call) => {
    shopOf(call)
    const wanted = call.text('brand_name').toLowerCase()
    return ok(brands.filter(({ brand_name }) => brand_name.toLowerCase().includes(wanted)))
  })

  member('GET', 'image:goods/getGoodsTjTitles', (call) => {
    // No suggestions for goods of the user's own.
    if (ownGoodsOf(call).some(({ id }) => id === call.number('goods_id'))) return ok([])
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

  member('POST', 'pt/upGoods/createFolder', (call) =>
    ok(spaceOf(call, shopOf(call)).folder(`${call.text('seller_name')}#${call.text('goods_sn')}`)),
  )

  member('POST', 'image:upPtImg', (call) => {
    const { needsFolder, addressField } = platformOf(call)
    if (needsFolder && !spaceOf(call, shopOf(call)).hasFolder(call.number('spaceId')))
      refuse('素材文件夹不存在')
    return ok({ [addressField]: transfer(call).url })
  })
  member('POST', 'image:upPtVideo', (call) => {
    const video = transfer(call)
    return ok(platformOf(call).addVideo?.(video, shopOf(call), call) ?? video)
  })

  member('POST', 'pt/upGoodsV2/upGoods', (call) => {
    const [goods, shop] = [goodsOf(call), shopOf(call)]
    if (!goods.isOrderable) refuse('当前商品暂不支持上款')
    platformOf(call).check(call.record('up_data'), shop, call)
    return ok({ id: recordUpload(call, { goods, shopId: shop.id }) }, '上传成功')
  })
}

/** Listing the user's own goods from the cloud warehouse. They get no upload records. */
function ownGoods({ member }: Routes) {
  const requestedGoods = (call: MemberCall) => findOwnGoods(call, call.number('goods_id'))

  member('POST', 'v1/mrvUserGoods/getGoodsInfo', (call) => {
    const { tree, categoryOf } = platformOf(call)
    const goods = requestedGoods(call)
    return ok(listingOwnGoods(call, goods, pathTo(tree, categoryOf(goods))))
  })

  member('POST', 'pt/upGoods/upGoodsUser', (call) => {
    const [goods, shop] = [requestedGoods(call), shopOf(call)]
    platformOf(call).check(call.record('up_data'), shop, call)
    goods.listedIn = [...(goods.listedIn ?? []), shop.id]
    return ok({ id: nextId(call) }, '上传成功')
  })
}

/** Requests that the upload pages of all platforms share. */
export const listing: Group = (routes) => {
  preparation(routes)
  submission(routes)
  ownGoods(routes)
}
