/** Name and payload of every app-wide event. The app adds its own, with `declare module '@/platform'`. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface AppEvents {}

export type AppEventName = keyof AppEvents
export type AppEventListener<Name extends AppEventName> = (value: AppEvents[Name]) => void

/** A payload that may be nothing can be left out. */
type Payload<Value> = undefined extends Value ? [value?: Value] : [value: Value]

interface Entry {
  listener: (value: never) => void
  once: boolean
}

/** Listeners run at once, in the order in which they were added. */
export function createEvents<Events>() {
  type Listener<Name extends keyof Events> = (value: Events[Name]) => void

  const entries = new Map<keyof Events, Entry[]>()
  const of = (name: keyof Events) => entries.get(name) ?? []

  function add(name: keyof Events, listener: Entry['listener'], once: boolean): () => void {
    const entry = { listener, once }
    entries.set(name, [...of(name), entry])
    return () => drop(name, entry)
  }

  const drop = (name: keyof Events, entry?: Entry) =>
    entries.set(
      name,
      of(name).filter((other) => other !== entry),
    )

  return {
    /** Gives back a function that takes this listener off again. */
    on: <Name extends keyof Events>(name: Name, listener: Listener<Name>) => add(name, listener, false),

    once: <Name extends keyof Events>(name: Name, listener: Listener<Name>) => add(name, listener, true),

    /** Takes off one listener, never all of a name. */
    off<Name extends keyof Events>(name: Name, listener: Listener<Name>): void {
      drop(
        name,
        of(name).find((entry) => entry.listener === listener),
      )
    },

    emit<Name extends keyof Events>(name: Name, ...[value]: Payload<Events[Name]>): void {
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
}

export const appEvents = createEvents<AppEvents>()
