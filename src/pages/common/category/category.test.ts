// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { openApp, server } from '@/testing/app'

test('if the categories fail to load, the failure panel loads them again', async () => {
  server.fail('getCateList')
  const app = await openApp('/pages/common/category/category')
  expect(app.text()).toContain('网络好像不太给力')
  await app.tap('重新加载')
  expect(app.texts('[role=tab]').length).toBeGreaterThan(1)
})
