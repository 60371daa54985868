/** The user's part in the phone's picture chooser. */
import { vi } from 'vitest'
import { settle } from './network'

/** Answers the open chooser with a small picture for each name; without a name it is left. */
export async function choosePhotos(...names: string[]): Promise<void> {
  const input = await vi.waitUntil(() => document.querySelector('input[type=file]'))
  const files = names.map((name) => new File([name], name, { type: 'image/png' }))
  Object.defineProperty(input, 'files', { value: files })
  input.dispatchEvent(new Event(files.length ? 'change' : 'cancel'))
  await settle()
}
