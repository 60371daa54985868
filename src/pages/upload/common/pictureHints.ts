import type { UploadRules } from '@/project/records/upload'

/** The hints under the main and the detail pictures. */
export type PictureHints = (rules: UploadRules) => { main: string; detail: string }

const FORMATS = '提示：仅支持png、jpg、jpeg格式，'

/** Hints for platforms that allow files of up to 3 MB. */
export const hintsFor3M: PictureHints = ({ goods_images_rule: main, desc_images_rule: detail }) => ({
  main: `${FORMATS}宽高至少480*480px,大小3M内，最多支持${main.select_max_num}张图片`,
  detail: `${FORMATS}单张详情图宽度大于480px,大小3M内，最多支持${detail.select_max_num}张图片`,
})

/** Hints for platforms that allow 5 MB. Their numbers are fixed: some platforms' rules allow more or fewer pictures. */
export const hintsFor5M: PictureHints = () => ({
  main: `${FORMATS}宽高至少600*600px,大小5M内，最多支持5张图片`,
  detail: `${FORMATS}单张详情图宽高不超过5000*20000px,大小5M内，最多支持50张图片`,
})
