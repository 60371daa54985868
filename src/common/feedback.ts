import { showToast } from '@/platform'

// Toasts belong to no page. The loading mask does: `showLoading` of `usePage`.

export const showMessage = (text: string): void => showToast(text)
export const showSuccess = (text: string): void =>
  showToast(text, { icon: '/static/common/toast_success.png' })
export const showError = (text: string): void => showToast(text, { icon: '/static/common/toast_error.png' })
