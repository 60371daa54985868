import { DAY_MS } from '@/common/date'
import type { Id } from '@/project/records/common'
import type { PopupNotice } from '@/project/records/site'

/** Cleared at each launch, as all keys that begin so. */
export const MEMORY_KEY = 'temp_home_data'

interface SeenNotice {
  site_code: string
  id: Id
  time: number
}

export interface HomeMemory {
  popupNotice?: SeenNotice[]
}

/** The memory with this notice in it, or nothing when it was shown within a day: markets may use the same id. */
export function rememberNotice(
  memory: HomeMemory | undefined,
  site_code: string,
  id: Id,
  now: number,
): HomeMemory | undefined {
  const isSame = (seen: SeenNotice) => String(seen.id) === String(id) && seen.site_code === site_code
  const list = memory?.popupNotice ?? []
  if (list.some((seen) => isSame(seen) && seen.time + DAY_MS > now)) return undefined
  return { ...memory, popupNotice: [...list.filter((seen) => !isSame(seen)), { site_code, id, time: now }] }
}

/** A notice whose picture has been fetched. */
export interface ShownNotice extends PopupNotice {
  width: number
  height: number
  url: string
}

const widest = 680

/** The size of its picture in rpx: a wide one is told by its width, a tall one by its height. */
export function noticeSize({ width, height }: Pick<ShownNotice, 'width' | 'height'>) {
  const scale = width >= height ? 650 / width : Math.min(1000 / height, widest / width)
  return { width: width * scale, height: height * scale }
}
