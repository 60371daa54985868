import { add, isPrice, toAmount, toMoney } from '@/common/money'
import type {
  PropertyList,
  SourceGoods,
  SourcePicture,
  SourceSku,
  UploadConfig,
  UploadDatas,
  UploadGoodsItem,
  UploadPicture,
  UploadRules,
  UploadVideo,
} from '@/project/records/upload'

/** How many pictures the form starts with if the platform's rules don't say. */
const MAIN_PICTURES = 10
const DETAIL_PICTURES = 50

/** 0 if the price is missing: a surcharge alone is no price. */
export const wholesalePrice = ({ price, additional_price }: SourceSku): number =>
  isPrice(price) ? add(price, additional_price) : 0

export const priceRange = (min: number, max: number): string =>
  min === max ? toMoney(max) : `${toMoney(min)}-${toMoney(max)}`

export const videoAt = (video: string): UploadVideo => ({ video, poster: '', w: 0, h: 0, duration: 0 })

const toPicture = ({ url, w, h }: SourcePicture): UploadPicture => ({ image: url, w: w || 0, h: h || 0 })

function allPictures(goods: SourceGoods): UploadPicture[] {
  const ofSpecs = goods.spec
    .filter((spec) => spec.is_upload_image === 1)
    .flatMap((spec) => spec.list.map(({ image, w, h }) => ({ url: image ?? '', w, h })))
  return [...goods.goods_image, ...ofSpecs, ...goods.image_desc, { url: goods.baiditu_url }]
    .filter(({ url }, index, all) => url && all.findIndex((other) => other.url === url) === index)
    .map(toPicture)
}

/** Adds to the goods what the upload page derives from them: all pictures, the price range and the like. */
export function initGoodsDatas(goods: SourceGoods): UploadGoodsItem {
  const prices = [toAmount(goods.price), ...goods.sku_list.map(wholesalePrice)].filter(isPrice)
  const min_price = prices.length > 0 ? Math.min(...prices) : 0
  const max_price = Math.max(0, ...prices)
  return {
    ...goods,
    all_images: allPictures(goods),
    spec: goods.spec.map((spec, index) => ({
      ...spec,
      is_upload_image: index === 0 ? 1 : 0,
      list: spec.list.map(({ value, value_id, image, w, h }) => ({
        value,
        value_id,
        image: image || '',
        w: w || 0,
        h: h || 0,
      })),
    })),
    min_price,
    max_price,
    between_price: priceRange(min_price, max_price),
    is_sku_stock: goods.sku_list.some((sku) => !sku.store_count),
  }
}

export const emptyPropertyList = (): PropertyList => ({
  list: [],
  require_total: 0,
  require_count: 0,
  required_list: [],
  other_list: [],
  children_list: [],
})

/** The fields that depend on the category, as they are without one. */
export const emptyCategoryFields = () =>
  ({
    pt_c_id: 0,
    pt_c_id_path: [],
    path: '',
    brand_property: undefined,
    material_quality_property: undefined,
    property_list: emptyPropertyList(),
    spec_list: [],
    sku_list: [],
    store_count: 0,
    min_price: 0,
    max_price: 0,
    between_price: '',
    sold_price: '',
  }) satisfies Partial<UploadDatas>

export function createGoodsUploadDatas(goods: UploadGoodsItem, rules?: UploadRules): UploadDatas {
  const first = (pictures: SourcePicture[], most: number) =>
    pictures
      .filter(({ url }) => url)
      .slice(0, most)
      .map(toPicture)

  return {
    ...emptyCategoryFields(),
    // The server can send "0" for no category, which would count as true in conditions.
    pt_c_id: Number(goods.pt_c_id) === 0 ? 0 : (goods.pt_c_id ?? 0),
    pt_c_id_path: [...goods.pt_c_id_path],
    path: goods.path,
    ccc_code: goods.ccc_code,
    goods_images: first(goods.goods_image_arr, rules?.goods_images_rule.select_max_num || MAIN_PICTURES),
    desc_images: first(goods.image_desc_arr, rules?.desc_images_rule.select_max_num || DETAIL_PICTURES),
    baidi_image: first([{ url: goods.baiditu_url }], 1),
    vertical_image: [],
    desc_content: '',
    goods_video: goods.video_url ? videoAt(goods.video_url) : undefined,
    goods_sn: goods.goods_sn,
    short_title: '',
    recommend_title: '',
    outer_product_id: `${goods.shop_name}#${goods.goods_sn}`,
  }
}

/** The formula for the supply price from the user's defaults. Without one, `lirun` yuan (or 0) are added to "批发价". */
export const profitFormula = ({
  lirun_formula,
  lirun,
}: Pick<UploadConfig, 'lirun_formula' | 'lirun'>): string =>
  lirun_formula.includes('批发价') && lirun_formula.includes('@@')
    ? lirun_formula.slice(0, lirun_formula.indexOf('@@'))
    : `批发价 + ${toAmount(lirun)}`
