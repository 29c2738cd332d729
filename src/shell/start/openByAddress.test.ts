import { expect, test } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { startPhone } from '../../../testing/phone'
import { openByAddress } from './openByAddress'

test.each([
  ['a member’s check-in', 'app.building-check-in', 'app.loading'],
  ['a guest’s check-in', 'app.building-check-in-guest', 'app.building-check-in-guest'],
  ['the sign-in', 'app.splash', 'app.splash'],
] as const)(
  'who reloads the page at %s comes there by way of the loading screen if it needs data',
  async (_where, name, first) => {
    const { router, services } = await startPhone()
    const page = createRouter({ history: createMemoryHistory(), routes: router.getRoutes() })
    openByAddress(services, page)
    await page.push({ name })
    expect(page.currentRoute.value.name).toBe(first)
    const { deepLinkRedirectObject } = services.pendingLink.state
    expect(deepLinkRedirectObject?.link).toBe(first === name ? undefined : name)
  },
)
