import { config } from '@/common/config'
import { utils } from '@/common/utils'
import { storage } from '@/platform'
import { $user } from '@/project/user'

/** The names of the mobile types: 0 domestic, 1 international. */
export const mobileTypes = ['国内', '国际'] as const

interface OwnMobile {
  mobile: string
  /** The mobile type chosen at the last login. */
  mobileType: number
  /** The number with its middle hidden: "(国内)138****8000". */
  mobileOmit: string
}

/** Hides the middle of a number: "138****8000". */
export const maskMobile = (mobile: string): string => utils.replacestring(mobile, '****', 3, 6)

/** The mobile number of the user's account. */
export function ownMobile(): OwnMobile {
  const mobile = $user.getUser()?.mobile ?? ''
  const mobileType = Number(storage.get(config.loginMobileKey)) || 0
  const name = mobileTypes[mobileType] ?? mobileTypes[0]
  return { mobile, mobileType, mobileOmit: `(${name})${maskMobile(mobile)}` }
}
