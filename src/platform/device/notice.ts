import { showToast } from '../feedback/notice'

/** A short notice in the system's manner, gone by itself. */
export const notice = (text: string): void => showToast(text)
