import { requestError, toRequestError } from '@/common/errors'
import { showError, showMessage } from '@/common/feedback'
import { requestPermissions } from '@/common/permissions'
import { CameraRefused, Cancelled, chooseImages } from '@/platform'
import { useSubmit } from './useSubmit'

export interface ChooseOptions {
  /** The most pictures that can be chosen. By default 1. */
  count?: number
  /** Offers the camera as well as the album. */
  camera?: boolean
  /** The user crops each picture to this size in px. */
  crop?: { width: number; height: number }
  /** Replaces the usual toasts when choosing fails or is cancelled. */
  chooseError?: string
}

/** Asks for the permission and lets the user choose pictures. `onChosen` gets their local paths. Shows its own errors. */
export function choosePictures(options: ChooseOptions, onChosen: (paths: string[]) => unknown): void {
  const { count = 1, camera, crop, chooseError } = options

  function fail(error: unknown): void {
    if (error instanceof CameraRefused) requestPermissions('CAMERA', () => open('camera'))
    else if (chooseError) showError(chooseError)
    else if (error instanceof Cancelled) showMessage('请选择一张图片')
    else showError(`打开相册失败:${error instanceof Error ? error.message : String(error)}`)
  }

  const open = (source: 'both' | 'camera' | 'album'): Promise<unknown> =>
    chooseImages({ count, crop, source }).then((pictures) => onChosen(pictures.map(({ path }) => path)), fail)

  requestPermissions(
    camera ? 'LIBRARY_CAMERA' : 'READ_EXTERNAL_STORAGE',
    () => void open(camera ? 'both' : 'album'),
  )
}

interface UploadOptions {
  /** Uploads one local picture and returns its address. */
  upload: (path: string) => Promise<string>
  /** Called once when all uploads have ended, with the addresses of the successful ones in the order of their replies. */
  onSuccess: (addresses: string[]) => void
  /** Failed uploads show no error toast, and `onSuccess` is called even if all have failed. */
  quiet?: boolean
}

export interface PictureUpload {
  chooseAndUpload(options?: ChooseOptions): void
}

/** Lets the user choose pictures and uploads them in parallel behind the mask. A failed upload doesn't stop the others. */
export function usePictureUpload({ upload, onSuccess, quiet }: UploadOptions): PictureUpload {
  const { allowUseSubmit, submit } = useSubmit({
    uploadsPictures: true,
    async send(paths: string[]) {
      const addresses: string[] = []
      const results = await Promise.allSettled(
        paths.map(async (path) => {
          const address = await upload(path)
          if (!address) throw requestError('图片上传失败！')
          addresses.push(address)
        }),
      )
      const failure = results.find((result) => result.status === 'rejected')
      if (failure && !addresses.length && !quiet) throw failure.reason
      return { addresses, failure }
    },
    onSuccess({ addresses, failure }) {
      if (addresses.length || quiet) onSuccess(addresses)
      if (failure && !quiet) showError(toRequestError(failure.reason).msg)
    },
  })

  return {
    chooseAndUpload(options = {}) {
      if (allowUseSubmit.value) choosePictures(options, submit)
    },
  }
}
