import type { GoodsDetails } from '@/project/records/goods'

/** The share link with its extraction code, which some links contain already. */
export function cloudDiskAddress({
  cloud_disk,
  cd_code,
}: Pick<GoodsDetails, 'cloud_disk' | 'cd_code'>): string {
  const link = (cloud_disk ?? '').trim()
  const [, query] = link.split('#')[0]!.split('?')
  if (new URLSearchParams(query).has('pwd')) return link
  const code = `${query === undefined ? '?' : '&'}pwd=${encodeURIComponent(cd_code ?? '')}`
  return link.replace(/#|$/, (end) => code + end)
}
