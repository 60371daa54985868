import { expect, test } from 'vitest'
import { returnBadge } from './goodsBadges'

test('the badge for returns', () => {
  expect(returnBadge(0).disable).toBe(true)
  expect(returnBadge(1)).toEqual({ text: '退', disable: false, warning: true })
  expect(returnBadge(100)).toEqual({ text: '退', disable: false, warning: false })
})
