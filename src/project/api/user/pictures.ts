/** The user's image space. */
import { reads, upload } from '../calls'

/** `type` is the purpose of the picture. */
const saveImage = (filePath: string, type: 'pic' | 'orderBrand' | 'other') =>
  upload<{ image_url: string }>('userSpan/saveImage', filePath, 'image', { formData: { type } }).then(
    reads({ image_url: 'text' }, 'image_url'),
  )

export const pictures = {
  uploadUserImage: (filePath: string) => saveImage(filePath, 'pic'),
  uploadUserBrandImage: (filePath: string) => saveImage(filePath, 'orderBrand'),
  uploadUserOtherImage: (filePath: string) => saveImage(filePath, 'other'),
}
