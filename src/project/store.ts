import { shallowReactive } from 'vue'
import type { Id } from './records/common'
import type { Region } from './records/site'

export interface SizeGroup {
  children: { title: string }[]
}

/** The picture of an image search. */
export interface SearchImage {
  url: string
  base64Data: string
}

const state = shallowReactive({
  /** Pending notices by kind. */
  noticeData: {} as { order?: number },
  addressRegions: [] as Region[],
  sizeGroups: [] as SizeGroup[],
  searchImageData: { url: '', base64Data: '' } as SearchImage,
  /** The orders that were created here. */
  createdOrders: [] as Id[],
  /** Lines still in the cart of which an order has been made, or may have been. */
  orderedLines: [] as Id[],
})

/** What several pages read and what lives for one run of the app. It changes only through these functions. */
export const store = {
  state: state as Readonly<typeof state>,

  saveAddressRegion(regions: Region[]): void {
    state.addressRegions = regions
  },
  saveSizeGroups(groups: SizeGroup[]): void {
    state.sizeGroups = groups
  },
  saveSearchImageData(image: SearchImage): void {
    state.searchImageData = image
  },
  addCreatedOrder(id: Id): void {
    state.createdOrders = [...state.createdOrders, id]
  },
  addOrderedLines(ids: Id[]): void {
    state.orderedLines = [...state.orderedLines, ...ids]
  },
  saveOrderNoticeCount(count: number): void {
    state.noticeData = { ...state.noticeData, order: count }
  },

  get getSearchImageDatas(): SearchImage {
    return state.searchImageData
  },
  searchImageUrl(image: SearchImage): void {
    store.saveSearchImageData(image)
  },
}
