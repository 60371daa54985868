import { openSheet } from './sheet'

/** Lets the user choose one of the entries; backing out gives nothing. */
export const chooseEntry = (entries: string[], title?: string): Promise<number | undefined> =>
  openSheet<number>(() => import('./ChoiceSheet.vue'), { entries, title })
