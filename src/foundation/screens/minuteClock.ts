import { shallowReactive } from 'vue'
import type { Services } from '../services'
import type { Lifetime } from './Lifetime'

const MINUTE = 60_000

/**
 * The time for as long as a screen is there. It moves on once a minute, and when people come back to the app: whatever
 * depends on it is made anew.
 */
export function minuteClock({ platform }: Services, life: Lifetime): { readonly now: Date } {
  const clock = shallowReactive({ now: new Date() })
  const tick = () => {
    const now = new Date()
    if (Math.floor(now.getTime() / MINUTE) !== Math.floor(clock.now.getTime() / MINUTE)) clock.now = now
  }
  life.every(MINUTE / 4, tick)
  life.onEnd(platform.lifecycle.onResume(tick))
  return clock
}
