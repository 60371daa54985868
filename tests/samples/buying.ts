/*
 * Puts two order numbers and one amount, 186.5, in the user store for the payment page.
 */
import type { Samples } from '../sweep/samples'

export default {
  'pages/order/payOrder/payOrder': {
    prepare: async ({ $user }) => {
      await $user.savePaymentOrderContent(['861204573920181001', '861204573920181002'], 186.5)
    },
  },
} satisfies Samples
