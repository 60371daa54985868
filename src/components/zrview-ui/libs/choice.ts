export type ChoiceValue = string | number | boolean

export interface Choice<Value extends ChoiceValue = ChoiceValue> {
  value: Value
  label: string
  /** A few words behind the label: a price, or why it is not available. */
  note?: string
  disabled?: boolean
}

/** A bare text is its own value. */
export const toChoices = (options: readonly (Choice | string)[]): Choice[] =>
  options.map((option) => (typeof option === 'string' ? { value: option, label: option } : option))
