import { expect, test } from 'vitest'
import { returnPolicy } from '@/project/records/goodsRules'
import { returnBadge } from './goodsBadges'

test('the badge for returns', () => {
  expect(returnBadge(returnPolicy.none).disable).toBe(true)
  expect(returnBadge(returnPolicy.unopened)).toEqual({ text: '退', disable: false, warning: true })
  expect(returnBadge(returnPolicy.all)).toEqual({ text: '退', disable: false, warning: false })
})
