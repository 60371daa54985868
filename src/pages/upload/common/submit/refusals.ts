import type { UploadForm } from '../form'

const NOT_LISTED = ':您填写的不是枚举的属性值。请选择枚举的属性值'

/** A platform refuses a brand by its property's id, which tells the seller nothing. */
export const brandFailureText = (msg: string, { uploadDatas: { brand_property } }: UploadForm): string =>
  brand_property && msg.includes(`${brand_property.property_id}${NOT_LISTED}`)
    ? '品牌不合法，请重新选择或者设置品牌！'
    : msg
