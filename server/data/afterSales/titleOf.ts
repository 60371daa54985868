/** The text that a table of codes has for one of them. */
export const titleOf = (list: { title: string; value: string }[], code: number) =>
  list.find(({ value }) => value === String(code))?.title ?? ''
