/** The pictures that have to be in the user's picture space before the goods can name them. */
import { notYetSent, transferName, transferStatus, type Transfer } from '@/components/upload/transferQueue'
import type { Id } from '@/project/records/common'
import type { WarehouseGoodsItem } from '@/project/records/warehouse'
import type { GoodsForm } from './form'

export interface Picture extends Transfer {
  /** Its file name in the picture space. */
  name: string
  upload_id: Id
}

/** What is in the picture space already. It outlives the attempts, so that nothing is transferred twice. */
export interface PictureSpace {
  folder_id?: Id
  upload_image: Picture[]
}

/** One attempt. A picture that stands in several places is one record in all lists. */
export interface GoodsTask {
  goods_images: Picture[]
  /** Of the SKUs, then of the specs' values: saved ones need not be the same. */
  sku_images: Picture[]
  desc_images: Picture[]
  /** Each picture once, in the order in which they are sent. */
  goods_all_images: Picture[]
  upload_fail_count: number
}

/** Goods that are made after saved ones share their folder. */
export function pictureSpaceOf(goods?: WarehouseGoodsItem): PictureSpace {
  if (!goods) return { upload_image: [] }
  const ofSpecs = goods.specs.flatMap(({ list }) => list)
  return {
    folder_id: Number(goods.fol_id) === 0 ? undefined : goods.fol_id,
    upload_image: [...goods.goods_image, ...goods.image_desc, ...ofSpecs].map(({ url, image_id }) => ({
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
  const all = new Map<string, Picture>()

  const plan = (prefix: string, holders: { image: string }[]): Picture[] =>
    holders.flatMap(({ image }, position) => {
      if (!image) return []
      const there = space.upload_image.find((one) => one.image === image)
      const name = transferName(prefix, position)
      const picture = all.get(image) ?? { ...notYetSent, upload_id: '', ...there, image, name }
      all.set(image, picture)
      return [picture]
    })

  return {
    goods_images: plan('zhutu', form.goods_images),
    sku_images: plan('sku_img', [...form.sku_list, ...form.spec_list.flatMap(({ list }) => list)]),
    desc_images: plan('xqt', form.desc_images),
    goods_all_images: [...all.values()],
    upload_fail_count: 0,
  }
}
