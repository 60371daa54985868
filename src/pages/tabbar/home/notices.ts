import { DAY_MS } from '@/common/date'
import type { Id } from '@/project/records/common'
import type { PopupNotice } from '@/project/records/site'

/** Keys that begin with `temp_` are removed at each start of the app. */
export const MEMORY_KEY = 'temp_home_data'

interface SeenNotice {
  site_code: string
  id: Id
  time: number
}

export interface HomeMemory {
  popupNotice?: SeenNotice[]
}

/** `memory` with this notice added, or undefined if the site has shown it within a day. Sites may use the same id. */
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

/** A notice with the size of its picture, which has been loaded. */
export interface ShownNotice extends PopupNotice {
  width: number
  height: number
  url: string
}

/** In rpx. */
const MAX_WIDTH = 680

/** The size of the notice's picture on the screen, in rpx. */
export function noticeSize({ width, height }: Pick<ShownNotice, 'width' | 'height'>) {
  const scale = width >= height ? 650 / width : Math.min(1000 / height, MAX_WIDTH / width)
  return { width: width * scale, height: height * scale }
}
