import { Capacitor } from '@capacitor/core'
import { Preferences } from '@capacitor/preferences'

/** Where the device stores texts. */
export interface TextStore {
  load(): Promise<[key: string, text: string][]>
  read?(key: string): string | null
  keys?(): string[]
  /** Resolves when the text is stored. Without a text, the key is removed. */
  write(key: string, text?: string): Promise<void>
}

const phoneStore: TextStore = {
  async load() {
    const { keys } = await Preferences.keys()
    const found = await Promise.all(
      keys.map(async (key) => [key, (await Preferences.get({ key })).value] as const),
    )
    return found.flatMap(([key, text]) => (text === null ? [] : [[key, text] as [string, string]]))
  },
  write: (key, text) =>
    text === undefined ? Preferences.remove({ key }) : Preferences.set({ key, value: text }),
}

/** `localStorage` is read at each call, since other tabs may have changed it. */
const browserStore = (store: Storage): TextStore => ({
  load: async () => [],
  read: (key) => store.getItem(key),
  keys: () => Object.keys(store),
  async write(key, text) {
    if (text === undefined) store.removeItem(key)
    else store.setItem(key, text)
  },
})

const memoryStore: TextStore = { load: async () => [], write: async () => {} }

const findStore = (): TextStore => {
  if (Capacitor.isNativePlatform()) return phoneStore
  try {
    return typeof window === 'undefined' ? memoryStore : browserStore(window.localStorage)
  } catch {
    return memoryStore // the browser doesn't let this page store anything
  }
}

const parse = (text: string): unknown => {
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}

export const makeStorage = (store: TextStore) => {
  /** Values that `store.read` can't return: all values on phones; in browsers only those that could not be written. */
  const texts = new Map<string, string>()
  const changed = new Set<string>()
  let last: Promise<unknown> = Promise.resolve()

  const ready = store.load().then((found) => {
    for (const [key, text] of found) if (!changed.has(key)) texts.set(key, text)
  })

  const write = (key: string, text?: string): Promise<void> => {
    changed.add(key)
    if (text === undefined) texts.delete(key)
    else texts.set(key, text)
    if (store.read) {
      return store.write(key, text).then(() => {
        if (texts.get(key) === text) texts.delete(key)
      })
    }
    const done = last.then(() => store.write(key, text))
    last = done.catch(() => {})
    return done
  }

  const setAsync = (key: string, value: unknown): Promise<void> => {
    try {
      return write(key, JSON.stringify(value))
    } catch (error) {
      return Promise.reject(error)
    }
  }
  const removeAsync = (key: string): Promise<void> => write(key)
  const report = (error: unknown) => console.warn('storage:', error)

  return {
    /** Resolves when the stored values are loaded. The app must wait for it before it mounts. */
    ready,
    /** Returns a copy of the value, or undefined if there is none. */
    get<T = unknown>(key: string): T | undefined {
      const text = texts.get(key) ?? store.read?.(key) ?? undefined
      return text === undefined ? undefined : (parse(text) as T)
    },
    set(key: string, value: unknown): void {
      setAsync(key, value).catch(report)
    },
    /** Rejects if the value could not be stored. */
    setAsync,
    remove(key: string): void {
      removeAsync(key).catch(report)
    },
    removeAsync,
    keys: (): string[] => [...new Set([...(store.keys?.() ?? []), ...texts.keys()])],
  }
}

export const storage = makeStorage(findStore())
