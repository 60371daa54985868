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
  /** Identifies the form that was sent. A new page has another one, even with the same content. */
  form: unknown
  /** What was sent, as JSON. */
  text?: string
  /** Finds out how it has ended, if the server's records can tell. */
  findOutcome?: () => Promise<Outcome<unknown> | undefined>
  /** It was found to have succeeded, and the user has been told so. */
  isKnown?: boolean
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
  /** The latest attempt at each thing. Users close the page and try again on a new one. */
  unanswered: {} as Partial<Record<string, SentAttempt>>,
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
  /** Without an attempt, the former one is forgotten. */
  saveUnanswered(key: string, attempt?: SentAttempt): void {
    state.unanswered = { ...state.unanswered, [key]: attempt }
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
