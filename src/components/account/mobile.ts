import { utils } from '@/common/utils'

/** By mobile type: 0 domestic, 1 international. */
export const mobileTypes = ['国内', '国际'] as const

/** "(国内)138****8000" */
export const maskedMobile = (mobile: string, mobileType: number): string =>
  `(${mobileTypes[mobileType] ?? mobileTypes[0]})${utils.replacestring(mobile, '****', 3, 6)}`
