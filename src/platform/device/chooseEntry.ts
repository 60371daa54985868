import { openSheet } from '../controls/openSheet'

/** Resolves with the index of the chosen entry, or with undefined if the user backs out. */
export const chooseEntry = (entries: string[], title?: string): Promise<number | undefined> =>
  openSheet(
    () => import('./ChoiceSheet.vue'),
    (onAnswer) => ({ entries, title, onAnswer }),
  )
