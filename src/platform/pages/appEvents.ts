/** Names and values of the app-wide events. The app declares them with `declare module '@/platform'`. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface AppEvents {}

export type AppEventName = keyof AppEvents
export type AppEventListener<Name extends AppEventName> = (value: AppEvents[Name]) => void

/** A value that may be undefined can be left out. */
type Payload<Value> = undefined extends Value ? [value?: Value] : [value: Value]

interface Entry {
  listener: (value: never) => void
  once: boolean
}

/** `emit` calls the listeners at once, in the order in which they were added. */
export function createEvents<Events>() {
  type Listener<Name extends keyof Events> = (value: Events[Name]) => void

  const entries = new Map<keyof Events, Entry[]>()
  const entriesOf = (name: keyof Events) => entries.get(name) ?? []

  function add(name: keyof Events, listener: Entry['listener'], once: boolean): () => void {
    const entry = { listener, once }
    entries.set(name, [...entriesOf(name), entry])
    return () => remove(name, entry)
  }

  const remove = (name: keyof Events, entry?: Entry) =>
    entries.set(
      name,
      entriesOf(name).filter((other) => other !== entry),
    )

  return {
    /** Returns a function that removes the listener. */
    on: <Name extends keyof Events>(name: Name, listener: Listener<Name>) => add(name, listener, false),

    once: <Name extends keyof Events>(name: Name, listener: Listener<Name>) => add(name, listener, true),

    /** Removes this listener, never all of the event. */
    off<Name extends keyof Events>(name: Name, listener: Listener<Name>): void {
      remove(
        name,
        entriesOf(name).find((entry) => entry.listener === listener),
      )
    },

    emit<Name extends keyof Events>(name: Name, ...[value]: Payload<Events[Name]>): void {
      for (const entry of entriesOf(name)) {
        if (!entriesOf(name).includes(entry)) continue // removed by the listener before it
        if (entry.once) remove(name, entry)
        try {
          entry.listener(value as never)
        } catch (error) {
          console.error(error)
        }
      }
    },
  }
}

export const appEvents = createEvents<AppEvents>()
