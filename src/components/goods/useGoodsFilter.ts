import { reactive, shallowReactive } from 'vue'
import type { Filter } from '@/components/zrview-ui/filter/useFilter'
import { useSheet } from '@/platform'
import { goodsFilterParams, noGoodsEntries, type GoodsFilterParams } from './goodsFilterRules'

export interface GoodsFilterOptions {
  /** Returns the code of the list's site. */
  site: () => string | undefined
  /** The fields that the page sends with every request. The filter doesn't offer them. */
  mainFilter?: object
  /** Called after "确定" and "重置", even if nothing has changed. */
  onConfirm: () => void
}

/** The filter sheet of a goods list. Entries stay when it closes, but `params` change only when they are confirmed. */
export function useGoodsFilter({
  site,
  mainFilter = {},
  onConfirm,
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
    onConfirm()
  }

  return filter
}
