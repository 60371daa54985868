import { isTyping } from './measures'
import { holdTaps } from './tapShield'

const CHECK_MS = 500

/** Something open over the pages: a popup, a picture preview. */
export interface Cover {
  /** Whether it belongs to the top page, or to no page. */
  inFront(): boolean
  /** Called on a back press. Returns false to pass the press on to the page. */
  close(): boolean
}

const covers: Cover[] = []

/** To be called when a cover opens. Returns a function to be called when it closes. */
export function addCover(cover: Cover): () => void {
  const holdTapsOnPage = () => cover.inFront() && holdTaps()
  covers.push(cover)
  holdTapsOnPage()
  return () => {
    const place = covers.indexOf(cover)
    if (place < 0) return
    covers.splice(place, 1)
    holdTapsOnPage()
  }
}

const uppermost = () => covers.findLast((cover) => cover.inFront())

/** Whether a cover is open over the top page, which then can't be swiped back. */
export const isCovered = (): boolean => uppermost() !== undefined

/**
 * Waits until the user neither types nor has a popup open. Call it before opening a dialog that the user hasn't asked
 * for: it would close the keyboard in the middle of a price.
 */
export async function quietMoment(): Promise<void> {
  while (isTyping() || isCovered()) await new Promise((resolve) => setTimeout(resolve, CHECK_MS))
}

/** Closes the uppermost cover on a back press. False if there is none, or if it has passed the press on. */
export const closeCover = (): boolean => uppermost()?.close() ?? false
