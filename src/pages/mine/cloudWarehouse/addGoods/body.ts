/** The request body that saves warehouse goods. */
import { toAmount } from '@/common/money'
import { isAsSaved, writeValue } from '@/components/zrmrv/upload/modules/savedValues'
import { isSameId, type Id } from '@/project/records/common'
import { propertyKind, type PropertyItem } from '@/project/records/upload'
import type { WarehouseAttribute, WarehouseGoodsBody } from '@/project/records/warehouse'
import { OWN_SUPPLIER } from '@/project/records/warehouseStock'
import type { GoodsForm } from './form'
import type { GoodsTask, Picture } from './task'

/**
 * Only a single choice has a `value_id`; other kinds send 0 and carry their value as text alone. A
 * property without a value gets '', which `mergeAttributes` uses to drop it.
 */
function toAttribute(property: PropertyItem): WarehouseAttribute {
  const choice = property.property_type === propertyKind.single ? property.property_value : undefined
  return {
    attr_id: property.property_id,
    attr_name: property.property_name,
    attr_value_id: choice?.value_id ?? 0,
    attr_value: writeValue(property) ?? '',
  }
}

/** What the user hasn't changed is sent as it was saved, also attributes that the category no longer has. */
function mergeAttributes(properties: PropertyItem[], saved: WarehouseAttribute[]): WarehouseAttribute[] {
  // Saved attributes are matched by name, not by id, as the ids may be missing. A property that
  // was never saved is compared with `undefined`.
  const isChanged = (property: PropertyItem): boolean =>
    !isAsSaved(property, saved.find(({ attr_name }) => attr_name === property.property_name)?.attr_value)

  // A saved attribute has three outcomes: without a property in the form it is kept as it is, with
  // a changed one it is left to `changed` below, and otherwise it is kept with gaps filled. The
  // saved fields are spread last so that they win: a saved `attr_value_id` of 77 stays, and a
  // missing `attr_id` is taken from the property.
  const unchanged = saved.flatMap((attribute) => {
    const property = properties.find(({ property_name }) => property_name === attribute.attr_name)
    if (!property) return [attribute]
    // The server may leave out ids that it requires in the request.
    return isChanged(property) ? [] : [{ ...toAttribute(property), ...attribute }]
  })
  const changed = properties.filter(isChanged).map(toAttribute)
  // An emptied property counts as changed, so it isn't in `unchanged` either and disappears from
  // the request.
  return [...unchanged, ...changed.filter(({ attr_value }) => attr_value !== '')]
}

/** The saved attributes are used only if the category hasn't changed. */
function attributesOf({ savedGoods, ...form }: GoodsForm): WarehouseAttribute[] {
  // The brand is held apart from the other properties and has to be added, or it would be lost on
  // saving.
  const { list, brand_property: brand } = form.property_list
  const isSavedCategory = savedGoods && isSameId(savedGoods.cate_id, form.pt_c_id)
  return mergeAttributes(brand ? [...list, brand] : list, isSavedCategory ? savedGoods.attr : [])
}

/**
 * Gives empty texts, not missing keys, both for a value without a picture and for a picture that
 * has no upload result yet.
 */
const uploadedPicture = (picture?: Picture) => ({
  url: picture?.upload_url ?? '',
  image_id: picture?.upload_id ?? '',
})
const namedPicture = (picture: Picture) => ({ orign_name: picture.name, ...uploadedPicture(picture) })

export interface GoodsToSave {
  form: GoodsForm
  supplier_id: Id
  /** True: the form's `savedGoods` are changed. False: new goods are created, and those were only the template. */
  isChange: boolean
}

/**
 * Reads `upload_url` and `upload_id` at the moment of the call, so the uploads of the task must
 * have finished before. The task must also stem from this form, because spec values and SKUs find
 * their pictures by `image`.
 */
export function goodsBody(
  { form, supplier_id, isChange }: GoodsToSave,
  task: GoodsTask,
  fol_id: Id,
): WarehouseGoodsBody {
  // Shared by specs and SKUs, so a colour and its SKUs send the same picture id. An `image` that
  // isn't in the map yields `undefined`, which `uploadedPicture` turns into empty texts.
  const skuPictures = new Map(task.sku_images.map((picture) => [picture.image, picture]))
  const specs = form.spec_list.map(({ spec_id, list }) => {
    const values = list.map(({ value, image }) => ({ ...uploadedPicture(skuPictures.get(image)), value }))
    return [spec_id, values] as const
  })
  return {
    ...(isChange && { id: form.savedGoods?.id }),
    supplier_id,
    supplier_type: OWN_SUPPLIER,
    cate_id: form.pt_c_id,
    title: form.goods_title,
    goods_sn: form.goods_sn,
    remark: form.remark,
    fol_id,
    attr: attributesOf(form),
    goods_image: task.goods_images.map(namedPicture),
    image_desc: task.desc_images.map(namedPicture),
    specs: Object.fromEntries(specs),
    items: form.sku_list.map(({ key_name, sku_price, sku_code, image }) => {
      // SKUs send the same two values as spec values do, but under other key names.
      const { url: image_url, image_id: sku_img_id } = uploadedPicture(skuPictures.get(image))
      return { image_url, sku_img_id, key_name, price: toAmount(sku_price), sku_code }
    }),
  }
}
