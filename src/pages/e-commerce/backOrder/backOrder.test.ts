// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { today } from '@/common/date'
import { openApp } from '@/testing/app'

const LIST = '/pages/e-commerce/backOrder/backOrder'

// One list request in all proves that the badge goes away by a change on the page, not by a new
// load.
test('an opened notice shows the site of each line, and loses its badge without a reload', async () => {
  const app = await openApp(LIST, { real: /backOrder/ })
  const marks = app.texts('.zr-tag').length
  await app.tap('查看更多', { nth: 0 })
  expect(app.text()).toMatch(/【\S+站】\s*订单号: 86120457392018\d{4}/)
  await app.back()
  expect([app.texts('.zr-tag').length, app.sent('getLackInfoList').length]).toEqual([marks - 1, 1])
})

// The first confirmation loads today in place of the empty date; the second picks today again and
// sends nothing.
test('the same day is not loaded twice', async () => {
  const app = await openApp(LIST)
  await app.tapInTurn('点击更换', '确定', '点击更换', '确定')
  expect(app.sent('getLackInfoList')).toMatchObject([{ date: '' }, { date: today() }])
})
