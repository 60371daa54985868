interface Entry {
  listener: (value: never) => void
  once: boolean
}

const entries = new Map<string, Entry[]>()
const of = (name: string) => entries.get(name) ?? []

function add(name: string, listener: Entry['listener'], once: boolean): () => void {
  const entry = { listener, once }
  entries.set(name, [...of(name), entry])
  return () => drop(name, entry)
}

const drop = (name: string, entry?: Entry) =>
  entries.set(
    name,
    of(name).filter((other) => other !== entry),
  )

/** App-wide events. Listeners run at once, in the order in which they were added. */
export const appEvents = {
  /** Gives back a function that takes this listener off again. */
  on: <T = unknown>(name: string, listener: (value: T) => void): (() => void) => add(name, listener, false),

  once: <T = unknown>(name: string, listener: (value: T) => void): (() => void) => add(name, listener, true),

  /** Takes off one listener, never all of a name. */
  off<T = unknown>(name: string, listener: (value: T) => void): void {
    drop(
      name,
      of(name).find((entry) => entry.listener === listener),
    )
  },

  emit(name: string, value?: unknown): void {
    for (const entry of of(name)) {
      if (!of(name).includes(entry)) continue // taken off by a listener before it
      if (entry.once) drop(name, entry)
      try {
        entry.listener(value as never)
      } catch (fault) {
        console.error(fault)
      }
    }
  },
}
