import { shallowReactive } from 'vue'
import { pictureKind, type PictureKind, type UploadPicture } from '@/project/records/upload'

type Take = (picture: UploadPicture) => void

/** One `GoodsImagePopup` for all the rows of a form that ask for a picture. */
export function usePictureChooser() {
  let taker: Take | undefined

  const chooser = shallowReactive({
    show: false,
    kind: pictureKind.main as PictureKind,

    /** `take` gets the picture, unless the user backs out. */
    choose(kind: PictureKind, take: Take): void {
      taker = take
      chooser.kind = kind
      chooser.show = true
    },

    confirm(picture: UploadPicture): void {
      const take = taker
      // A double tap adds one.
      taker = undefined
      take?.(picture)
      chooser.show = false
    },
  })
  return chooser
}
