import { previewImages } from '@/platform'

export interface PreviewImageOptions {
  urls: string[]
  current?: number
  /** false: a long press offers nothing. */
  showmenu?: boolean
  /** Entries of a long-press menu of the page's own. */
  menu?: string[]
  onMenu?: (entry: number, picture: number) => void
}

/** Shows pictures over the whole screen. */
export function previewImage({ urls, current, showmenu, menu, onMenu }: PreviewImageOptions): void {
  previewImages({ urls, current, menu: showmenu === false ? false : menu, onMenu })
}
