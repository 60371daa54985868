import { showToast } from '@/platform'

// Toasts stay when their page closes. The loading mask belongs to its page: `showLoading` of `usePage`.

export const showMessage = (text: string): void => showToast(text)
export const showSuccess = (text: string): void =>
  showToast(text, { icon: '/static/common/toast_success.png' })
export const showError = (text: string): void => showToast(text, { icon: '/static/common/toast_error.png' })
