import { addCover } from '../pages/covers'

export interface PreviewOptions {
  urls: string[]
  current?: number
  /** The menu on a long press: own entries, or false for none. By default it offers to save the picture. */
  menu?: boolean | string[]
  onMenu?: (entry: number, picture: number) => void
}

let closeCurrent: (() => void) | undefined

/** Shows pictures over the whole screen. Only one preview can be open, so this closes the previous one. */
export const previewImages = (options: PreviewOptions): { close(): void } => {
  closePreview()
  if (!options.urls.length) return { close: () => undefined }
  let isClosed = false
  let closePicture: (() => void) | undefined
  const removeCover = addCover({
    inFront: () => true,
    close: () => {
      end()
      return true
    },
  })
  const end = (): void => {
    if (isClosed) return
    isClosed = true
    removeCover()
    closePicture?.()
    if (closeCurrent === end) closeCurrent = undefined
  }
  closeCurrent = end
  void import('./openPreview').then(({ openPreview }) => {
    if (!isClosed) closePicture = openPreview(options, end)
  })
  return { close: end }
}

export const closePreview = (): void => closeCurrent?.()
