import { expect, test } from 'vitest'
import { buildQuery, parseQuery, splitAddress } from './query'

test.each([
  '100%',
  'a&b=c',
  '#top',
  '1+1 = 2',
  '{"id":[1,"二"]}',
  'https://a.example/x?y=1&z=%20#q',
  '',
  '😀',
])('the value %j survives escaping', (value) => {
  expect(parseQuery(buildQuery({ value, other: 1 }))).toEqual({ value, other: '1' })
})

test.each([
  ['a=1+1&b=100%&c=%E5%A5%B3', { a: '1+1', b: '100%', c: '女' }],
  ['url=x=y&&flag', { url: 'x=y', flag: '' }],
  ['', {}],
])('the text %j is read without an error', (text, query) => {
  expect(parseQuery(text)).toEqual(query)
})

test('missing values are left out, and half an emoji does no harm', () => {
  expect(buildQuery({ a: undefined, b: null, c: false, d: 0 })).toBe('c=false&d=0')
  expect(parseQuery(buildQuery({ name: '店\uD83D' }))).toEqual({ name: '店\uFFFD' })
})

test('only the first "?" ends the route', () => {
  expect(splitAddress('/pages/a/a?b=c?d')).toEqual({ route: 'pages/a/a', query: 'b=c?d' })
})
