/** The title of a code in a list of options, or ''. */
export const titleOf = (list: { title: string; value: string }[], code: number) =>
  list.find(({ value }) => value === String(code))?.title ?? ''
