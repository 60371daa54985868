import { requestPermissions } from '@/common/permissions'
import { previewImage } from '@/common/previewImage'
import { usePage } from '@/composables/usePage'
import { downloadAndSave } from './useDownload'

/** Returns a function that shows pictures full-screen. A long press offers to save the picture. */
export function usePreview(): (urls: string[], current: number) => void {
  const page = usePage()
  const save = (url: string): void =>
    requestPermissions('WRITE_EXTERNAL_STORAGE', () => void downloadAndSave(page, url, 'image'))
  return (urls, current) =>
    previewImage({ urls, current, menu: ['保存图片'], onMenu: (_entry, picture) => save(urls[picture]!) })
}
