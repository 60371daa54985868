// @vitest-environment jsdom
import { mount, type VueWrapper } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { h } from 'vue'
import type { SiteItem } from '@/project/records/site'

const loadChatDatas = vi.hoisted(() => vi.fn())
vi.mock('@/project/api', () => ({ $api: { user: { loadChatDatas } } }))
vi.mock('@/common/system', () => ({ system: { checkAppVersion: vi.fn(), checkNotice: vi.fn() } }))
vi.mock('./components/SiteList.vue', () => {
  const feed = ({ site, show }: { site: SiteItem; show: boolean }) =>
    h('p', { class: { shown: show } }, site.site_name)
  return { default: Object.assign(feed, { props: ['site', 'show'] }) }
})
/** All pages at once. */
vi.mock('@/platform/controls/ph-pager.vue', () => ({
  default: {
    name: 'Pager',
    props: ['index', 'count'],
    emits: ['change'],
    template: '<div><slot v-for="page in count" :index="page - 1" /></div>',
  },
}))

const { appEvents, getPages, goBack, PageStack, setUpPages, startApp, storage, switchTab } =
  await import('@/platform')
const { pages, tabs } = await import('@/pages')
const { store } = await import('@/project/store')
const { $user } = await import('@/project/user')
const Home = (await import('./home.vue')).default

const [www, hz, sh] = ['www', 'hz', 'sh'].map(
  (site_code, index) => ({ id: index, site_id: index, site_code, site_name: site_code }) as SiteItem,
)
const [HOME, MARKET] = ['pages/tabbar/home/home', 'pages/tabbar/shop/shop']

let screen: VueWrapper
function open(sites: SiteItem[], current?: SiteItem): void {
  $user.saveSiteGroups([{ id: 0, site: sites }])
  $user.changeCurrentSite(current)
  startApp()
  screen = mount(PageStack, { attachTo: document.body })
  switchTab(HOME)
}
/** The market of the chosen tab, of the feed that may load, and the stored one. */
const shown = () => [
  screen.find('[aria-selected=true] .zr-tabs__label').text(),
  screen.findAll('p.shown').map((feed) => feed.text()),
  $user.currentSite()?.site_code,
]
const isShown = (code: string) => vi.waitFor(() => expect(shown()).toEqual([code, [code], code]))

beforeEach(() => {
  const Other = () => h('i')
  setUpPages({ pages, tabs, view: (route) => async () => ({ default: route === HOME ? Home : Other }) })
})
afterEach(() => {
  screen.unmount()
  for (const key of storage.keys()) storage.remove(key)
})

test('the home shows the current market, also after another page has changed it', async () => {
  open([www!, hz!, sh!], hz)
  await isShown('hz')
  switchTab(MARKET)
  await vi.waitFor(() => expect(getPages().at(-1)?.route).toBe(MARKET))
  $user.changeCurrentSite(sh)
  switchTab(HOME)
  await isShown('sh')
})

test('a finger turns to the next market; a change made by the home itself is no news', async () => {
  open([www!, hz!, sh!])
  await isShown('www')
  const pager = screen.findComponent({ name: 'Pager' })
  pager.vm.$emit('change', 1, true)
  await isShown('hz')
  // The pager passes this page on its way to the one that was chosen.
  pager.vm.$emit('change', 2, false)
  await isShown('hz')
})

test('a market that has left the list gives way to the first one', async () => {
  open([www!, hz!], sh)
  await isShown('www')
  $user.updateSites([sh!, hz!, www!])
  await isShown('www')
  $user.updateSites([hz!, sh!])
  await isShown('hz')
})

test('the message tab tells how many notices wait', async () => {
  const badge = () => screen.find('.tab-bar b')
  open([www!, hz!])
  await isShown('www')
  expect(badge().exists()).toBe(false)
  store.saveOrderNoticeCount(3)
  appEvents.emit('updateNotice')
  await vi.waitFor(() => expect(badge().text()).toBe('3'))
  store.saveOrderNoticeCount(0)
  appEvents.emit('updateNotice')
  await vi.waitFor(() => expect(badge().exists()).toBe(false))
})

test('the chats with the service are asked for once, and again after a logout', async () => {
  vi.spyOn($user, 'checkLogin').mockReturnValue(true)
  open([www!])
  const service = await vi.waitUntil(() => screen.findAll('.home_service')[0])
  const top = () => getPages().at(-1)?.route
  loadChatDatas.mockRejectedValueOnce({ status: -100, msg: '忙' })
  await service.trigger('click')
  await vi.waitFor(() => expect(document.body.textContent).toContain('忙'))
  expect(top()).toBe(HOME)

  loadChatDatas.mockResolvedValue({ data: { data: [{}, { site_info: {} }] } })
  const callsAfterVisit = async () => {
    await service.trigger('click')
    await vi.waitFor(() => expect(top()).toBe('pages/notice/customService/customService'))
    goBack()
    await vi.waitFor(() => expect(top()).toBe(HOME))
    return loadChatDatas.mock.calls.length
  }
  expect(await callsAfterVisit()).toBe(2)
  expect(await callsAfterVisit()).toBe(2)
  appEvents.emit('loginStatusUpdate_logout')
  expect(await callsAfterVisit()).toBe(3)
})
