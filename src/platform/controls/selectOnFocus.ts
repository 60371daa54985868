/** To be called on `focus`. Selects the field's text, so that typing replaces it. Later taps place the cursor. */
export function selectOnFocus(field: HTMLInputElement): void {
  // On iPhones, `select()` may show no selection.
  const select = (): void => field.setSelectionRange(0, field.value.length)
  select()
  // A tap places the cursor after the focus, but before its click.
  field.addEventListener('click', select, { once: true })
  field.addEventListener('input', () => field.removeEventListener('click', select), { once: true })
}
