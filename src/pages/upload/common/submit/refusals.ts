import type { UploadForm } from '../form'

const NOT_LISTED = ':您填写的不是枚举的属性值。请选择枚举的属性值'

/** A platform names a refused brand only by the id of its property, which the user doesn't know. */
export const brandRefusalText = (msg: string, { uploadDatas: { brand_property } }: UploadForm): string =>
  brand_property && msg.includes(`${brand_property.property_id}${NOT_LISTED}`)
    ? '品牌不合法，请重新选择或者设置品牌！'
    : msg
