import { changesBetween, partOf, type Changes, type Values } from './typedFields'

/** A part of a form that the user can change. */
export interface FormPart {
  read(): Values
  /** Puts what was typed into a form made anew. */
  enter(changes: Changes): void
}

/**
 * Tells what the user has typed into a form from what the app has filled in. `typedBefore` was typed on an earlier page of
 * the same goods, and is entered into each part as soon as that is filled in.
 */
export function useTypedParts<Name extends string>(parts: Record<Name, FormPart>, typedBefore: Changes = {}) {
  const filled: Partial<Record<Name, Values>> = {}

  return {
    /** Call it when the app has filled in a part. With `keepsKnown` it has only added something to it. */
    fill(name: Name, { keepsKnown = false } = {}): void {
      const known = (keepsKnown && filled[name]) || {}
      filled[name] = { ...parts[name].read(), ...known }
      const added = Object.entries(partOf(typedBefore, name)).filter(([key]) => !(key in known))
      if (added.length > 0) parts[name].enter(Object.fromEntries(added))
    },
    /**
     * Call it before the app sets defaults in a record of a part, and the returned function each time that it has set some.
     * `except`: the fields that have no such default. What the user had typed before stays typed.
     */
    refill(name: Name, key: string, except: string[]): () => void {
      const present = () => parts[name].read()[key] as Values
      const known = filled[name]?.[key] as Values
      const before = present()
      return () => {
        for (const [field, value] of Object.entries(present()))
          if (!except.includes(field) && before[field] === known[field]) known[field] = value
      }
    },
    typed(): Changes {
      const present = Object.entries<FormPart>(parts).map(([name, part]) => [name, part.read()])
      return changesBetween(filled, Object.fromEntries(present))
    },
    /** Call it when the user chooses another category. */
    forgetBefore(): void {
      typedBefore = {}
    },
  }
}
