/** A run belongs to the goods, not to the page that started it: a page of these goods that is opened later shows it. */
import { onScopeDispose, reactive } from 'vue'
import { onUnload } from '@/platform'
import { $user } from '@/project/user'
import type { UploadForm } from '../form'
import { runStatus, shopStatus, type Listing } from './run'

/** Of the goods whose page is open, whose run is under way, or which a shop may have without having said so. */
const listings = new Map<string, Listing>()

export const createListing = (): Listing =>
  reactive({ submitStatus: runStatus.checking, submitShopList: [], runs: new Map(), pages: 0 })

/** What a shop has got counts for the pages that saw it. Only a missing reply is remembered beyond them. */
function release(key: string, listing: Listing): void {
  if (listing.pages > 0 || listing.submitStatus === runStatus.uploading) return
  for (const [id, { upload_status }] of listing.runs)
    if (upload_status !== shopStatus.unanswered) listing.runs.delete(id)
  if (listing.runs.size === 0) listings.delete(key)
}

/** The listing of these goods, for as long as the page shows it. `release` is for the end of a run that it has started. */
export function useListing({ type, site_code, goods_id }: UploadForm, pt_id: number) {
  const key = [$user.accountId(), pt_id, type, site_code, goods_id].join()
  const listing = listings.get(key) ?? createListing()
  listings.set(key, listing)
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
