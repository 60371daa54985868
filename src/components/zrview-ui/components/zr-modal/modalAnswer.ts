/** The user's answer to a `zr-modal`. */
export interface ModalAnswer {
  /** true for the confirm button, false for the cancel button. */
  confirm: boolean
  /** Whether "don't ask again" was ticked. */
  unPrompt: boolean
}
