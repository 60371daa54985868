import { inject, type InjectionKey } from 'vue'
import type { Actions } from '@/composables/useAction'
import type { PictureKind, UploadPicture } from '@/project/records/upload'
import type { UploadForm } from './form'
import type { UploadPlatform } from './platform'
import type { useCategories } from './useCategories'

/** What the components of an upload page share. */
export interface Upload {
  form: UploadForm
  platform: UploadPlatform
  categories: ReturnType<typeof useCategories>
  /** Sends the requests of all buttons, one at a time. */
  actions: Actions
  /** Opens the picture chooser. `onChoose` is called with the picture, unless the user cancels. */
  choosePicture(kind: PictureKind, onChoose: (picture: UploadPicture) => void): void
}

export const uploadKey: InjectionKey<Upload> = Symbol('upload')

export function useUpload(): Upload {
  const upload = inject(uploadKey)
  if (!upload) throw new Error('useUpload works only inside an upload page')
  return upload
}
