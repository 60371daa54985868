import { expect, test as base, type Locator, type Page } from '@playwright/test'
import { serveApp, type PlatformServer } from '../server/serve'

interface Fixtures {
  /** A platform server of the test's own, which also serves the built app. */
  server: PlatformServer & { address: string }
}

export const test = base.extend<Fixtures>({
  // eslint-disable-next-line no-empty-pattern -- Playwright reads the fixture's needs from it
  server: async ({}, use) => {
    const { port, server, close } = await serveApp(0)
    await use({ ...server, address: `http://localhost:${port}` })
    close()
  },
  baseURL: async ({ server }, use) => use(server.address),
})

export { expect }

/** The page on top of the stack; those beneath stay in the document. */
export const top = (page: Page): Locator => page.locator('.page:not([inert])').last()

export async function logIn(page: Page, mobile = '13800138000', password = 'a123456') {
  const form = top(page)
  await form.getByPlaceholder('请输入手机号').fill(mobile)
  await form.getByPlaceholder('请输入密码').fill(password)
  await form.getByText('我已阅读并同意').tap()
  await form.getByText('登 录').tap()
}
