import { propertyKind, type UploadDatas } from '@/project/records/upload'

/** "59." and "2.-3." without the points that no digit follows. */
const finished = <Typed>(typed: Typed): Typed =>
  typeof typed === 'string' ? (typed.replace(/\.(?!\d)/g, '') as Typed) : typed

/** A number's field keeps a point at the end, since digits may follow. No platform takes one. */
export function finishNumbers(datas: UploadDatas): void {
  datas.sold_price = finished(datas.sold_price)
  for (const property of datas.property_list.list) {
    const { property_type: kind } = property
    if (kind === propertyKind.number || kind === propertyKind.range)
      property.property_value = finished(property.property_value)
    else if (kind === propertyKind.materials)
      for (const material of property.property_value) material.content = finished(material.content)
  }
}
