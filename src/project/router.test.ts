/*
 * Checks which route and query `navigateTo` hands to `openPage`, for visitors and for a logged-in
 * user. `openPage` is a spy, and the login state comes from the storage, which is emptied before
 * each test.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { asLink, storage } from '@/platform'
import { navigateTo, router } from './router'

const openPage = vi.hoisted(() => vi.fn())
// Only `openPage` is replaced, so `storage` and `asLink` work as usual. The call is moved above
// the imports, so the spy has to come from `vi.hoisted`.
vi.mock('@/platform', async (original) => ({ ...(await original<object>()), openPage }))

const logIn = () => {
  storage.set('storageKey__Tolvo_token', 'token')
  storage.set('storageKey__Tolvo_user', { id: 7, mobile: '13800138000' })
}
const opened = () => openPage.mock.calls.map(([route]) => route as string)
const LOGIN = '/pages/account/login/password'

beforeEach(() => {
  for (const key of storage.keys()) storage.remove(key)
  openPage.mockReset()
})

test('pages that need a login open the login page for visitors', () => {
  expect(navigateTo(router.ZRGoodsDetailPage, { id: 12, site: 'gz' })).toBe(true)
  expect(openPage).toHaveBeenLastCalledWith('/pages/goods/details/details', {
    query: { id: 12, site: 'gz' },
  })
  expect(navigateTo(router.ZRShopCartPage)).toBe(false)
  expect(navigateTo(undefined)).toBe(false)
  logIn()
  expect(navigateTo(router.ZRShopCartPage, asLink('a=1'))).toBe(true)
  expect(openPage).toHaveBeenLastCalledWith('/pages/shopCart/shopCart', { query: 'a=1' })
  // The visitor's attempt at the cart left one login page here, while the missing entry opened
  // nothing.
  expect(opened()).toEqual(['/pages/goods/details/details', LOGIN, '/pages/shopCart/shopCart'])
})

test('listeners for the answers of a page are passed on', () => {
  logIn()
  const events = { selectShippingAddressItem: vi.fn() }
  navigateTo(router.ZRMineShippingAddressPage, { type: 1 }, events)
  expect(openPage).toHaveBeenLastCalledWith(expect.any(String), { query: { type: 1 }, events })
})
