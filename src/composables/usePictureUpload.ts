import { requestError, toRequestError } from '@/common/errors'
import { showError, showMessage } from '@/common/feedback'
import { requestPermissions } from '@/common/permissions'
import { CameraRefused, Cancelled, chooseImages } from '@/platform'
import { useSubmit } from './useAction'

export interface ChooseOptions {
  /** At most; without it one. */
  count?: number
  /** The camera is offered beside the album. */
  camera?: boolean
  /** The user cuts each picture to this size, in px. */
  crop?: { width: number; height: number }
  /** Shown for a chooser that failed or was left, in place of the usual texts. */
  chooseError?: string
}

/** Asks for the permission, opens the chooser and hands on the local paths, one at least. It shows its own failures. */
export function choosePictures(options: ChooseOptions, chosen: (paths: string[]) => unknown): void {
  const { count = 1, camera, crop, chooseError } = options

  function fail(error: unknown): void {
    if (error instanceof CameraRefused) requestPermissions('CAMERA', () => open('camera'))
    else if (chooseError) showError(chooseError)
    else if (error instanceof Cancelled) showMessage('请选择一张图片')
    else showError(`打开相册失败:${error instanceof Error ? error.message : String(error)}`)
  }

  const open = (source: 'both' | 'camera' | 'album'): Promise<unknown> =>
    chooseImages({ count, crop, source }).then((pictures) => chosen(pictures.map(({ path }) => path)), fail)

  requestPermissions(
    camera ? 'LIBRARY_CAMERA' : 'READ_EXTERNAL_STORAGE',
    () => void open(camera ? 'both' : 'album'),
  )
}

export interface UploadOptions {
  /** Sends one local picture and gives its address. */
  upload: (path: string) => Promise<string>
  /** After the last upload has ended, with those that arrived, in the order of their arrival. */
  onSuccess: (addresses: string[]) => void
  /** A failed upload shows no error, and `uploaded` is called also when none arrived. */
  quiet?: boolean
}

export interface PictureUpload {
  chooseAndUpload(options?: ChooseOptions): void
}

/** Chooses pictures and uploads them side by side, behind the mask until the last. One that fails costs no other. */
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
      return { addresses, failure: results.find((result) => result.status === 'rejected') }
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
