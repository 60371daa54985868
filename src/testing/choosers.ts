import { vi } from 'vitest'
import { settle } from './network'

/** Chooses a small picture for each name in the phone's open picture chooser. Without names, the user backs out of it. */
export async function choosePhotos(...names: string[]): Promise<void> {
  const input = await vi.waitUntil(() => document.querySelector('input[type=file]'))
  const files = names.map((name) => new File([name], name, { type: 'image/png' }))
  Object.defineProperty(input, 'files', { value: files })
  input.dispatchEvent(new Event(files.length ? 'change' : 'cancel'))
  await settle()
}
