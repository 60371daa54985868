import { shallowReactive } from 'vue'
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
