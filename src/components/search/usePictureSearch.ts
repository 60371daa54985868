import { defineAsyncComponent, reactive } from 'vue'
import { showError } from '@/common/feedback'
import type { CropResult } from '@/components/zrview-ui/components/zr-cropper/cropResult'
import { choosePictures } from '@/composables/usePictureUpload'
import { drawImage } from '@/platform'
import { $user } from '@/project/user'

const NO_PICTURE = '获取图片失败！'

/** Longer side of a searched picture in px. It is enough to find the goods, and each page of results sends it anew. */
const SEARCH_SIDE = 800

/** Keeps a local picture for the page that shows the goods like it. */
export async function saveSearchPicture(path: string): Promise<void> {
  const base64 = await drawImage({ path, maxSide: SEARCH_SIDE, type: 'image/jpeg', quality: 0.8 })
  await $user.saveSearchSameImage({ path, base64 })
}

/**
 * Write `<PictureCropper v-if="cropper.imageUrl" v-bind="cropper" />`, so that the cropper is loaded only when the user
 * has chosen a picture.
 */
export const PictureCropper = defineAsyncComponent(
  () => import('@/components/zrview-ui/components/zr-cropper/zr-cropper.vue'),
)

/**
 * The user chooses and crops a picture, which is then stored for the search by picture. `onStored` should open the
 * results. This file is loaded at the app's start: keep it small.
 */
export function usePictureSearch(onStored: () => void) {
  const cropper = reactive({
    show: false,
    imageUrl: '',
    onConfirm: ({ path }: CropResult) => saveSearchPicture(path).then(onStored, () => showError(NO_PICTURE)),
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
