import { shallowReactive } from 'vue'
import { usePage } from '@/composables/usePage'
import { pictureKind, type PictureKind, type UploadPicture } from '@/project/records/upload'

export type PictureCallback = (picture: UploadPicture) => void

/**
 * The state of one `GoodsImagePopup` for all pictures of a form. `onEachPicture` is called with every chosen picture.
 */
export function usePictureChooser(onEachPicture?: PictureCallback) {
  const page = usePage()

  const chooser = shallowReactive({
    show: false,
    kind: pictureKind.main as PictureKind,
    /**
     * Belongs to the latest `choose`. A picture that is still being uploaded keeps the callback that it was chosen for.
     */
    onChoose: (() => {}) as PictureCallback,

    /** Opens the popup. `onChoose` is called with the picture, unless the user cancels or leaves the page. */
    choose(kind: PictureKind, onChoose: PictureCallback): void {
      let isChosen = false
      function chooseOnce(picture: UploadPicture): void {
        if (isChosen || !page.isOpen) return
        isChosen = true
        onChoose(picture)
        onEachPicture?.(picture)
        if (chooser.onChoose === chooseOnce) chooser.show = false
      }
      Object.assign(chooser, { kind, onChoose: chooseOnce, show: true })
    },
  })
  return chooser
}
