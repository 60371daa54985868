/** What the user does on several pages of the cloud warehouse. */
import { expect, vi } from 'vitest'
import type { Screen } from './screen'

export async function chooseSupplier(app: Screen, name: string): Promise<void> {
  await app.tap('供货商:')
  await app.tap(name)
  // The button ignores a tap that follows another one too soon.
  await vi.waitFor(async () => {
    await app.tap('确认')
    expect(app.text()).not.toContain('选择供货商')
  }, 3000)
}

export async function changeSite(app: Screen, name: string): Promise<string> {
  await app.tapInTurn('所属站点:', name, '确定')
  return app.answer()
}
