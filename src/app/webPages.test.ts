// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { config } from '@/common/config'
import { storage } from '@/platform'
import { aiPage, oldSitePage } from './webPages'

test('a login token is escaped in the address', () => {
  storage.set(config.loginInfo().token, 'a+b/c=&d#')
  for (const address of [aiPage(), oldSitePage('lease')]) expect(address).toMatch(/token=a%2Bb%2Fc%3D%26d%23/)
})
