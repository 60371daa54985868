import { computed, type Ref } from 'vue'
import { requestError, toRequestError } from '@/common/errors'
import { showError, showMessage } from '@/common/feedback'
import { requestPermissions } from '@/common/permissions'
import { CameraRefused, Cancelled, chooseImages, compressPicture } from '@/platform'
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
    chooseImages({ count, crop, source }).then(onChosen, fail)

  requestPermissions(
    camera ? 'LIBRARY_CAMERA' : 'READ_EXTERNAL_STORAGE',
    () => void open(camera ? 'both' : 'album'),
  )
}

/** One after another, since a phone has memory for only a few photos in full size. */
function compressInTurn(paths: string[]): Promise<string>[] {
  let last: Promise<unknown> = Promise.resolve()
  return paths.map((path) => {
    const picture = last.then(() => compressPicture(path))
    last = picture.catch(() => {})
    return picture
  })
}

interface UploadOptions {
  /** Uploads one local picture and returns its address. */
  upload: (path: string) => Promise<string>
  /** Called once when all uploads have ended, with the addresses of the successful ones in the order of the choice. */
  onSuccess: (addresses: string[]) => void
  /** Shown in place of the reason if all uploads have failed. */
  uploadError?: string
}

export interface PictureUpload {
  /** Pictures are on their way. On a weak line, that takes longer than the mask shows. */
  isUploading: Readonly<Ref<boolean>>
  chooseAndUpload(options?: ChooseOptions): void
}

/** Lets the user choose pictures and uploads them in parallel behind the mask. A failed upload doesn't stop the others. */
export function usePictureUpload({ upload, onSuccess, uploadError }: UploadOptions): PictureUpload {
  async function send(picture: Promise<string>): Promise<string> {
    const path = await picture.catch(() => Promise.reject(requestError('图片读取失败！')))
    const address = await upload(path)
    if (!address) throw requestError('图片上传失败！')
    return address
  }

  const { allowUseSubmit, submit } = useSubmit({
    uploadsPictures: true,
    async send(paths: string[]) {
      const results = await Promise.allSettled(compressInTurn(paths).map(send))
      const addresses = results.flatMap((result) => (result.status === 'fulfilled' ? [result.value] : []))
      const failure = results.find((result) => result.status === 'rejected')
      if (!failure) return { addresses }
      const error = toRequestError(failure.reason)
      if (!addresses.length) throw { ...error, msg: uploadError || error.msg }
      return { addresses, fault: `${paths.length - addresses.length}张图片上传失败：${error.msg}` }
    },
    onSuccess({ addresses, fault }) {
      onSuccess(addresses)
      if (fault) showError(fault)
    },
  })

  const isUploading = computed(() => !allowUseSubmit.value)
  return {
    isUploading,
    chooseAndUpload(options = {}) {
      if (isUploading.value) showMessage('图片上传中，请稍候！')
      else choosePictures(options, submit)
    },
  }
}
