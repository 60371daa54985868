import { requestError } from '@/common/errors'
import type { Region } from '@/project/records/site'
import { $user } from '@/project/user'

/** Loads all provinces with their cities and districts. Rejects if there are none; the next call then tries again. */
export async function loadRegionTree(): Promise<Region[]> {
  const tree = await $user.loadAddressRegion()
  if (!tree.length) throw requestError('地区数据加载失败，请重试！')
  return tree
}
