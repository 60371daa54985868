import { parse } from '@/common/address'
import type { RegionNode } from '@/components/zrview-ui/components/zr-regionPicker/region'
import { receiverOf, type Receiver } from '@/project/records/receiver'
import { fillReceiver, messageFor } from './fillReceiver'
import { loadRegionTree } from './loadRegionTree'

/** Returns a function that fills the form from a pasted text, and returns what to tell the user. */
export function useFillFromText(form: Receiver) {
  let former = receiverOf(form)

  return async function fillFromText(pasted: string): Promise<string> {
    const text = await parse(pasted)
    const before = { form: receiverOf(form), former }
    const fill = (tree: RegionNode[]) => {
      const after = fillReceiver(before, text, tree)
      former = after.former
      Object.assign(form, after.form)
    }
    // The former region mustn't stay if the list of regions can't be loaded.
    fill([])
    if (text.province) fill(await loadRegionTree())
    return messageFor(text, form)
  }
}
