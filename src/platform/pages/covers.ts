import { holdTaps } from './tapShield'

/** Something open over the pages: a popup, a picture preview. */
export interface Cover {
  /** It belongs to the page in front, or to none. */
  inFront(): boolean
  /** Answers whether the press was for it. */
  close(): boolean
}

const covers: Cover[] = []

/** Opened, the latest above the others. Gives back what takes it off again. */
export function addCover(cover: Cover): () => void {
  const holds = () => cover.inFront() && holdTaps()
  covers.push(cover)
  holds()
  return () => {
    const place = covers.indexOf(cover)
    if (place < 0) return
    covers.splice(place, 1)
    holds()
  }
}

const uppermost = () => covers.findLast((cover) => cover.inFront())

/** The page in front can't be pulled away beneath a cover. */
export const isCovered = (): boolean => uppermost() !== undefined

/** A back press closes the uppermost cover before it asks the page. */
export const closeCover = (): boolean => uppermost()?.close() ?? false
