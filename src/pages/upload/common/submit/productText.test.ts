// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { open, openApp, type Screen } from '@/testing/app'
import UploadSubmit from './components/UploadSubmit.vue'
import { productText } from './productText'

/**
 * Works out the text afresh at each call, from the props of the last `UploadSubmit` in the tree
 * and for the first shop only.
 */
function shownProduct(app: Screen): string {
  const { form, steps } = app.wrapper.findAllComponents(UploadSubmit).at(-1)!.props()
  return productText({ form, steps }, form.shopList[0]!)
}

test.each([
  '/pages/upload/pdd/pdd',
  '/pages/upload/tb/tb',
  '/pages/upload/jd/jd',
  '/pages/upload/dy/dy',
  '/pages/upload/xhs/xhs',
  '/pages/upload/ks/ks',
  '/pages/upload/sph/sph',
] as const)(
  'on %s, the product is the same when the page is opened again, until the user changes it',
  async (route) => {
    const app = await openApp(route, { query: { id: 10001 } })
    const product = shownProduct(app)
    await app.back()
    await open(route, { query: { id: 10001 } })
    // The pipeline looks for this text in `sent` by plain equality, so any difference after
    // reopening would make unchanged goods count as `outdated`.
    expect(shownProduct(app)).toBe(product)
    // Two equal texts without a product in them would pass the comparison above.
    expect(JSON.parse(product)).toMatchObject({ up_data: expect.any(Object) })

    const { form } = app.wrapper.findAllComponents(UploadSubmit).at(-1)!.props()
    // Changes the form in place, so the next `shownProduct` reads the longer title.
    form.shopList[0]!.goods_title += '新款'
    expect(shownProduct(app)).not.toBe(product)
  },
)
