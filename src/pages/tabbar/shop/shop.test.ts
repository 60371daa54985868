// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { appEvents } from '@/platform'
import { $user } from '@/project/user'
import { openApp, server } from '@/testing/app'

/** Draws only the current page. */
vi.mock('@/platform/controls/ph-pager.vue', () => ({
  default: { props: ['index', 'count'], template: '<div :key="index"><slot :index="index" /></div>' },
}))

const [MARKET, SHOPS] = ['/pages/tabbar/shop/shop', 'getShopList'] as const
const requestedSites = () => server.requests(SHOPS).map(({ headers }) => headers.site)

// The sort is changed on the first site only, so the request for 杭州 carries an empty sort again.
test('each site keeps its sort and rows when sites are reordered, and the first replaces one that is removed', async () => {
  const app = await openApp(MARKET)
  await app.tap('按默认排序')
  await app.tap('按排名排序')
  await app.tap('确定')
  const names = app.texts('.shop-name')
  await app.tap('杭州')
  expect(app.sent(SHOPS).map(({ sort }) => sort)).toEqual(['', 'scope_sortBYasc', ''])

  // The skipped second site is the one being shown, so the next event removes the current site.
  const [www, , pn] = $user.getSites()!
  appEvents.emit('updateSites', [www, pn])
  await app.settle()
  expect($user.currentSite()?.site_code).toBe('www')
  appEvents.emit('updateSites', [pn, www])
  await app.settle()
  expect(app.texts('.site-shops_menu')[0]).toContain('按排名排序')
  expect(app.texts('.shop-name')).toEqual(names)
  // Still the three requests from before the events: neither the removal nor the new order loaded
  // a list again.
  expect(requestedSites()).toEqual(['www', 'www', 'hz'])
})

// The first request for tags is refused without a toast. Confirming the filter reloads the stalls,
// which asks for the tags a second time.
test('tags that failed to load are loaded with the next reload, and all sites share the filter sheet', async () => {
  server.refuse('getSellerTagList', { msg: '忙' })
  const app = await openApp(MARKET)
  await app.tap('筛选')
  await app.tap('独家档口')
  await app.tap('确定')
  expect([app.sent('getSellerTagList').length, app.toasts()]).toEqual([2, []])
  await app.tap('杭州')
  // Another site's list starts without the filter. The shared sheet still holds the choice,
  // though, so confirming it there applies `is_only` to this site too.
  expect(app.sent(SHOPS).at(-1)).not.toHaveProperty('is_only')
  await app.tap('筛选')
  await app.tap('确定')
  expect(app.sent(SHOPS).at(-1)).toMatchObject({ is_only: '1', is_new: '', seller_print_type: '' })
})
