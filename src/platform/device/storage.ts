import { Capacitor } from '@capacitor/core'
import { Preferences } from '@capacitor/preferences'

/** Where texts are kept. `write` without a text removes the key; it settles when the device has taken the change. */
export interface TextKeeper {
  load(): Promise<[key: string, text: string][]>
  read?(key: string): string | null
  keys?(): string[]
  write(key: string, text?: string): Promise<void>
}

const phoneKeeper: TextKeeper = {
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

/** A browser's own store answers at once, so it is read directly: other tabs change it too. */
const browserKeeper = (store: Storage): TextKeeper => ({
  load: async () => [],
  read: (key) => store.getItem(key),
  keys: () => Object.keys(store),
  async write(key, text) {
    if (text === undefined) store.removeItem(key)
    else store.setItem(key, text)
  },
})

const memoryKeeper: TextKeeper = { load: async () => [], write: async () => {} }

const findKeeper = (): TextKeeper => {
  if (Capacitor.isNativePlatform()) return phoneKeeper
  try {
    return typeof window === 'undefined' ? memoryKeeper : browserKeeper(window.localStorage)
  } catch {
    return memoryKeeper // a browser that keeps nothing for this page
  }
}

const read = (text: string): unknown => {
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}

export const makeStorage = (keeper: TextKeeper) => {
  /** What the keeper can't answer at once: everything on a phone, only refused writes in a browser. */
  const texts = new Map<string, string>()
  const changed = new Set<string>()
  let last: Promise<unknown> = Promise.resolve()

  const ready = keeper.load().then((found) => {
    for (const [key, text] of found) if (!changed.has(key)) texts.set(key, text)
  })

  const write = (key: string, text?: string): Promise<void> => {
    changed.add(key)
    if (text === undefined) texts.delete(key)
    else texts.set(key, text)
    if (keeper.read) {
      return keeper.write(key, text).then(() => {
        if (texts.get(key) === text) texts.delete(key)
      })
    }
    const done = last.then(() => keeper.write(key, text))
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
    /** Settles when everything kept is at hand: wait for it before the app mounts. */
    ready,
    /** A copy of the value; undefined when there is none. */
    get<T = unknown>(key: string): T | undefined {
      const text = texts.get(key) ?? keeper.read?.(key) ?? undefined
      return text === undefined ? undefined : (read(text) as T)
    },
    set(key: string, value: unknown): void {
      setAsync(key, value).catch(report)
    },
    /** Rejects when the device could not take the value. */
    setAsync,
    remove(key: string): void {
      removeAsync(key).catch(report)
    },
    removeAsync,
    keys: (): string[] => [...new Set([...(keeper.keys?.() ?? []), ...texts.keys()])],
  }
}

export const storage = makeStorage(findKeeper())
