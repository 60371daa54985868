import { inject, type InjectionKey } from 'vue'
import type { Actions } from '@/composables/useAction'
import type { PictureKind, UploadPicture } from '@/project/records/upload'
import type { UploadForm } from './form'
import type { UploadPlatform } from './platform'
import type { useCategories } from './useCategories'

/** What the cards of an upload page share. */
export interface Upload {
  form: UploadForm
  platform: UploadPlatform
  categories: ReturnType<typeof useCategories>
  /** What a tap sends: one at a time. */
  actions: Actions
  /** Opens the picture chooser; `take` gets the picture, unless the user backs out. */
  choosePicture(kind: PictureKind, take: (picture: UploadPicture) => void): void
}

export const uploadKey: InjectionKey<Upload> = Symbol('upload')

export function useUpload(): Upload {
  const upload = inject(uploadKey)
  if (!upload) throw new Error('useUpload is for the parts of an upload page')
  return upload
}
