/** A form that passes Pinduoduo's checks, for the tests of the submission. */
import { createGoodsUploadDatas } from '@/components/zrmrv/upload/common/common'
import { initSkus, statisticsSkuInfo } from '@/components/zrmrv/upload/common/sku'
import { aGoods, aSpec } from '@/components/zrmrv/upload/testRecords'
import type { UploadPicture } from '@/project/records/upload'
import { pddPlatform } from './platform'
import type { PddForm, PddShop } from './service'

export const pictures = (...images: string[]): UploadPicture[] =>
  images.map((image) => ({ image, w: 0, h: 0 }))

export const aShop = (id: number): PddShop => ({
  id,
  shop_id: 8000 + id,
  shop_name: `店${id}`,
  pt_id: 1,
  is_default: 1,
  brand: '',
  template_id: 70 + id,
  template_name: '包邮',
  checked: true,
  disable: false,
  msg: '',
  show: true,
  goods_title: '针织开衫',
  template_list: [],
  brand_list: [],
  search_brand_key: '',
  water_image_list: [],
  two_discount: 95,
})

/** Its SKUs are 红_M, 红_L, 蓝_M and 蓝_L, with the pictures 红.jpg and 蓝.jpg. */
export function aForm(shops = 1): PddForm {
  const goods = aGoods()
  const rules = pddPlatform.createRules()
  Object.assign(rules.goods_sku_rule, { min_price: 30, max_price: 35, store_count: 100 })
  const datas = {
    ...createGoodsUploadDatas(goods, rules),
    goods_images: pictures('main.jpg'),
    desc_images: pictures('detail.jpg'),
    spec_list: [aSpec('颜色', ['红', '蓝'], { is_upload_image: 1 }), aSpec('尺码', ['M', 'L'])],
  }
  initSkus({ datas, goods, rules })
  statisticsSkuInfo(datas, rules)
  for (const sku of datas.sku_list) sku.sku_code ||= 'own'
  return {
    type: 0,
    site_code: '',
    goods_id: '1',
    dataItem: goods,
    uploadDatas: datas,
    uploadRules: rules,
    shopList: Array.from({ length: shops }, (_, index) => aShop(index + 1)),
    serviceDatas: { ...pddPlatform.createService(), weight: 500 },
  }
}
