import { shallowReactive } from 'vue'
import type { Outcome } from '@/common/errors'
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

/** Something that was sent and has no reply yet, or never got one. */
export interface SentAttempt {
  /** What it is about. Two attempts with the same one are attempts at the same thing. */
  subject: object | string
  /** What was sent, as a text to compare. */
  text?: string
  /** Finds out how it has ended, if the server's records can tell. */
  findOutcome?: () => Promise<Outcome<unknown> | undefined>
}

const state = shallowReactive({
  /** `order`: how many notices about orders wait for the user. */
  noticeData: {} as { order?: number },
  addressRegions: [] as Region[],
  sizeGroups: [] as SizeGroup[],
  searchImageData: { url: '', base64Data: '' } as SearchImage,
  /** The orders created since the app was started. */
  createdOrders: [] as Id[],
  /** Lines that are still in the cart, but have been ordered, or may have been. */
  orderedLines: [] as Id[],
  /** The newest last. Users close the page and try again on a new one. */
  unanswered: [] as SentAttempt[],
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
  addUnanswered(attempt: SentAttempt): void {
    state.unanswered = [...state.unanswered, attempt]
  },
  forgetUnanswered(isSettled: (attempt: SentAttempt) => boolean): void {
    state.unanswered = state.unanswered.filter((attempt) => !isSettled(attempt))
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
