import { ref } from 'vue'
import { previewImage, requestPermissions } from '@/common/common'
import { hideLoading, showError, showLoading, showSuccess } from '@/common/feedback'
import { httpDownload, saveImageToAlbum, saveVideoToAlbum, showMask } from '@/platform'

type MediaKind = 'video' | 'image'

const kinds = {
  video: { save: saveVideoToAlbum, saved: '视频已保存到相册！' },
  image: { save: saveImageToAlbum, saved: '图片已保存到相册！' },
}

/** Into the phone's album, with the progress on the mask. It never rejects: the user has been told. */
async function downloadAndSave(url: string, kind: MediaKind): Promise<void> {
  showLoading('正在下载')
  const file = await httpDownload({ url, onProgress: (percent) => showMask(`正在下载${percent}%`) }).catch(
    () => undefined,
  )
  if (file?.status !== 200) {
    hideLoading()
    return showError('下载失败!')
  }
  const { save, saved } = kinds[kind]
  const isSaved = await save(file.path).then(
    () => true,
    () => false,
  )
  hideLoading()
  if (isSaved) showSuccess(saved)
  else showError('保存失败！')
}

/** One download at a time. */
export function useDownload() {
  const allowDownload = ref(true)

  function download(url: string, kind: MediaKind): void {
    if (!allowDownload.value) return
    requestPermissions('WRITE_EXTERNAL_STORAGE', async () => {
      if (!allowDownload.value) return
      allowDownload.value = false
      await downloadAndSave(url, kind)
      allowDownload.value = true
    })
  }

  return { allowDownload, download }
}

/** Pictures over the whole screen; a long press offers to save the one under the finger. */
export const previewPictures = (urls: string[], current: number): void =>
  previewImage({
    urls,
    current,
    menu: ['保存图片'],
    onMenu: (_entry, picture) =>
      requestPermissions('WRITE_EXTERNAL_STORAGE', () => void downloadAndSave(urls[picture]!, 'image')),
  })
