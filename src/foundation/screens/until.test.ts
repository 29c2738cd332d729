/*
 * Calls `until` with a lifetime that has ended already and expects a promise that stays pending.
 */
import { expect, it, vi } from 'vitest'
import { Lifetime } from './Lifetime'
import { until } from './until'

it('neither ends nor fails on a screen that has gone already', async () => {
  const life = new Lifetime()
  life.end()
  const ended = vi.fn()
  until(life, () => false).then(ended, ended)
  // A timer runs after queued promise callbacks, so a settled promise would have called `ended` by
  // now.
  await new Promise((resolve) => setTimeout(resolve))
  expect(ended).not.toHaveBeenCalled()
})
