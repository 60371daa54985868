/** The type of the temporary record in which an application is handed over. */
export const HAND_OVER = 'returnSendBack'
