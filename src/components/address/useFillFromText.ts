import { parse } from '@/common/address'
import { receiverOf, type Receiver } from '@/project/records/receiver'
import { fillReceiver, messageFor } from './fillReceiver'
import { loadRegionTree } from './loadRegionTree'
import { findRegion } from './regionTree'

/** Returns a function that fills the form from a pasted text, and returns what to tell the user. */
export function useFillFromText(form: Receiver) {
  let former = receiverOf(form)

  return async function fillFromText(pasted: string): Promise<string> {
    const text = await parse(pasted)
    const filled = fillReceiver({ form: receiverOf(form), former }, text)
    former = filled.former
    Object.assign(form, filled.form)
    // The user may type while the regions are being loaded.
    if (text.province)
      Object.assign(form, findRegion(await loadRegionTree(), { ...text, district: text.area }))
    return messageFor(text, form)
  }
}
