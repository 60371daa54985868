import { config } from '@/common/config'
import { utils } from '@/common/utils'
import { storage } from '@/platform'
import { $user } from '@/project/user'

/** By mobile type: 0 domestic, 1 international. */
export const mobileTypes = ['国内', '国际'] as const

interface OwnMobile {
  mobile: string
  /** Of the last login. */
  mobileType: number
  /** What may be shown of it: "(国内)138****8000". */
  mobileOmit: string
}

/** "138****8000". */
export const maskMobile = (mobile: string): string => utils.replacestring(mobile, '****', 3, 6)

/** The number of the account. */
export function ownMobile(): OwnMobile {
  const mobile = $user.getUser()?.mobile ?? ''
  const mobileType = Number(storage.get(config.loginMobileKey)) || 0
  const name = mobileTypes[mobileType] ?? mobileTypes[0]
  return { mobile, mobileType, mobileOmit: `(${name})${maskMobile(mobile)}` }
}
