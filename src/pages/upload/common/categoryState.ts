/** What a page knows about the categories of its form. */
import { emptyCategoryFields } from '@/components/zrmrv/upload/common/common'
import type { Id } from '@/project/records/common'
import type { CategoryTemplate, UploadDatas, UploadShop } from '@/project/records/upload'
import type { UploadForm } from './form'
import type { CategoryData } from './platform'

/** A category that was chosen while the page was open. Kept, so that choosing it again loads nothing twice. */
export interface Category {
  id: Id
  /** Each shop's reply: the properties and rules that it has for this category. Without `data` it is still loading. */
  replies: Map<Id, { data?: CategoryData }>
  hasRequestedTemplates: boolean
  lists: { templates?: CategoryTemplate[]; goodsTitles?: string[] }
}

/** What is known about the present category. */
export const freshState = () => ({
  /** Shops that can't be used in it. */
  refusedShops: new Set<UploadShop>(),
  /** The replies that are part of the form. */
  usedReplies: new Set<CategoryData>(),
  /** Shops that have their defaults for it. After that, only the user changes them. */
  preparedShops: new Set<UploadShop>(),
})

/** Remembers what a change of category replaces. Returns a function that puts it back. */
export function rememberCategory(
  { uploadDatas, uploadRules, shopList }: UploadForm,
  state: ReturnType<typeof freshState>,
): () => void {
  const names = Object.keys(emptyCategoryFields()) as (keyof UploadDatas)[]
  const fields = Object.fromEntries(names.map((name) => [name, uploadDatas[name]]))
  const former = {
    rules: { ...uploadRules },
    shops: shopList.map((shop) => ({ ...shop })),
    state: { ...state },
  }
  return () => {
    Object.assign(uploadDatas, fields)
    Object.assign(uploadRules, former.rules)
    Object.assign(state, former.state)
    shopList.forEach((shop, position) => Object.assign(shop, former.shops[position]))
  }
}
