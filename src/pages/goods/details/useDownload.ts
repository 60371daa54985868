import { ref } from 'vue'
import { showError, showSuccess } from '@/common/feedback'
import { requestPermissions } from '@/common/permissions'
import { usePage, type Page } from '@/composables/usePage'
import { httpDownload, saveImageToAlbum, saveVideoToAlbum } from '@/platform'

type MediaKind = 'video' | 'image'

const kinds = {
  video: { save: saveVideoToAlbum, saved: '视频已保存到相册！' },
  image: { save: saveImageToAlbum, saved: '图片已保存到相册！' },
}

/** Saves a file in the phone's album and shows the progress on the loading mask. A failure shows a toast; never rejects. */
export async function downloadAndSave(page: Page, url: string, kind: MediaKind): Promise<void> {
  page.showLoading('正在下载')
  const file = await httpDownload({
    url,
    onProgress: (percent) => page.showLoading(`正在下载${percent}%`),
  }).catch(() => undefined)
  if (file?.status !== 200) {
    page.hideLoading()
    return showError('下载失败!')
  }
  const { save, saved } = kinds[kind]
  const isSaved = await save(file.path).then(
    () => true,
    () => false,
  )
  page.hideLoading()
  if (isSaved) showSuccess(saved)
  else showError('保存失败！')
}

/** Downloads one file at a time. */
export function useDownload() {
  const page = usePage()
  const allowDownload = ref(true)

  function download(url: string, kind: MediaKind): void {
    if (!allowDownload.value) return
    requestPermissions('WRITE_EXTERNAL_STORAGE', async () => {
      if (!allowDownload.value) return
      allowDownload.value = false
      await downloadAndSave(page, url, kind)
      allowDownload.value = true
    })
  }

  return { allowDownload, download }
}
