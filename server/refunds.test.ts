/*
 * Checks that the demo refunds cover the project's status list and agree with the refund changes
 * recorded in the demo wallet.
 */
import { expect, test } from 'vitest'
import { refundStatusList } from '../src/project/records/refund'
import { demoRefunds } from './data/afterSales/demoRefunds'
import { isPaidBack } from './data/afterSales/refund'
import { demoWallet } from './data/demoWallet'
import { walletChange } from './data/wallet'

test('the demo account has a refund request in every state, and the paid ones are in its wallet', () => {
  const refunds = demoRefunds()
  expect(new Set(refunds.map(({ status }) => String(status)))).toEqual(
    new Set(refundStatusList.map(({ value }) => value)),
  )

  const booked = demoWallet().changes.filter(({ type }) => type === walletChange.refund)
  // A paid refund without a wallet change gives `undefined` here, which doesn't equal its amount,
  // so the test fails.
  for (const { orderId, amounts } of refunds.filter(isPaidBack))
    expect(booked.find(({ oid }) => oid === orderId)?.amount).toBe(amounts.apply_refund_money)
})
