import type { ServiceOption } from '@/project/records/upload'

/** A service with its initial value. `choices` maps the titles in the picker to their values. */
export const serviceOption = <Value>(value: Value, choices: Record<string, Value>): ServiceOption<Value> => ({
  value,
  options: Object.entries(choices).map(([title, value]) => ({ title, value })),
})
