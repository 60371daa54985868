/** The pictures of a JD product. Each colour has its own list, and a guide picture. */
import type { Id } from '@/project/records/common'
import type { JdPicture, JdProduct } from '@/project/records/jingdongProduct'
import {
  pictureKind,
  type UploadDatas,
  type UploadSpec,
  type UploadSpecValue,
} from '@/project/records/upload'
import { settings } from '@/settings'
import type { PlannedPicture, UploadTask } from '../common/submit/task'

/**
 * The type of guide pictures, by which buyers choose a colour. It is the colour's first picture, uploaded a second
 * time.
 */
const GUIDE = 7
const MAIN_COLOUR = '0000000000'

export const pictureSpec = ({ spec_list }: UploadDatas): UploadSpec | undefined =>
  spec_list.find((spec) => spec.is_upload_image === 1)

/**
 * Each picture of the colours once, and each colour's first one also as a guide picture. The name has the position of the
 * first colour with it.
 */
export function skuPictures(datas: UploadDatas): PlannedPicture[] {
  const all = (pictureSpec(datas)?.list ?? []).flatMap(({ image_list = [] }, position) => [
    ...image_list.map((image, at) => ({ image, type: pictureKind.spec, name: `sku_img-${position}${at}` })),
    ...image_list.slice(0, 1).map((image) => ({ image, type: GUIDE, name: `sku_guide_img-${position}` })),
  ])
  return all.filter((one) => one === all.find(({ image, type }) => image === one.image && type === one.type))
}

const uploadedPictures = (task: UploadTask, kind: number, colorId: Id, images: string[]): JdPicture[] =>
  images.flatMap((image, at) => {
    const item = task.sku_images.find((one) => one.type === kind && one.image === image)
    return item ? { colorId, imgIndex: at + 1, imgUrl: item.upload_url } : []
  })

export const guidePictures = (
  { value_id, image_list = [] }: UploadSpecValue,
  task: UploadTask,
): JdPicture[] => uploadedPictures(task, GUIDE, value_id, image_list.slice(0, 1))

export function picturesByColour(datas: UploadDatas, task: UploadTask): JdProduct['imageListMap'] {
  const map: JdProduct['imageListMap'] = {
    [MAIN_COLOUR]: task.goods_images.map(({ upload_url }, at) => ({
      colorId: MAIN_COLOUR,
      imgIndex: at + 1,
      imgUrl: upload_url,
    })),
  }
  for (const { value_id, image_list = [] } of pictureSpec(datas)?.list ?? [])
    map[value_id] = uploadedPictures(task, pictureKind.spec, value_id, image_list)
  return map
}

/** Only characters that could end the attribute or the tag. JD needs an "&" in an address unchanged. */
const ENTITIES: Record<string, string> = { '"': '&quot;', "'": '&#39;', '<': '&lt;', '>': '&gt;' }

export const detailHtml = ({ desc_images }: UploadTask): string =>
  desc_images
    .map(({ upload_url }, at) => {
      const src = `${settings.jdImageUrl}imgzone/${upload_url}`.replace(/["'<>]/g, (sign) => ENTITIES[sign])
      return `<img style="width:100%;max-height: none !important;" src="${src}" alt="详情图${at}"></img>`
    })
    .join('')
