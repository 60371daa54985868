/** The pictures of the goods, and which of them still have to be uploaded into the user's picture space. */
import { notYetSent, transferName, transferStatus, type Transfer } from '@/components/upload/transferQueue'
import type { Id } from '@/project/records/common'
import type { WarehouseGoodsItem } from '@/project/records/warehouse'
import type { GoodsForm } from './form'

export interface Picture extends Transfer {
  /** File name in the picture space. */
  name: string
  upload_id: Id
}

/** The folder and pictures that exist in the picture space. Kept between attempts, so nothing is uploaded twice. */
export interface PictureSpace {
  folder_id?: Id
  upload_image: Picture[]
}

/** The pictures of one attempt to save the goods. A picture used in several places is the same object in all lists. */
export interface GoodsTask {
  goods_images: Picture[]
  /** Pictures of the SKUs, then of the spec values. In saved goods they can differ. */
  sku_images: Picture[]
  desc_images: Picture[]
  /** Every picture once, in upload order. */
  goods_all_images: Picture[]
  upload_fail_count: number
}

/** With saved goods, their folder is used: also for new goods that are created from them. */
export function pictureSpaceOf(savedGoods?: WarehouseGoodsItem): PictureSpace {
  if (!savedGoods) return { upload_image: [] }
  const { fol_id, goods_image, image_desc, specs } = savedGoods
  const specPictures = specs.flatMap(({ list }) => list)
  return {
    folder_id: Number(fol_id) === 0 ? undefined : fol_id,
    upload_image: [...goods_image, ...image_desc, ...specPictures].map(({ url, image_id }) => ({
      image: url,
      name: '',
      upload_url: url,
      upload_id: image_id,
      status: transferStatus.done,
      msg: '',
    })),
  }
}

export function createTask(form: GoodsForm, space: PictureSpace): GoodsTask {
  const picturesByAddress = new Map<string, Picture>()

  const toPictures = (namePrefix: string, items: { image: string }[]): Picture[] =>
    items.flatMap(({ image }, position) => {
      if (!image) return []
      const uploaded = space.upload_image.find((one) => one.image === image)
      const name = transferName(namePrefix, position)
      const picture = picturesByAddress.get(image) ?? {
        ...notYetSent,
        upload_id: '',
        ...uploaded,
        image,
        name,
      }
      picturesByAddress.set(image, picture)
      return [picture]
    })

  return {
    goods_images: toPictures('zhutu', form.goods_images),
    sku_images: toPictures('sku_img', [...form.sku_list, ...form.spec_list.flatMap(({ list }) => list)]),
    desc_images: toPictures('xqt', form.desc_images),
    goods_all_images: [...picturesByAddress.values()],
    upload_fail_count: 0,
  }
}
