// @vitest-environment jsdom
import { beforeEach, expect, test } from 'vitest'
import { addressedPage, followInBrowser } from './browserHistory'
import { getPages, goBack, openPage, openStartPage, replacePage, setUpPages, stack, switchTab } from './stack'

const view = () => async () => ({ default: {} })
const record = (route: string, ...styles: 'overlay'[]) => ({ route, title: route, styles })
const tabs = ['home', 'mine'].map((route) => ({ route, text: route, picture: '', selectedPicture: '' }))
setUpPages({
  pages: [...['start', 'home', 'mine', 'a', 'b'].map((route) => record(route)), record('modal', 'overlay')],
  tabs,
  view,
})
followInBrowser()
openStartPage()

/** jsdom needs several turns to go to another history entry. */
const settled = () => new Promise((resolve) => setTimeout(resolve, 60))
const routes = () => getPages().map(({ route }) => route)
const address = () => decodeURIComponent(location.hash)

beforeEach(async () => {
  switchTab('home')
  await settled()
})

test('the address follows the topmost page that is no overlay', async () => {
  openPage('a', { query: { text: '100% #&' } })
  openPage('modal')
  await settled()
  expect(address()).toBe('#/a?text=100% #&')
  expect(addressedPage()).toEqual({
    path: 'a',
    query: { text: '100% #&' },
    queryText: 'text=100%25%20%23%26',
  })
  replacePage('b')
  await settled()
  expect(address()).toBe('#/b')
  goBack()
  goBack()
  await settled()
  expect(address()).toBe('#/home')
  expect(history.state).toEqual({ step: 0 })
})

test("the browser's buttons go back, and forward to the page that was closed", async () => {
  openPage('a', { query: { id: 1 } })
  openPage('b')
  await settled()
  history.back()
  await settled()
  expect(routes()).toEqual(['home', 'a'])
  history.go(-1)
  await settled()
  expect(routes()).toEqual(['home'])
  history.forward()
  await settled()
  expect(getPages()[1]).toMatchObject({ route: 'a', query: { id: '1' } })
})

test('a page that keeps itself open gets its address back', async () => {
  openPage('a')
  await settled()
  stack.value.at(-1)?.hooks.backPress.push(() => true)
  history.back()
  await settled()
  expect(routes()).toEqual(['home', 'a'])
  expect(address()).toBe('#/a')
})

test('forward never opens an overlay again', async () => {
  openPage('modal')
  await settled()
  goBack()
  await settled()
  history.forward()
  await settled()
  expect(routes()).toEqual(['home'])
  expect(history.state).toEqual({ step: 0 })
})

test('going back and opening another page at once leaves no entry too many', async () => {
  openPage('a')
  openPage('b')
  await settled()
  goBack(2)
  await Promise.resolve()
  openPage('b', { query: { id: 2 } })
  await settled()
  expect(address()).toBe('#/b?id=2')
  expect(history.state).toEqual({ step: 1 })
})

test('an address typed into the running app opens on top', async () => {
  location.hash = '#/b?id=3'
  await settled()
  expect(getPages()[1]).toMatchObject({ route: 'b', query: { id: '3' } })
  expect(history.state).toEqual({ step: 1 })
})
