import { config } from '@/common/config'
import { maskedMobile } from '@/components/account/mobile'
import { storage } from '@/platform'
import { $user } from '@/project/user'

/** The number of the account, and what may be shown of it. */
export function ownMobile(): { mobile: string; mobileOmit: string } {
  const mobile = $user.getUser()?.mobile ?? ''
  return { mobile, mobileOmit: maskedMobile(mobile, storage.get<number>(config.loginMobileKey) ?? 0) }
}
