import { openDeviceSheet } from './openDeviceSheet'

/** Resolves with the index of the chosen entry, or with undefined if the user backs out. */
export const chooseEntry = (entries: string[], title?: string): Promise<number | undefined> =>
  openDeviceSheet<number>(() => import('./ChoiceSheet.vue'), { entries, title })
