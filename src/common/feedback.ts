import { hideMask, hideToast, showMask, showToast } from '@/platform'

const TOAST_MS = 1500
const MASK_MS = 25000

// The timers run on whatever shows later: an earlier call may close a later toast or mask.
const toast = (text: string, icon?: string): void => {
  showToast(text, icon ? { icon } : undefined)
  setTimeout(hideToast, TOAST_MS)
}

export const showMessage = (text: string): void => toast(text)
export const showSuccess = (text: string): void => toast(text, '/static/common/toast_success.png')
export const showError = (text: string): void => toast(text, '/static/common/toast_error.png')

/** Blocks touches until `hideLoading`, 25 seconds at most. */
export const showLoading = (title = ''): void => {
  showMask(title)
  setTimeout(hideMask, MASK_MS)
}

export const hideLoading = (): void => hideMask()
