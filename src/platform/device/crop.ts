import { openSheet } from './sheet'

/** Lets the user cut a picture to a size; gives the address of the cut, nothing when the user backs out. */
export const cropPicture = (
  src: string,
  size: { width: number; height: number },
): Promise<string | undefined> => openSheet<string>(() => import('./CropSheet.vue'), { src, ...size })
