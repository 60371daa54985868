import { describe, expect, it } from 'vitest'
import { makeStorage, type TextStore } from './storage'

/** Like a phone's store: slow, and a later write may end before an earlier one. */
const slowStore = (stored: Record<string, string> = {}) => {
  const written = new Map(Object.entries(stored))
  const times = [20, 1, 5, 1]
  const store: TextStore = {
    async load() {
      await new Promise((resolve) => setTimeout(resolve, 5))
      return [...written]
    },
    async write(key, text) {
      await new Promise((resolve) => setTimeout(resolve, times.shift() ?? 0))
      if (text === undefined) written.delete(key)
      else if (text.length > 100) throw new Error('full')
      else written.set(key, text)
    },
  }
  return { store, written }
}

describe('storage of a phone', () => {
  it('returns a new value at once, and writes all changes in their order', async () => {
    const { store, written } = slowStore()
    const storage = makeStorage(store)
    storage.set('cart', 1)
    storage.set('cart', 2)
    storage.remove('cart')
    storage.set('other', 'x')
    expect([storage.get('cart'), storage.get('other')]).toEqual([undefined, 'x'])
    await storage.setAsync('cart', 3)
    expect([...written]).toEqual([
      ['other', '"x"'],
      ['cart', '3'],
    ])
  })

  it('loads the stored values, but never over a newer one', async () => {
    const storage = makeStorage(slowStore({ old: '{"a":1}', both: '"kept"', broken: '{' }).store)
    storage.set('both', 'new')
    await storage.ready
    expect([storage.get('old'), storage.get('both'), storage.get('broken')]).toEqual([
      { a: 1 },
      'new',
      undefined,
    ])
    expect(storage.keys().sort()).toEqual(['both', 'broken', 'old'])
  })

  it('returns copies', () => {
    const storage = makeStorage(slowStore().store)
    const goods = { sku: ['red'] }
    storage.set('goods', goods)
    goods.sku.push('blue')
    storage.get<typeof goods>('goods')?.sku.push('green')
    expect(storage.get('goods')).toEqual({ sku: ['red'] })
  })

  it("rejects if a value can't be written, and goes on with the next", async () => {
    const { store, written } = slowStore()
    const storage = makeStorage(store)
    await expect(storage.setAsync('big', 'x'.repeat(200))).rejects.toThrow('full')
    await storage.setAsync('small', 1)
    expect([...written.keys()]).toEqual(['small'])
  })
})

it("in a browser, a value that can't be written is still returned, and so are changes by other tabs", async () => {
  const store = new Map<string, string>()
  const storage = makeStorage({
    load: async () => [],
    read: (key) => store.get(key) ?? null,
    keys: () => [...store.keys()],
    async write(key, text) {
      if (text === undefined) store.delete(key)
      else if (text.length > 20) throw new Error('full')
      else store.set(key, text)
    },
  })
  await storage.setAsync('order', 'old')
  await expect(storage.setAsync('order', 'new order '.repeat(5))).rejects.toThrow('full')
  expect(storage.get('order')).toBe('new order '.repeat(5))
  await storage.setAsync('order', 'short')
  store.set('order', '"by another tab"')
  expect(storage.get('order')).toBe('by another tab')
})
