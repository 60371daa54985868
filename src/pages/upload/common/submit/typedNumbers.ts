import { propertyKind, type UploadDatas } from '@/project/records/upload'

/** Removes decimal points without a digit after them: "59." becomes "59", and "2.-3." becomes "2-3". */
const finished = <Typed>(typed: Typed): Typed =>
  typeof typed === 'string' ? (typed.replace(/\.(?!\d)/g, '') as Typed) : typed

/** A number that the user has not typed to the end ("59.") stays so in its field, but platforms refuse it. */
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
