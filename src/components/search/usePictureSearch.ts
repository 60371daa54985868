import { defineAsyncComponent, reactive } from 'vue'
import { showError } from '@/common/feedback'
import type { CropResult } from '@/components/zrview-ui/components/zr-cropper/cropResult'
import { choosePictures } from '@/composables/usePictureUpload'
import { $user } from '@/project/user'

const NO_PICTURE = '获取图片失败！'

/** `<PictureCropper v-if="cropper.imageUrl" v-bind="cropper" />`: so it is loaded with the first picture. */
export const PictureCropper = defineAsyncComponent(
  () => import('@/components/zrview-ui/components/zr-cropper/zr-cropper.vue'),
)

/** Choose a picture, crop it, store it for the picture search. It comes with the app's start: keep it small. */
export function usePictureSearch(stored: () => void) {
  const cropper = reactive({
    show: false,
    imageUrl: '',
    onConfirm: (picture: CropResult) =>
      $user.saveSearchSameImage(picture).then(stored, () => showError(NO_PICTURE)),
    onClose: (): void => void (cropper.show = false),
  })

  function choosePicture(): void {
    choosePictures({ camera: true, chooseError: NO_PICTURE }, ([path]) => {
      cropper.imageUrl = path
      cropper.show = true
    })
  }

  return { cropper, choosePicture }
}
