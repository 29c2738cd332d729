import { vi } from 'vitest'

/** A busy machine takes seconds for what is done in milliseconds otherwise, so a test looks often and gives up late. */
const patience = { timeout: 15_000, interval: 5 }

const { waitFor } = vi
vi.waitFor = (check, options) =>
  waitFor(check, { ...patience, ...(typeof options === 'number' ? { timeout: options } : options) })
vi.setConfig({ testTimeout: 120_000, hookTimeout: 120_000, expect: { poll: patience } })
