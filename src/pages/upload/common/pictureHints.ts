import type { UploadPlatform } from './platform'

const FORMATS = '提示：仅支持png、jpg、jpeg格式，'

/** Hints for platforms that allow files of up to 3 MB. */
export const hintsFor3M = (mostMain: number): UploadPlatform['pictureHints'] => ({
  main: `${FORMATS}宽高至少480*480px,大小3M内，最多支持${mostMain}张图片`,
  detail: `${FORMATS}单张详情图宽度大于480px,大小3M内，最多支持50张图片`,
})

/** Hints for platforms that allow 5 MB. The numbers of pictures in them differ from the limits of some pages. */
export const hintsFor5M: UploadPlatform['pictureHints'] = {
  main: `${FORMATS}宽高至少600*600px,大小5M内，最多支持5张图片`,
  detail: `${FORMATS}单张详情图宽高不超过5000*20000px,大小5M内，最多支持50张图片`,
}
