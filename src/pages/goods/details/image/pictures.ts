import type { GoodsItem } from '@/project/records/goods'

/** A file of the goods that can be saved. */
export interface MediaFile {
  url: string
  kind: 'video' | 'image'
  /** The picture on its tile. */
  picture: string
  isSelect: boolean
}

export interface MediaGroup {
  title: string
  note?: string
  /** Shows the whole picture instead of filling the tile: detail pictures are long. */
  contain?: boolean
  files: MediaFile[]
}

const images = (list: { url: string }[]): MediaFile[] =>
  list.map(({ url }) => ({ url, kind: 'image', picture: url, isSelect: false }))

/** All files that can be saved, in the order of the page. */
export function savingGroups({ video_url, image_url, goods_image, image_desc }: GoodsItem): MediaGroup[] {
  const video: MediaFile[] = video_url
    ? [{ url: video_url, kind: 'video', picture: image_url, isSelect: false }]
    : []
  return [
    { title: '视频', note: '注: 下载的视频为原视频，建议在wifi下进行', files: video },
    { title: '主图', note: '注: 下载的图片为高清图，建议在wifi下进行', files: images(goods_image) },
    { title: '详情图', contain: true, files: images(image_desc) },
  ].filter(({ files }) => files.length)
}

/** All pictures of the goods, each only once. */
export function searchAddresses({ image_url, goods_image, image_desc }: GoodsItem): string[] {
  const urls = [image_url, ...[...goods_image, ...image_desc].map(({ url }) => url)]
  return [...new Set(urls.filter(Boolean))]
}
