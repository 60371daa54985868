import { vi } from 'vitest'

/** By default Vitest waits only one second, too short on a busy machine. */
const longer = { timeout: 15_000 }
const { waitFor, waitUntil } = vi
vi.waitFor = (callback, options = longer) => waitFor(callback, options)
vi.waitUntil = (callback, options = longer) => waitUntil(callback, options)
