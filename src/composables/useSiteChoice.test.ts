// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { h } from 'vue'
import ZrSiteBar from '@/components/zrview-ui/components/zr-site-bar/zr-site-bar.vue'
import { stationName } from '@/project/records/site'
import { openPart } from '@/testing/part'
import { useSiteChoice, type SiteChoiceOptions } from './useSiteChoice'

const sites = [
  { id: 7, site_id: 1, site_code: 'www', site_name: '广州' },
  { id: 8, site_id: 2, site_code: 'hz', site_name: '杭州' },
]
const openBar = (options: SiteChoiceOptions) =>
  openPart(() => useSiteChoice({ sites, ...options }), { draw: (source) => h(ZrSiteBar, { source }) })

test.each<[SiteChoiceOptions, string[], object]>([
  [{ all: true }, ['全部', '广州', '杭州'], {}],
  [{}, ['广州', '杭州'], { site_id: 1 }],
  [{ initial: 'hz' }, ['广州', '杭州'], { site_id: 2 }],
  [{ initial: 'gone' }, ['广州', '杭州'], { site_id: 1 }],
  [{ all: true, sites: [sites[1]] }, [], { site_id: 2 }],
  [{ all: true, sites: [] }, [], {}],
])('the bar of %j shows %j and asks for %j', async (options, tabs, params) => {
  const { app, part } = await openBar(options)
  expect(app.texts('.zr-tabs__item')).toEqual(tabs)
  expect(part.params).toEqual(params)
})

test('onChange is called only for another site, and after params have changed', async () => {
  const change = vi.fn(() => part.params)
  const { app, part } = await openBar({ all: true, onChange: change })
  await app.tapInTurn('全部', '杭州', '杭州', '全部')
  expect(change.mock.results.map(({ value }) => value)).toEqual([{ site_id: 2 }, {}])
})

test(`a site's name ends in one "站"`, () => {
  expect(['广州', '沙河站', undefined, null].map(stationName)).toEqual(['广州站', '沙河站', '', ''])
})
