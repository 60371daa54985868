/*
 * Checks the order and removal of listeners on one emitter that both tests share; each test uses
 * its own event, so they don't disturb each other.
 */
import { expect, test } from 'vitest'
import { createEvents } from './appEvents'

const appEvents = createEvents<{ count: number; login: void }>()

test('listeners are called in their order; `off` removes one, `once` is called once', () => {
  const heard: string[] = []
  const first = (value: number) => void heard.push(`first ${value}`)
  appEvents.on('count', first)
  appEvents.once('count', (value) => void heard.push(`once ${value}`))
  const offLast = appEvents.on('count', (value) => void heard.push(`last ${value}`))
  appEvents.emit('count', 1)
  appEvents.off('count', first)
  // A function that was never registered must not remove another listener: `last` still hears 2.
  appEvents.off('count', () => {})
  appEvents.emit('count', 2)
  offLast()
  appEvents.emit('count', 3)
  expect(heard).toEqual(['first 1', 'once 1', 'last 1', 'last 2'])
})

test('a listener that another one has just removed is not called', () => {
  const heard: string[] = []
  // `off` is assigned on the next line, which is early enough, since this listener runs only at
  // `emit`.
  appEvents.once('login', () => off())
  const off = appEvents.on('login', () => void heard.push('late'))
  appEvents.emit('login')
  expect(heard).toEqual([])
})
