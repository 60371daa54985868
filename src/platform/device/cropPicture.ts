import { openSheet } from '../controls/openSheet'

/** Lets the user crop a picture to a size. Resolves with the new picture's address, or undefined if the user backs out. */
export const cropPicture = (
  src: string,
  size: { width: number; height: number },
): Promise<string | undefined> =>
  openSheet(
    () => import('../controls/ph-cropper.vue'),
    (onConfirm) => ({ src, ...size, onConfirm }),
  )
