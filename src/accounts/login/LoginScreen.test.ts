// @vitest-environment jsdom
import { createApp, nextTick } from 'vue'
import { expect, onTestFinished, test, vi } from 'vitest'
import { demonstrationPassword } from '../../../backend/site/accounts'
import { passTime } from '../../../testing/clock'
import { startPhone } from '../../../testing/phone'
import { servicesKey } from '../../foundation/screens/screen'
import LoginScreen from './LoginScreen.vue'

test('who waits for a sign-in hears why, and trying again sends nothing twice', async () => {
  const { backend, services } = await startPhone()
  await services.navigation.go('app.login', { email: 'maya@harbour.example' })
  const page = document.createElement('div')
  createApp(LoginScreen).provide(servicesKey, services).mount(page)
  const tap = async (words: string) => {
    const button = [...page.querySelectorAll('button')].findLast(({ textContent }) =>
      textContent.includes(words),
    )!
    button.click()
    await nextTick()
  }
  const slow = () => page.textContent.includes('Your internet connection is slow')
  const field = page.querySelector<HTMLInputElement>('[type=password]')!
  field.value = demonstrationPassword
  field.dispatchEvent(new Event('input'))

  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  onTestFinished(() => void vi.useRealTimers())
  backend.faults.set('/mfa/secureLogin', { kind: 'late', milliseconds: 15_000 })
  await tap('Log in')
  await passTime(5_000)
  expect(slow()).toBe(false)
  await passTime(1_500)
  expect(slow()).toBe(true)
  await tap('Please try again')
  expect(slow()).toBe(false)
  await passTime(6_500)
  expect(slow()).toBe(true)
  await passTime(3_000)
  expect(services.navigation.current?.name).toBe('app.loading')
  expect(backend.requestsTo('/mfa/secureLogin')).toHaveLength(1)
})
