// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { defineComponent, h, ref } from 'vue'
import { openApp, takeConsoleErrors } from '@/testing/app'
import { usePageContext } from './usePageContext'

/** A page that draws its header itself: the frame adds no title bar. */
const ROUTE = 'pages/common/changeSites/changeSites'

test.each(['setup', 'render', 'a later render'])(
  'the failure panel replaces a page that throws in %s, with a back button and no mask',
  async (when) => {
    const title = ref(when === 'a later render' ? '衬衫' : (null as unknown as string))
    const Title = defineComponent(() => {
      if (when === 'setup') title.value.trim()
      return () => h('h2', title.value.trim())
    })
    const view = defineComponent(() => {
      const page = usePageContext()
      if (title.value !== '裙子') page.showLoading()
      return () => h('div', [h(Title), h('button', '购买')])
    })
    const app = await openApp(`/${ROUTE}`, { views: { [ROUTE]: view } })
    title.value = null as unknown as string
    await app.settle()
    expect([app.text().includes('购买'), app.isMasked()]).toEqual([false, false])
    expect(app.texts('.title-bar-back')).toHaveLength(1)
    expect(takeConsoleErrors().join()).toContain('trim')

    title.value = '裙子'
    await app.tap('重新刷新')
    expect(app.text()).toBe('裙子购买')
  },
)
