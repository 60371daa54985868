/*
 * Checks which addresses pass `isPlatformServer`, the condition for carrying the login token.
 */
import { expect, test } from 'vitest'
import { isPlatformServer } from './servers'

// `new URL` has already turned `/api/platform/../courier` into `/api/courier`, and takes what
// stands before `@` as user info, so the host there is `other.example`.
test.each([
  ['http://localhost/api/platform/v1/getGoodsList', true],
  ['https://platform.localhost/v1', true],
  ['https://files.platform.localhost/v1', true],
  ['https://cloud.localhost/api/goods/list', true],
  ['http://localhost/api/platforms/v1', false],
  ['http://localhost/api/platform/../courier', false],
  ['https://notplatform.localhost/v1', false],
  ['https://platform.localhost.example/v1', false],
  ['https://platform.localhost@other.example/v1', false],
  ['https://other.example/platform.localhost?u=https://platform.localhost', false],
])('the login token may go to %s: %s', (address, may) => {
  expect(isPlatformServer(new URL(address))).toBe(may)
})
