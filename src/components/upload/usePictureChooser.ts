import { shallowReactive } from 'vue'
import { usePage } from '@/composables/usePage'
import { pictureKind, type PictureKind, type UploadPicture } from '@/project/records/upload'

export type TakePicture = (picture: UploadPicture) => void

/** One `GoodsImagePopup` for all the rows of a form that ask for a picture. `taken` hears of each picture. */
export function usePictureChooser(taken?: TakePicture) {
  const page = usePage()

  const chooser = shallowReactive({
    show: false,
    kind: pictureKind.main as PictureKind,
    /** Of whoever has opened the popup last. A picture that is still being uploaded keeps the one that it was cut for. */
    take: (() => {}) as TakePicture,

    /** `take` gets the picture, unless the user backs out or leaves the page. */
    choose(kind: PictureKind, take: TakePicture): void {
      let isTaken = false
      function takeOnce(picture: UploadPicture): void {
        if (isTaken || !page.isOpen) return
        isTaken = true
        take(picture)
        taken?.(picture)
        if (chooser.take === takeOnce) chooser.show = false
      }
      Object.assign(chooser, { kind, take: takeOnce, show: true })
    },
  })
  return chooser
}
