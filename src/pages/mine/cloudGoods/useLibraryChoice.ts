import { computed, reactive, shallowRef } from 'vue'
import { usePickers } from '@/platform'
import type { CloudGoodsLibraryOption } from '@/project/records/cloudGoods'
import { isSameId, type Id } from '@/project/records/common'

/** The library whose rows a list shows, or none for all. `initial` applies even if `options` don't contain it. */
export function useLibraryChoice(
  initial: Id | undefined,
  options: () => CloudGoodsLibraryOption[] | undefined,
  onChange: () => void,
) {
  const { pick } = usePickers()
  const chosen = shallowRef<Id | undefined>(Number(initial) || undefined)
  const nameOf = (id?: Id): string => options()?.find(({ value }) => isSameId(value, id))?.label ?? ''

  function set(id?: Id): void {
    chosen.value = id
    onChange()
  }

  async function choose(): Promise<void> {
    const rows = options()
    if (!rows) return
    const option = await pick({
      title: '云商品库',
      rows,
      label: ({ label }) => label,
      current: ({ value }) => isSameId(value, chosen.value),
    })
    if (option) set(option.value)
  }

  return reactive({
    /** "未选择" for an unknown library, so that it can still be cleared. */
    name: computed(() => (chosen.value === undefined ? '' : nameOf(chosen.value) || '未选择')),
    params: computed(() => (chosen.value === undefined ? {} : { wh_id: chosen.value })),
    nameOf,
    choose,
    clear: () => set(),
  })
}
