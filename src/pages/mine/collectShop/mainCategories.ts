/** The category names in a stall's `main_cate`, which is a JSON list. '' if it isn't valid. */
export function itemMainCate(text: string): string {
  try {
    const list: unknown = JSON.parse(text)
    if (!Array.isArray(list)) return ''
    return list.flatMap((entry: { cate_name?: string } | null) => entry?.cate_name || []).join(' ')
  } catch {
    return ''
  }
}
