import { reactive, shallowReactive } from 'vue'
import type { Filter } from '@/components/zrview-ui/filter/useFilter'
import { useSheet } from '@/platform'
import { goodsFilterParams, noGoodsEntries, type GoodsFilterParams } from './goodsFilterRules'

export interface GoodsFilterOptions {
  /** The code of the list's site. */
  site: () => string | undefined
  /** The fields that the page fixes in every request: their flags are not offered. */
  mainFilter?: object
  /** After "确定" and "重置", also when nothing has changed. */
  onConfirm: () => unknown
}

/** The filter sheet of a goods list. What was entered stays for the page's life, but counts only once it is confirmed. */
export function useGoodsFilter({
  site,
  mainFilter = {},
  onConfirm: confirm,
}: GoodsFilterOptions): Filter<GoodsFilterParams> {
  const openSheet = useSheet()
  const entries = reactive(noGoodsEntries())
  const filter = shallowReactive({ params: {}, active: false, open })

  async function open(): Promise<void> {
    const button = await openSheet<'confirm' | 'reset'>(
      () => import('./GoodsFilter.vue'),
      (answer) => ({ entries, site: site(), mainFilter, onAnswer: answer }),
    )
    if (!button) return
    if (button === 'reset') Object.assign(entries, noGoodsEntries())
    filter.params = goodsFilterParams(entries, site())
    filter.active = Object.values(filter.params).some(Boolean)
    confirm()
  }

  return filter
}
