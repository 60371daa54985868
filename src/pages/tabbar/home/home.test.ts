// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { h } from 'vue'
import { getPages, switchTab } from '@/platform'
import type { SiteItem } from '@/project/records/site'
import { $user } from '@/project/user'
import { logIn, openApp, server, type Screen } from '@/testing/app'

// Stands in for the goods list with one paragraph per site. Its class `shown` makes the `show`
// property visible to the tests, and no goods have to load.
vi.mock('./components/SiteList.vue', () => {
  const feed = ({ site, show }: { site: SiteItem; show: boolean }) =>
    h('p', { class: { shown: show } }, site.site_name)
  return { default: Object.assign(feed, { props: ['site', 'show'] }) }
})
/** Draws all pages at once. */
vi.mock('@/platform/controls/ph-pager.vue', () => ({
  default: {
    name: 'Pager',
    props: ['index', 'count'],
    emits: ['change'],
    template: '<div><slot v-for="page in count" :index="page - 1" /></div>',
  },
}))

/**
 * The code is also the name, so the texts of tabs and lists can be compared directly with the
 * stored site code.
 */
const [www, hz, sh] = ['www', 'hz', 'sh'].map(
  (site_code, index) => ({ id: index, site_id: index, site_code, site_name: site_code }) as SiteItem,
)
const [HOME, MARKET] = ['/pages/tabbar/home/home', '/pages/tabbar/shop/shop'] as const

let app: Screen
async function open(sites: SiteItem[], current?: SiteItem): Promise<void> {
  // Runs before the page opens, so the home tab finds the sites and the current one at its first
  // draw. Without `current` the tests expect the first site.
  const before = () => {
    $user.saveSiteGroups([{ id: 0, site: sites }])
    $user.changeCurrentSite(current)
  }
  app = await openApp(HOME, { markets: false, before })
}
const top = () => `/${getPages().at(-1)?.route}`
/** The site of the chosen tab, those whose lists may load, and the stored one. */
const shown = () => [
  app.wrapper.find('[aria-selected=true] .zr-tabs__label').text(),
  app.wrapper.findAll('p.shown').map((feed) => feed.text()),
  $user.currentSite()?.site_code,
]
/**
 * Waits until all three agree: the chosen tab, the stored site and the lists that may load, of
 * which there must be exactly one.
 */
const isShown = (code: string) => vi.waitFor(() => expect(shown()).toEqual([code, [code], code]))

test('the home tab shows the current site, also after another page has changed it', async () => {
  await open([www!, hz!, sh!], hz)
  await isShown('hz')
  switchTab(MARKET)
  await vi.waitFor(() => expect(top()).toBe(MARKET))
  // Changed while the market tab is on top, so the home tab has to notice it when it is shown
  // again.
  $user.changeCurrentSite(sh)
  switchTab(HOME)
  await isShown('sh')
})

test('a swipe changes the current site; pages that the pager only passes do not', async () => {
  await open([www!, hz!, sh!])
  await isShown('www')
  const pager = app.wrapper.findComponent({ name: 'Pager' })
  pager.vm.$emit('change', 1, true)
  await isShown('hz')
  // `false`: the pager only passes this page on its way to the chosen one.
  pager.vm.$emit('change', 2, false)
  await isShown('hz')
})

test('if the current site is removed from the list, the first one is shown', async () => {
  await open([www!, hz!], sh)
  await isShown('www')
  // "www" moves from the second place to the last but is still in the list, so it stays chosen.
  // Only its removal below makes the first site, "hz", the current one.
  $user.updateSites([sh!, hz!, www!])
  await isShown('www')
  $user.updateSites([hz!, sh!])
  await isShown('hz')
})

test('the chats with the customer service are loaded once, and again after a logout', async () => {
  const CHATS = 'getChatList'
  await open([www!])
  // Waits for the app to settle, so that the toast and the page can be checked right after the
  // tap.
  const tapService = () => app.wrapper.get('.home_service').trigger('click').then(app.settle)
  // A failed load keeps the user on the home tab and must not count as loaded.
  server.refuse(CHATS, { msg: '忙' })
  await tapService()
  expect([app.toast(), top()]).toEqual(['系统:忙', HOME])

  const callsAfterVisit = async () => {
    await tapService()
    expect(top()).toBe('/pages/notice/customService/customService')
    await app.back()
    return server.requests(CHATS).length
  }
  // The refused request and the one of this visit make 2. The next visit adds none, and the one
  // after the logout makes it 3.
  expect(await callsAfterVisit()).toBe(2)
  expect(await callsAfterVisit()).toBe(2)
  await $user.logout()
  await logIn()
  expect(await callsAfterVisit()).toBe(3)
})
