import { expect, test } from 'vitest'
import { refundStatusList } from '../src/project/records/refund'
import { demoRefunds } from './data/afterSales/demoRefunds'
import { isPaidBack } from './data/afterSales/refund'
import { demoWallet } from './data/demoWallet'
import { changes } from './data/wallet'

test('the demo account has a request in every state, and its wallet got what they paid back', () => {
  const refunds = demoRefunds()
  expect(new Set(refunds.map(({ status }) => String(status)))).toEqual(
    new Set(refundStatusList.map(({ value }) => value)),
  )

  const booked = demoWallet().changes.filter(({ type }) => type === changes.refund)
  for (const { orderId, amounts } of refunds.filter(isPaidBack))
    expect(booked.find(({ oid }) => oid === orderId)?.amount).toBe(amounts.apply_refund_money)
})
