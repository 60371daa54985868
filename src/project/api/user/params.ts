/** What the calls of several features share. */

/** 0 domestic, 1 international. */
export type MobileType = number
