import { parse, splitName, type ParsedAddress } from '@/common/address'
import type { RegionRecord } from '@/components/zrview-ui/components/zr-regionPicker/region'
import type { Region } from '@/project/records/site'
import { emptyReceiver, type Receiver } from './receiver'
import { findRegion, loadRegionTree } from './regionTree'

/**
 * Name and number after a pasted text. A virtual number has an extension, which is written after the name:
 * "陈晓[1234]".
 */
function mergePerson(before: Receiver, text: ParsedAddress): Pick<Receiver, 'shipping_name' | 'mobile'> {
  const former = splitName(before.shipping_name)
  const name = text.name || former.name
  const extension = text.extension || (text.mobile ? '' : former.extension)
  return {
    shipping_name: extension ? `${name}[${extension}]` : name,
    mobile: text.mobile || before.mobile,
  }
}

/**
 * The receiver after a pasted text. If the text has an address, nothing of the former receiver is kept, even where the
 * text says nothing: a parcel must never go to a mixture of two people. A name or a number alone replaces only itself.
 */
function mergeReceiver(before: Receiver, text: ParsedAddress, region: RegionRecord): Receiver {
  const hasAddress = Boolean(text.province || text.details)
  if (!hasAddress) return { ...before, ...mergePerson(before, text) }
  // The user has entered name and number first, and now pastes the address that belongs to them.
  const completesForm = !text.name && !text.mobile && !Number(before.province_id) && !before.address
  return {
    ...mergePerson(completesForm ? before : emptyReceiver(), text),
    ...region,
    address: text.details,
  }
}

/** Fills the form from a pasted text. If the list of regions can't be loaded, it leaves the region empty and rejects. */
export async function fillFromText(form: Receiver, pasted: string): Promise<void> {
  const text = await parse(pasted)
  // Any words could be a street, so a street alone is no address.
  if (text.details && !text.mobile && !text.province) return
  let tree: Region[] = []
  try {
    if (text.province) tree = await loadRegionTree()
  } finally {
    const region = findRegion(tree, { ...text, district: text.area })
    Object.assign(form, mergeReceiver(form, text, region))
  }
}
