import { config } from '@/common/config'
import { showModal } from '@/common/dialog'
import { showError, showMessage, showSuccess } from '@/common/feedback'
import { pay } from '@/common/pay'
import { goSetting, requestAhead, requestPermissions } from '@/common/permissions'
import { previewImage } from '@/common/previewImage'
import { color, font, image, margin, spacing } from '@/common/theme'
import { utils } from '@/common/utils'
import { usePage } from '@/composables/usePage'
import { shareOut, type ShareRecord } from '@/platform'
import { navigateTo, router } from '@/project/router'
import { $user } from '@/project/user'
import { checkAppVersion, comparionsVersionHandler, saveAppVersion } from './checkAppVersion'
import { checkNotice } from './checkNotice'
import { clearCache } from './clearCache'
import { rechargePay } from './rechargePay'

export interface ShareOptions extends ShareRecord {
  success?: () => void
  fail?: (error: unknown) => void
}

/** Shares a link to WeChat or QQ. */
function share({ success, fail, ...record }: ShareOptions): void {
  shareOut(record).then(success, fail)
}

/** The shared services by name, for templates. Scripts import what they need from its own module. */
export const $app = {
  /** Does nothing: the app writes no debug output. */
  log: (..._values: unknown[]): void => {},
  showMessage,
  showSuccess,
  showError,
  showModal,
  previewImage,
  navigateTo,
  checkLogin: $user.checkLogin,
  requestPermissions,
  requestAhead,
  goSetting,
  share,
  config,
  router,
  mixin: usePage,
  utils,
  pay,
  color,
  font,
  image,
  margin,
  spacing,
  system: {
    saveAppVersion,
    checkAppVersion,
    comparionsVersionHandler,
    clearCache,
    checkNotice,
    rechargePay,
    /** These do nothing in the app. Only a build for browsers offers the app in a banner, and detects computers. */
    appDownload: (): void => {},
    isPC: (): void => {},
  },
}
