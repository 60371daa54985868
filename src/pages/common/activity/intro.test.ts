// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { asLink } from '@/platform'
import { openApp, server } from '@/testing/app'

test('joining, leaving and declining send the signature exactly as it is in the address', async () => {
  const app = await openApp(asLink('/pages/common/activity/intro?str=old&str=a+%2F&sign=x=='), {
    user: false,
  })
  server.refuse('outActivity', { msg: '活动已开始' })
  for (const button of ['确定报名', '取消报名', '不再参加此活动']) {
    await app.tap(button)
    await app.answer('确定')
  }
  expect(app.toasts()).toEqual(['报名成功！', '系统:活动已开始', '取消成功！'])
  expect(app.sent('noJoinActivity')).toEqual([{ id: 10, str: 'a+%2F', sign: 'x==' }])
  expect(app.text()).toContain('确定报名')
})

test('without a query nothing is loaded', async () => {
  const app = await openApp('/pages/common/activity/intro')
  expect(app.toast()).toBe('无效的跳转路径!')
  expect(app.sent('sellerActivity/getInfo')).toEqual([])
})
