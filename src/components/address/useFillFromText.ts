import { parse, splitName, type ParsedAddress } from '@/common/address'
import { toRegionRecord } from '@/components/zrview-ui/components/zr-regionPicker/region'
import { emptyReceiver, receiverOf, type Receiver } from '@/project/records/receiver'
import { findRegion, loadRegionTree } from './regionTree'

type Person = Pick<Receiver, 'shipping_name' | 'mobile'>

const nameOf = ({ shipping_name }: Person): string => splitName(shipping_name).name
/** Many receivers share a virtual number, and only the extension differs. */
const numberOf = ({ shipping_name, mobile }: Person): string =>
  mobile && `${mobile}-${splitName(shipping_name).extension}`
const placeOf = ({ province_id, city_id, district_id, address }: Receiver): string =>
  [province_id, city_id, district_id, address].join()

/** The rows of the form that are still to be filled. */
function missingRows(form: Receiver): string[] {
  const rows = {
    收货人: nameOf(form),
    手机号码: form.mobile,
    所在区域: Number(form.district_id),
    详细地址: form.address,
  }
  return Object.entries(rows).flatMap(([row, value]) => (value ? [] : [row]))
}

/** Name and number after a pasted text. An extension belongs to the number, but is written behind the name. */
function mergePerson(before: Person, text: ParsedAddress): Person {
  const { name, extension: formerExtension } = splitName(before.shipping_name)
  const extension = text.extension || (text.mobile ? '' : formerExtension)
  const shipping_name = text.name || name
  return {
    shipping_name: extension ? `${shipping_name}[${extension}]` : shipping_name,
    mobile: text.mobile || before.mobile,
  }
}

/** What was entered since the former receiver. */
const withoutFormer = (form: Receiver, former: Receiver): Receiver => ({
  ...(placeOf(form) === placeOf(former) ? emptyReceiver() : form),
  shipping_name: nameOf(form) === nameOf(former) ? '' : form.shipping_name,
  mobile: numberOf(form) === numberOf(former) ? '' : form.mobile,
})

/** How many of name and number replace others that were entered. */
const countChanges = (entered: Person, person: Person): number =>
  [nameOf, numberOf].filter((part) => part(entered) && part(entered) !== part(person)).length

/**
 * Returns a function that fills the form from a pasted text, and returns what to tell the user. A receiver may come in
 * several texts, such as name and number first and then the address. A parcel must never go to a mixture of two people,
 * so the form remembers the receiver that it had before.
 */
export function useFillFromText(form: Receiver) {
  let former = receiverOf(form)

  return async function fillFromText(pasted: string): Promise<string> {
    const text = await parse(pasted)
    if (text.isSeveral) {
      Object.assign(form, emptyReceiver())
      return '文本中有多个收货人，请逐个识别！'
    }
    // Any words could be a street, so a street alone is no address.
    const hasPlace = Boolean(text.province || (text.mobile && text.details))
    if (!text.name && !text.mobile && !hasPlace) return '未识别到收货人信息！'

    const person = mergePerson(form, text)
    const entered = withoutFormer(form, former)
    // A new name or number alone is a correction. With an address, or both together, they are the next receiver's.
    const isNext = countChanges(entered, person) >= (hasPlace ? 1 : 2)
    if (isNext || !missingRows(entered).length) former = receiverOf(form)

    const { shipping_name, mobile } = withoutFormer({ ...form, ...person }, former)
    if (hasPlace || (shipping_name && mobile)) {
      Object.assign(form, withoutFormer(form, former))
      former = emptyReceiver()
    }
    Object.assign(form, mergePerson(form, text))
    if (hasPlace) Object.assign(form, toRegionRecord(), { address: text.details })
    if (text.province)
      Object.assign(form, findRegion(await loadRegionTree(), { ...text, district: text.area }))
    const missing = missingRows(form)
    return missing.length ? `请补充${missing.join('、')}！` : ''
  }
}
