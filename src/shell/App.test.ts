// @vitest-environment jsdom
import { createApp, h, nextTick, ref } from 'vue'
import { expect, test } from 'vitest'
import { startPhone } from '../../testing/phone'
import { servicesKey } from '../foundation/screens/screen'
import App from './App.vue'

function show({ services }: Awaited<ReturnType<typeof startPhone>>) {
  const page = document.createElement('div')
  const app = createApp(App).provide(servicesKey, services)
  app.config.errorHandler = () => {}
  app.mount(page)
  return page
}

test('screens are built anew on each visit; a kept one comes back as it was left, for the same person and purpose', async () => {
  const phone = await startPhone()
  const { screens } = phone
  const { events, navigation } = phone.services
  let built = 0
  screens['app.perks'] = screens['app.suggested-items'] = {
    setup: () => {
      const number = ++built
      return () => h('p', number)
    },
  }
  const page = show(phone)
  const shown = async (name: 'app.perks' | 'app.suggested-items', storeId = 1) => {
    if (name === 'app.perks') await navigation.go(name)
    else await navigation.go(name, { storeId })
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

test.each(['app.perks', 'app.suggested-items'] as const)(
  'an error while %s is drawn ends in a sentence, and the screen can be tried again',
  async (name) => {
    const phone = await startPhone()
    const record = ref<{ name: string } | null>(null)
    phone.screens[name] = () => h('section', [h('h1', record.value!.name)])
    const page = show(phone)
    const words = () => page.querySelector('main')!.textContent
    const tryAgain = () => page.querySelector<HTMLElement>('main .button')!.click()
    await phone.services.navigation.follow(name, { storeId: 1 })
    await expect.poll(words).toContain('An unknown error occurred')
    record.value = { name: 'Coffee' }
    tryAgain()
    await expect.poll(words).toBe('Coffee')
    // Later data may break the screen, too.
    record.value = null
    await expect.poll(words).toContain('An unknown error occurred')
  },
)
