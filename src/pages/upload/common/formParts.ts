import {
  enterProperties,
  enterSpecs,
  enterValues,
  partOf,
  propertyValues,
  specValues,
  valuesByKey,
  valuesOf,
  type Values,
} from '@/components/upload/typedFields'
import type { FormPart } from '@/components/upload/useTypedParts'
import { videoAt } from '@/components/zrmrv/upload/common/common'
import {
  statisticsSkuInfo,
  updateSkuListBySpecs,
  updateSkuListBySpecValue,
  usualSkuValues,
} from '@/components/zrmrv/upload/common/sku'
import { isSameId } from '@/project/records/common'
import type { SourceGoods, UploadDatas, UploadShop, UploadSku } from '@/project/records/upload'
import type { UploadForm } from './form'
import { disableShop, setFreightTemplate } from './shops'

const goodsFields: (keyof UploadDatas)[] = [
  'pt_c_id',
  'pt_c_id_path',
  'path',
  'ccc_code',
  'goods_images',
  'baidi_image',
  'vertical_image',
  'desc_content',
  'desc_images',
  'goods_sn',
  'short_title',
  'recommend_title',
  'outer_product_id',
]

/** What the user can change in a shop, and what has no default in a category. */
export const shopFields: (keyof UploadShop)[] = [
  'checked',
  'show',
  'goods_title',
  'template_id',
  'template_name',
  'template_valuation',
  'template_value',
  'water_image_list',
  'water_image_config',
]
const notTypedInShop: (keyof UploadShop)[] = ['is_up', 'disable', 'msg', 'search_brand_key']
/** Other lists and records in a shop are loaded. */
const TICKED_CATEGORIES = 'category_list'

/** The shop's brand, and what only its platform has. */
const presetFields = (shop: UploadShop): string[] =>
  Object.entries(shop)
    .filter(([name, value]) => typeof value !== 'object' || name === TICKED_CATEGORIES)
    .map(([name]) => name)
    .filter((name) => ![...shopFields, ...notTypedInShop].some((other) => other === name))

const skuKey = ({ specs }: UploadSku): string => JSON.stringify(specs.map(({ value }) => value))

/** Whether the SKU has a code of the market, or one that the app has made. */
function hasUsualCode({ sku_code, key_name }: UploadSku, { shop_name, goods_sn, sku_list }: SourceGoods) {
  const made = [`${shop_name}#${goods_sn}#${key_name}`, `${shop_name}#${key_name}`]
  return made.includes(sku_code) || sku_list.some((source) => source.sku_code === sku_code)
}

/** What the user can change in an upload form. */
export function formParts(form: UploadForm) {
  const { uploadDatas: datas, uploadRules: rules, shopList, dataItem: goods } = form

  /** What the user has set in the SKUs. The rest follows from their wholesale prices. */
  function setInSkus(): Values {
    // Formulas are slow, and most SKUs have the same price.
    const usualValues = new Map<string, ReturnType<typeof usualSkuValues>>()
    const set: Values = {}
    for (const sku of datas.sku_list) {
      const key = `${sku.price} ${sku.is_sold_out}`
      const usual = usualValues.get(key) ?? usualSkuValues(sku, rules.goods_sku_rule)
      usualValues.set(key, usual)
      const isSet = (name: keyof typeof usual) => sku[name] !== usual[name]
      const names: (keyof UploadSku)[] = []
      // Both prices are set together. If one of them followed a higher wholesale price, the other would sell at a loss.
      if (isSet('sku_price') || isSet('sku_d_price')) names.push('sku_price', 'sku_d_price')
      if (isSet('store_count')) names.push('store_count')
      if (!hasUsualCode(sku, goods)) names.push('sku_code')
      if (names.length > 0) set[skuKey(sku)] = valuesOf(sku, names)
    }
    return set
  }

  return {
    /** Which categories the platform has recommended, so that it isn't asked again. */
    prediction: {
      read: () => valuesOf(form, ['prediction']),
      enter: (changes) => void enterValues(form, changes),
    },
    goods: {
      // Without the video's poster, which is drawn later.
      read: () => ({ ...valuesOf(datas, goodsFields), video: JSON.stringify(datas.goods_video?.video) }),
      enter({ video, ...changes }) {
        enterValues(datas, changes)
        if (video === null) datas.goods_video = undefined
        if (typeof video === 'string') datas.goods_video = videoAt(JSON.parse(video) as string)
      },
    },
    shops: {
      read: () =>
        valuesByKey(
          shopList,
          ({ id }) => String(id),
          (shop) => valuesOf(shop, [...shopFields, ...presetFields(shop)]),
        ),
      enter(changes) {
        for (const shop of shopList) {
          const hasTemplate = () =>
            shop.template_list.some((one) => isSameId(one.template_id, shop.template_id))
          enterValues(shop, partOf(changes, String(shop.id)))
          // Its texts are needed when the user has it checked again.
          if (shop.disable) disableShop(shop, shop.msg)
          else if (!hasTemplate()) setFreightTemplate(shop)
        }
      },
    },
    services: {
      read: () => valuesOf(form.serviceDatas as object),
      enter: (changes) => void enterValues(form.serviceDatas as object, changes),
    },
    properties: {
      read: () => propertyValues(datas.property_list),
      enter: (changes) => enterProperties(datas.property_list, changes),
    },
    specs: {
      read: () => specValues(datas.spec_list),
      enter(changes) {
        const removed = datas.spec_list.find(({ spec_name }) => changes[spec_name] === null)
        enterSpecs(datas, changes)
        if (removed) updateSkuListBySpecs({ datas, rules, goods }, removed)
        else updateSkuListBySpecValue({ datas, rules, goods })
      },
    },
    prices: {
      read: () => ({
        // A text if the user has typed it.
        ...(typeof datas.sold_price === 'string' && valuesOf(datas, ['sold_price'])),
        ...setInSkus(),
      }),
      enter(changes) {
        for (const sku of datas.sku_list) {
          enterValues(sku, partOf(changes, skuKey(sku)))
          if (sku.is_sold_out) sku.store_count = 0
        }
        statisticsSkuInfo(datas, rules)
        if (typeof changes.sold_price === 'string')
          datas.sold_price = JSON.parse(changes.sold_price) as string
      },
    },
  } satisfies Record<string, FormPart>
}
