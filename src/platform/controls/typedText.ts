export type InputType = 'text' | 'number' | 'decimal' | 'phone' | 'email' | 'password' | 'search' | 'textarea'

const asDecimal = (text: string): string => {
  const [whole, ...rest] = text
    .replace(/。/g, '.')
    .replace(/[^\d.]/g, '')
    .split('.')
  return rest.length ? `${whole}.${rest.join('')}` : whole
}

/** Removes from a typed or pasted text what doesn't belong in a field of this type. */
export const fitText = (text: string, type: InputType, maxLength = Infinity): string => {
  let fitting = text
  if (type === 'number') fitting = text.normalize('NFKC').replace(/\D/g, '')
  if (type === 'decimal') fitting = asDecimal(text.normalize('NFKC'))
  // Keyboards add a blank after a suggested address.
  if (type === 'email') fitting = text.trim()
  return fitting.length > maxLength ? fitting.slice(0, maxLength) : fitting
}
