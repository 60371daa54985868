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
  /** The number of unread notices of each kind. */
  noticeData: {} as { order?: number },
  addressRegions: [] as Region[],
  sizeGroups: [] as SizeGroup[],
  searchImageData: { url: '', base64Data: '' } as SearchImage,
  /** The orders created since the app was started. */
  createdOrders: [] as Id[],
  /** Lines that are still in the cart, but have been ordered, or may have been. */
  orderedLines: [] as Id[],
})

/** Data for several pages, kept until the app is closed. Only these functions change it. */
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
