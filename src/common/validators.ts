const mobile = /^1[3-9]\d{9}$/
const email = /^[\w.%+-]+@[A-Za-z\d](?:[A-Za-z\d-]*[A-Za-z\d])?(?:\.[A-Za-z\d-]+)*\.[A-Za-z]{2,}$/
const amount = /^(?:0|[1-9]\d*|[1-9]\d{0,2}(?:,\d{3})+)(?:\.\d{1,2})?$/

const passes =
  (pattern: RegExp) =>
  (value: unknown): boolean =>
    pattern.test(String(value ?? ''))

/** A mobile number of mainland China: 11 digits. */
export const isMobile = passes(mobile)
export const isEmail = passes(email)
/** An amount in yuan with at most two decimals. */
export const isAmount = passes(amount)
/** Login passwords have at least 6 characters. */
export const isPassword = (text: string): boolean => text.length >= 6
