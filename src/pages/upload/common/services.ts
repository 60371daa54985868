import type { ServiceOption } from '@/project/records/upload'

/** A service with its initial value. `choices` maps the titles in the picker to their values. */
export const serviceOption = <Value>(value: Value, choices: Record<string, Value>): ServiceOption<Value> => ({
  value,
  options: Object.entries(choices).map(([title, value]) => ({ title, value })),
})

/** For options that follow from rules: the user's choice applies if it is among them, or else the first option. */
export const allowedOption = <Value>({ value, options }: ServiceOption<Value>): ServiceOption<Value> => ({
  value: (options.find((option) => option.value === value) ?? options[0])?.value ?? value,
  options,
})
