export type ChoiceValue = string | number | boolean

export interface Choice<Value extends ChoiceValue = ChoiceValue> {
  value: Value
  label: string
  /** A few words after the label: a price, or why the choice is not available. */
  note?: string
  disabled?: boolean
}

/** Choices may be given as plain texts, which are both value and label. */
export const toChoices = (options: readonly (Choice | string)[]): Choice[] =>
  options.map((option) => (typeof option === 'string' ? { value: option, label: option } : option))
