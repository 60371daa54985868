import { vi } from 'vitest'

/** What tests wait for may take longer than the usual second on a busy machine. */
const patience = { timeout: 15_000 }
const { waitFor, waitUntil } = vi
vi.waitFor = (callback, options = patience) => waitFor(callback, options)
vi.waitUntil = (callback, options = patience) => waitUntil(callback, options)
