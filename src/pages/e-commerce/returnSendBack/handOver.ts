/** Type of the temporary record that passes an application from the list to the editor. */
export const HAND_OVER = 'returnSendBack'
