/** What is sent to save warehouse goods. */
import { toAmount } from '@/common/money'
import { isSameId, type Id } from '@/project/records/common'
import { hasValue, propertyKind, type PropertyItem } from '@/project/records/upload'
import type { WarehouseAttribute, WarehouseGoodsBody, WarehouseGoodsItem } from '@/project/records/warehouse'
import type { GoodsForm } from './form'
import type { GoodsTask, Picture } from './task'

/** Nothing for a kind that the server has no form for. */
function sentValue(
  property: PropertyItem,
): Pick<WarehouseAttribute, 'attr_value_id' | 'attr_value'> | undefined {
  switch (property.property_type) {
    case propertyKind.text:
      return { attr_value_id: 0, attr_value: property.property_value }
    case propertyKind.single:
      return {
        attr_value_id: property.property_value?.value_id,
        attr_value: property.property_value?.name ?? '',
      }
    case propertyKind.materials: {
      const shares = property.property_value.map(({ name, content = '' }) => `${name}[${content}%]`)
      return { attr_value_id: 0, attr_value: shares.join(',') }
    }
    default:
      return undefined
  }
}

/** The brand and the kinds that are never sent keep what is saved for them: an edit must not delete it. */
function attributesOf(
  { property_list, pt_c_id }: GoodsForm,
  goods?: WarehouseGoodsItem,
): WarehouseAttribute[] {
  const saved = goods && isSameId(goods.cate_id, pt_c_id) ? goods.attr : []
  const asSaved = ({ property_id: attr_id, property_name }: PropertyItem) =>
    saved.filter(({ attr_name }) => attr_name === property_name).map((entry) => ({ ...entry, attr_id }))

  const listed = property_list.list.flatMap((property) => {
    const value = sentValue(property)
    if (!value) return asSaved(property)
    return hasValue(property)
      ? [{ attr_id: property.property_id, attr_name: property.property_name, ...value }]
      : []
  })
  const brand = property_list.brand_property
  return brand ? [...listed, ...asSaved(brand)] : listed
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
  const specs = form.spec_list.map(({ spec_id, is_upload_image, list }) => {
    const values = list.map(({ value, image }) => ({
      ...stored(is_upload_image ? skuPictures.get(image) : undefined),
      value,
    }))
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
