const FIRST_PAUSE_MS = 2000

/** Until the next attempt, in ms, for each picture that has failed. */
let pauses = new WeakMap<HTMLImageElement, number>()

function reloadIfLost(picture: HTMLImageElement): void {
  const src = picture.getAttribute('src')
  const isLost = picture.isConnected && picture.complete && !picture.naturalWidth
  if (src && isLost) picture.setAttribute('src', src)
}

/**
 * From now on, each picture that a weak network has lost is loaded again: after growing pauses, and at once when the phone
 * has a network again. The pauses double without end, since a picture that is missing on the server looks the same: it must
 * cost hardly any data.
 */
export function reloadLostPictures(): void {
  const onError = ({ target }: Event): void => {
    if (!(target instanceof HTMLImageElement)) return
    const pause = pauses.get(target) ?? FIRST_PAUSE_MS
    pauses.set(target, 2 * pause)
    setTimeout(() => reloadIfLost(target), pause)
  }
  window.addEventListener('error', onError, { capture: true })
  window.addEventListener('online', () => {
    pauses = new WeakMap()
    for (const picture of document.images) reloadIfLost(picture)
  })
}
