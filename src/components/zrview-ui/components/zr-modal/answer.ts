/** What `zr-modal` was told. */
export interface ModalAnswer {
  confirm: boolean
  /** The tick stood when it was answered. */
  unPrompt: boolean
}
