/** What is sent to save warehouse goods. */
import { toAmount } from '@/common/money'
import { isAsSaved, writeValue } from '@/components/zrmrv/upload/modules/savedValues'
import { isSameId, type Id } from '@/project/records/common'
import { propertyKind, type PropertyItem } from '@/project/records/upload'
import type { WarehouseAttribute, WarehouseGoodsBody, WarehouseGoodsItem } from '@/project/records/warehouse'
import type { GoodsForm } from './form'
import type { GoodsTask, Picture } from './task'

function toAttribute(property: PropertyItem): WarehouseAttribute {
  const choice = property.property_type === propertyKind.single ? property.property_value : undefined
  return {
    attr_id: property.property_id,
    attr_name: property.property_name,
    attr_value_id: choice?.value_id ?? 0,
    attr_value: writeValue(property) ?? '',
  }
}

/** What is saved for the category goes back as it came, but for the properties that the user has set. */
function attributesOf(
  { property_list: { list, brand_property: brand }, pt_c_id }: GoodsForm,
  goods?: WarehouseGoodsItem,
): WarehouseAttribute[] {
  const saved = goods && isSameId(goods.cate_id, pt_c_id) ? goods.attr : []
  const properties = brand ? [...list, brand] : list
  const isSet = (property: PropertyItem): boolean =>
    !isAsSaved(property, saved.find(({ attr_name }) => attr_name === property.property_name)?.attr_value)

  const kept = saved.flatMap((entry) => {
    const property = properties.find(({ property_name }) => property_name === entry.attr_name)
    if (!property) return [entry]
    // The server may leave out ids that it asks for.
    return isSet(property) ? [] : [{ ...toAttribute(property), ...entry }]
  })
  const set = properties.filter(isSet).map(toAttribute)
  return [...kept, ...set.filter(({ attr_value }) => attr_value !== '')]
}

const stored = (picture?: Picture) => ({ url: picture?.upload_url ?? '', image_id: picture?.upload_id ?? '' })
const named = (picture: Picture) => ({ orign_name: picture.name, ...stored(picture) })

export interface Saving {
  form: GoodsForm
  supplier_id: Id
  /** What the form was filled from. */
  goods?: WarehouseGoodsItem
  /** These goods are changed; otherwise they were only a pattern for new ones. */
  changes: boolean
}

export function goodsBody(
  { form, supplier_id, goods, changes }: Saving,
  task: GoodsTask,
  fol_id: Id,
): WarehouseGoodsBody {
  const skuPictures = new Map(task.sku_images.map((picture) => [picture.image, picture]))
  const specs = form.spec_list.map(({ spec_id, list }) => {
    const values = list.map(({ value, image }) => ({ ...stored(skuPictures.get(image)), value }))
    return [spec_id, values] as const
  })
  return {
    ...(changes && { id: goods?.id }),
    supplier_id,
    supplier_type: 1,
    cate_id: form.pt_c_id,
    title: form.goods_title,
    goods_sn: form.goods_sn,
    remark: form.remark,
    fol_id,
    attr: attributesOf(form, goods),
    goods_image: task.goods_images.map(named),
    image_desc: task.desc_images.map(named),
    specs: Object.fromEntries(specs),
    items: form.sku_list.map(({ key_name, sku_price, sku_code, image }) => {
      const { url: image_url, image_id: sku_img_id } = stored(skuPictures.get(image))
      return { image_url, sku_img_id, key_name, price: toAmount(sku_price), sku_code }
    }),
  }
}
