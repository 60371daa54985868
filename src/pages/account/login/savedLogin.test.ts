import { beforeEach, expect, test, vi } from 'vitest'
import { storage } from '@/platform'
import { savedLogin } from './savedLogin'

const KEY = 'storageKey__Tolvo_password'

const vault = vi.hoisted(() => new Map<string, string>())
vi.mock('@/platform', async (original) => ({
  ...(await original<object>()),
  secrets: {
    get: async (name: string) => vault.get(name) ?? '',
    set: async (name: string, value: string) => void vault.set(name, value),
    remove: async (name: string) => void vault.delete(name),
  },
}))

beforeEach(() => {
  vault.clear()
  for (const key of storage.keys()) storage.remove(key)
})

test('the password is kept in the secret store until a login without "save password"', async () => {
  savedLogin.save('13800138000', 1, 'a123456')
  expect(await savedLogin.getPassword()).toBe('a123456')
  expect(storage.keys().map((key) => storage.get(key))).toEqual(['13800138000', 1])
  savedLogin.save('13800138000', 0, '')
  expect(await savedLogin.getPassword()).toBe('')
})

test('a password that an old version stored unencrypted moves to the secret store', async () => {
  storage.set(KEY, 'old123')
  expect(await savedLogin.getPassword()).toBe('old123')
  expect(storage.keys()).not.toContain(KEY)
  expect(vault.get(KEY)).toBe('old123')
})
