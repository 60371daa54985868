/** A run belongs to the goods, not to the page that started it: a page of these goods that is opened later shows it. */
import { onScopeDispose, reactive } from 'vue'
import { onUnload } from '@/platform'
import { $user } from '@/project/user'
import type { UploadForm } from '../form'
import { runStatus, shopStatus, type Listing } from './run'

/** Of the goods whose page is open, whose run is under way, or which a shop may have without having said so. */
const listings = new Map<string, Listing>()

type Goods = Pick<UploadForm, 'type' | 'site_code' | 'goods_id'>

const keyOf = ({ type, site_code, goods_id }: Goods, pt_id: number): string =>
  [$user.accountId(), pt_id, type, site_code, goods_id].join()

/** The form of a run that is under way. */
export function formUnderWay(goods: Goods, pt_id: number): UploadForm | undefined {
  const listing = listings.get(keyOf(goods, pt_id))
  return listing?.submitStatus === runStatus.uploading ? listing.form : undefined
}

export const createListing = (): Listing =>
  reactive({ submitStatus: runStatus.checking, submitShopList: [], runs: new Map(), pages: 0 })

/** What a shop has got counts for the pages that saw it. Only a missing reply is remembered beyond them. */
function release(key: string, listing: Listing): void {
  if (listing.pages > 0 || listing.submitStatus === runStatus.uploading) return
  listing.form = undefined
  for (const [id, { upload_status }] of listing.runs)
    if (upload_status !== shopStatus.unanswered) listing.runs.delete(id)
  if (listing.runs.size === 0) listings.delete(key)
}

/** The listing of these goods, for as long as the page shows it. `release` is for the end of a run that it has started. */
export function useListing(form: UploadForm, pt_id: number) {
  const key = keyOf(form, pt_id)
  const listing = listings.get(key) ?? createListing()
  listings.set(key, listing)
  listing.form = form
  listing.pages += 1

  let isShown = true
  function leave(): void {
    if (!isShown) return
    isShown = false
    listing.pages -= 1
    release(key, listing)
  }
  // A closed page stays drawn while it moves away.
  onUnload(leave)
  onScopeDispose(leave)
  return { listing, release: () => release(key, listing) }
}
