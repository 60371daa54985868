import { parse, splitName, type ParsedAddress } from '@/common/address'
import type { RegionRecord } from '@/components/zrview-ui/components/zr-regionPicker/region'
import type { Region } from '@/project/records/site'
import { emptyReceiver, type Receiver } from './receiver'
import { findRegion, loadRegionTree } from './regionTree'

/** The extension belongs to the number, but stands behind the name. */
function personAfter(before: Receiver, text: ParsedAddress): Pick<Receiver, 'shipping_name' | 'mobile'> {
  const former = splitName(before.shipping_name)
  const name = text.name || former.name
  const extension = text.extension || (text.mobile ? '' : former.extension)
  return {
    shipping_name: extension ? `${name}[${extension}]` : name,
    mobile: text.mobile || before.mobile,
  }
}

/**
 * The receiver after a pasted text. An address displaces the whole former receiver, also in what the text doesn't
 * name: a parcel must never go to a mixture of two people. A name or a number alone changes only itself.
 */
export function receiverAfter(before: Receiver, text: ParsedAddress, region: RegionRecord): Receiver {
  const bringsAddress = Boolean(text.province || text.details)
  if (!bringsAddress) return { ...before, ...personAfter(before, text) }
  // Name and number may have been entered first, with the address to follow.
  const completes = !text.name && !text.mobile && !Number(before.province_id) && !before.address
  return {
    ...personAfter(completes ? before : emptyReceiver(), text),
    ...region,
    address: text.details,
  }
}

/** Fills the form from a pasted text. Rejects when the region tree can't be loaded: the region is empty then. */
export async function fillFromText(form: Receiver, pasted: string): Promise<void> {
  const text = await parse(pasted)
  // Any words can be a street: that alone is no address.
  if (text.details && !text.mobile && !text.province) return
  let tree: Region[] = []
  try {
    if (text.province) tree = await loadRegionTree()
  } finally {
    const region = findRegion(tree, { ...text, district: text.area })
    Object.assign(form, receiverAfter(form, text, region))
  }
}
