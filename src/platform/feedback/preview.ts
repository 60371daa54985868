import { addCover } from '../pages/covers'

export interface PreviewOptions {
  urls: string[]
  current?: number
  /** Long press: false no menu, true or missing the default one (save picture), or own entries. */
  menu?: boolean | string[]
  onMenu?: (entry: number, picture: number) => void
}

let close: (() => void) | undefined

/** Pictures over the whole screen; one preview at a time. */
export const previewImages = (options: PreviewOptions): { close(): void } => {
  closePreview()
  if (!options.urls.length) return { close: () => undefined }
  let closed = false
  let shut: (() => void) | undefined
  const uncover = addCover({
    inFront: () => true,
    close: () => {
      end()
      return true
    },
  })
  const end = (): void => {
    if (closed) return
    closed = true
    uncover()
    shut?.()
    if (close === end) close = undefined
  }
  close = end
  void import('./openPreview').then(({ openPreview }) => {
    if (!closed) shut = openPreview(options, end)
  })
  return { close: end }
}

export const closePreview = (): void => close?.()
