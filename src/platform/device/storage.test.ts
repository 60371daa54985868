import { describe, expect, it } from 'vitest'
import { makeStorage, type TextKeeper } from './storage'

/** A phone's store: slow, and the later write may be the quicker one. */
const slowKeeper = (kept: Record<string, string> = {}) => {
  const written = new Map(Object.entries(kept))
  const times = [20, 1, 5, 1]
  const keeper: TextKeeper = {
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
  return { keeper, written }
}

describe('storage of a phone', () => {
  it('answers at once and writes in the order in which it was told', async () => {
    const { keeper, written } = slowKeeper()
    const storage = makeStorage(keeper)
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

  it('gives what was kept, but never over a newer value', async () => {
    const storage = makeStorage(slowKeeper({ old: '{"a":1}', both: '"kept"', broken: '{' }).keeper)
    storage.set('both', 'new')
    await storage.ready
    expect([storage.get('old'), storage.get('both'), storage.get('broken')]).toEqual([
      { a: 1 },
      'new',
      undefined,
    ])
    expect(storage.keys().sort()).toEqual(['both', 'broken', 'old'])
  })

  it('hands out copies', () => {
    const storage = makeStorage(slowKeeper().keeper)
    const goods = { sku: ['red'] }
    storage.set('goods', goods)
    goods.sku.push('blue')
    storage.get<typeof goods>('goods')?.sku.push('green')
    expect(storage.get('goods')).toEqual({ sku: ['red'] })
  })

  it('tells a refused write and goes on with the next', async () => {
    const { keeper, written } = slowKeeper()
    const storage = makeStorage(keeper)
    await expect(storage.setAsync('big', 'x'.repeat(200))).rejects.toThrow('full')
    await storage.setAsync('small', 1)
    expect([...written.keys()]).toEqual(['small'])
  })
})

it('in a browser, a refused write still reaches the next page, and other tabs are heard', async () => {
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
