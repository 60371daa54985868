import { previewImages } from '@/platform'

export interface PreviewImageOptions {
  urls: string[]
  current?: number
  /** false: a long press opens no menu. */
  showmenu?: boolean
  /** The entries of the long-press menu. */
  menu?: string[]
  onMenu?: (entry: number, picture: number) => void
}

/** Shows pictures in full screen. */
export function previewImage({ urls, current, showmenu, menu, onMenu }: PreviewImageOptions): void {
  previewImages({ urls, current, menu: showmenu === false ? false : menu, onMenu })
}
