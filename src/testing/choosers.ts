import { vi } from 'vitest'
import { settle } from './network'

/**
 * Chooses these files in the phone's open picture chooser, for a name a small picture. Without any, the user backs out of it.
 */
export async function choosePhotos(...photos: (string | File)[]): Promise<void> {
  const input = await vi.waitUntil(() => document.querySelector('input[type=file]'))
  const files = photos.map((photo) =>
    typeof photo === 'string' ? new File([photo], photo, { type: 'image/png' }) : photo,
  )
  Object.defineProperty(input, 'files', { value: files })
  input.dispatchEvent(new Event(files.length ? 'change' : 'cancel'))
  await settle()
}
