/*
 * Pins how `config.getMobileWeb` treats relative and complete addresses.
 */
import { expect, test } from 'vitest'
import { config } from './config'

test("a path without a host is added to the mobile site's address", () => {
  const { m_url } = config.getProjectInfo().data
  expect(m_url).toMatch(/\/api\/m$/)
  // `map` also passes an index, which `getMobileWeb` ignores.
  expect(['/old/#/a?b=1', 'https://a.cn/b'].map(config.getMobileWeb)).toEqual([
    `${m_url}/old/#/a?b=1`,
    'https://a.cn/b',
  ])
})
