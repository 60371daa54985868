/** Forms without a page, to test a platform's checks and its product. */
import { createGoodsUploadDatas } from '@/components/zrmrv/upload/common/common'
import { createProperty } from '@/components/zrmrv/upload/common/property'
import { initSkus, statisticsSkuInfo } from '@/components/zrmrv/upload/common/sku'
import { aGoods, aSpec } from '@/components/zrmrv/upload/testRecords'
import type {
  PropertyItem,
  PropertyKind,
  PropertyValue,
  UploadDatas,
  UploadPicture,
  UploadSku,
} from '@/project/records/upload'
import type { UploadForm } from './form'
import type { ShopOf, UploadPlatform } from './platform'
import { toUploadShop } from './shops'
import { checkSubmitDatas, type CheckRules } from './submit/checks'
import type { SubmitSteps } from './submit/steps'
import { createTask, picturesOf } from './submit/task'
import { finishNumbers } from './submit/typedNumbers'

export type Change<Form> = (form: Form) => unknown

export const pictures = (...images: string[]): UploadPicture[] =>
  images.map((image) => ({ image, w: 0, h: 0 }))

export const somePictures = (count: number): UploadPicture[] =>
  pictures(...Array<string>(count).fill('a.jpg'))

/** Its id is "id" followed by the name. */
export const aProperty = (kind: PropertyKind, name: string, own: Partial<PropertyItem> = {}): PropertyItem =>
  Object.assign(createProperty(kind, { property_id: `id${name}`, property_name: name }), own)

/** Its id is "v" followed by the name. */
export const aValue = (name: string): PropertyValue => ({ name, value_id: `v${name}`, value: `v${name}` })

function aShop<Form extends UploadForm>(platform: UploadPlatform<Form>, id: number): ShopOf<Form> {
  const shop = toUploadShop({
    id,
    shop_id: 8000 + id,
    shop_name: `店${id}`,
    pt_id: platform.platform_type,
    is_default: 1,
    brand: '',
    template_id: 70 + id,
    template_name: '包邮',
  })
  return platform.createShop({ ...shop, show: true, goods_title: '针织开衫' })
}

function plainForm<Form extends UploadForm>(platform: UploadPlatform<Form>, shops: number): Form {
  const goods = aGoods()
  const rules = platform.createRules()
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
  const form: UploadForm = {
    type: 0,
    site_code: '',
    goods_id: '1',
    dataItem: goods,
    uploadDatas: datas,
    uploadRules: rules,
    shopList: Array.from({ length: shops }, (_, index) => aShop(platform, index + 1)),
    serviceDatas: platform.createService(),
  }
  return form as Form
}

/** `complete` fills in what the platform's own checks require. */
export function testForms<Form extends UploadForm>(
  platform: UploadPlatform<Form>,
  steps: SubmitSteps<Form>,
  complete?: Change<Form>,
) {
  /** A form for the shops 店1, 店2, …. Its SKUs are 红_M, 红_L, 蓝_M and 蓝_L, with the pictures 红.jpg and 蓝.jpg. */
  function aForm(shops = 1): Form {
    const form = plainForm(platform, shops)
    complete?.(form)
    return form
  }

  const assign =
    <Part extends object>(partOf: (form: Form) => Part) =>
    (own: Partial<Part>): Change<Form> =>
    (form) =>
      Object.assign(partOf(form), own)

  return {
    aForm,
    changed: (...changes: Change<Form>[]): Form => {
      const form = aForm()
      for (const change of changes) change(form)
      return form
    },

    /** Changes fields of the form's product, its first shop or its first SKU. */
    datas: assign<UploadDatas>((form) => form.uploadDatas),
    shop: assign<ShopOf<Form>>((form) => form.shopList[0]),
    sku: assign<UploadSku>((form) => form.uploadDatas.sku_list[0]),

    /** The errors that the checks find, and the warnings in brackets. */
    complaints: (form: Form, rules: Partial<CheckRules<Form>> = {}): string[] =>
      checkSubmitDatas(form, { ...steps.checks, ...rules })
        .flatMap(({ info }) => info)
        .filter(({ level }) => level !== 'success')
        .map(({ level, content }) => (level === 'warning' ? `(${content})` : content)),

    /**
     * The first shop's product. The picture a.jpg has the address shop/a.jpg in the shop. The spec values' ids are not
     * set.
     */
    payloadOf: (form: Form) => {
      const [shop] = form.shopList
      finishNumbers(form.uploadDatas)
      const uploaded = { upload_image: [], upload_video: [] }
      const task = createTask(form.uploadDatas, shop, uploaded, { ...steps, withVideo: false })
      for (const picture of picturesOf(task)) picture.upload_url = `shop/${picture.image}`
      return steps.payload(form, shop, task)
    },
  }
}
