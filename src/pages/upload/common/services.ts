import type { ServiceOption } from '@/project/records/upload'

/** A service that starts at `value`. `choices` are its values by their titles, in the picker's order. */
export const serviceOption = <Value>(value: Value, choices: Record<string, Value>): ServiceOption<Value> => ({
  value,
  options: Object.entries(choices).map(([title, value]) => ({ title, value })),
})
