import { defineComponent, h, type VNodeChild } from 'vue'
import { openApp, type Screen } from './app'

const ROUTE = 'pages/common/test/test'

/** Runs composables in the setup of a page of their own, over the home tab, and gives what they made. */
export async function inSetup<Made extends object>(
  setup: () => Made,
  draw: (made: Made) => VNodeChild = () => h('p'),
): Promise<Made & { app: Screen }> {
  let made!: Made
  const view = defineComponent(() => {
    made = setup()
    return () => draw(made)
  })
  const app = await openApp(`/${ROUTE}`, { views: { [ROUTE]: view } })
  return { ...made, app }
}
