import { splitName, type ParsedAddress } from '@/common/address'
import { toRegionRecord } from '@/components/zrview-ui/components/zr-regionPicker/region'
import { emptyReceiver, type Receiver } from '@/project/records/receiver'

type Person = Pick<Receiver, 'shipping_name' | 'mobile'>

/** A receiver may come in several texts, such as name and number first and then the address. */
export interface FormState {
  form: Receiver
  /** The receiver before the one that is being pasted. What the form still has of it is dropped in time. */
  former: Receiver
}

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

/** The form with the name and number of a text. An extension belongs to the number, but is written behind the name. */
function withPerson(form: Receiver, text: ParsedAddress): Receiver {
  const { name, extension: formerExtension } = splitName(form.shipping_name)
  const extension = text.extension || (text.mobile ? '' : formerExtension)
  const shipping_name = text.name || name
  return {
    ...form,
    shipping_name: extension ? `${shipping_name}[${extension}]` : shipping_name,
    mobile: text.mobile || form.mobile,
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

/** Any words could be a street, so a street alone is no address. */
const hasPlace = ({ province, mobile, details }: ParsedAddress): boolean =>
  Boolean(province || (mobile && details))

const isEmpty = (text: ParsedAddress): boolean => !text.name && !text.mobile && !hasPlace(text)

/** The form after a pasted text, still without its region. A parcel must never go to a mixture of two people. */
export function fillReceiver({ form, former }: FormState, text: ParsedAddress): FormState {
  if (text.isSeveral) return { form: emptyReceiver(), former: emptyReceiver() }
  if (isEmpty(text)) return { form, former }

  const filled = withPerson(form, text)
  const entered = withoutFormer(form, former)
  // A new name or number alone is a correction. With anything else, or both together, they are the next receiver's.
  const isCorrection = !text.province && !text.details && !text.isNumberUnsure
  const isNext = countChanges(entered, filled) >= (isCorrection ? 2 : 1)
  const previous = isNext || !missingRows(entered).length ? form : former

  const { shipping_name, mobile } = withoutFormer(filled, previous)
  if (isCorrection && !(shipping_name && mobile)) return { form: filled, former: previous }

  const person = withPerson(withoutFormer(form, previous), text)
  return {
    form: hasPlace(text) ? { ...person, ...toRegionRecord(), address: text.details } : person,
    former: emptyReceiver(),
  }
}

/** What to tell the user about a pasted text; '' if the form is complete. */
export function messageFor(text: ParsedAddress, form: Receiver): string {
  if (text.isSeveral) return '文本中有多个收货人，请逐个识别！'
  if (isEmpty(text)) return '未识别到收货人信息！'
  const missing = missingRows(form)
  return missing.length ? `请补充${missing.join('、')}！` : ''
}
