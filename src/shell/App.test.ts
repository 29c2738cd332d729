// @vitest-environment jsdom
import { createApp, h, nextTick } from 'vue'
import { expect, test } from 'vitest'
import { startPhone } from '../../testing/phone'
import { servicesKey } from '../foundation/screens/screen'
import App from './App.vue'

test('screens are built anew on each visit; a kept one comes back as it was left, for the same person and purpose', async () => {
  const { screens, services } = await startPhone()
  const { events, navigation } = services
  let built = 0
  screens['app.perks'] = screens['app.suggested-items'] = {
    setup: () => {
      const number = ++built
      return () => h('p', number)
    },
  }
  const page = document.createElement('div')
  createApp(App).provide(servicesKey, services).mount(page)
  const shown = async (name: 'app.perks' | 'app.suggested-items', selectedDate = 1) => {
    if (name === 'app.perks') await navigation.go(name)
    else await navigation.go(name, { storeId: 1, selectedDate })
    await nextTick()
    return page.querySelector('main p')?.textContent
  }

  const first = await shown('app.suggested-items')
  const perks = await shown('app.perks')
  expect(await shown('app.suggested-items')).toBe(first)
  expect(await shown('app.perks')).not.toBe(perks)
  expect(await shown('app.suggested-items', 2)).not.toBe(first)
  await shown('app.perks')
  events.emit('userLogOut')
  expect(await shown('app.suggested-items')).not.toBe(first)
})
