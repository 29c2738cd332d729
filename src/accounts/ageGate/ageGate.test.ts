/*
 * Leads the age gate through its three outcomes against a test phone and its backend: nobody asks,
 * the person is old enough, or a guardian has to agree. Toasts are compared as whole lists, so an
 * extra or missing one fails the test too.
 */
import { expect, it } from 'vitest'
import { startPhone } from '../../../testing/phone'
import { visit } from '../../../testing/visit'
import { AgeGateCtrl } from './AgeGateCtrl'

async function start(requiresAgeConsent = true) {
  const phone = await startPhone()
  const { life } = await visit(phone.services, 'app.splash')
  // The gate gets the lifetime of a visited screen, because it shows failures only while that
  // screen lasts.
  const gate = new AgeGateCtrl(phone.services, life, () => requiresAgeConsent)
  const toasts = () => phone.shown.map(({ message }) => message)
  return { ...phone, gate, toasts }
}

it('lets everybody through where nobody asks', async () => {
  const { gate, toasts } = await start(false)
  expect([gate.passes(), gate.acceptedTime, toasts()]).toEqual([true, null, []])
})

it('believes those who are 16 or older', async () => {
  const { gate, toasts } = await start()
  expect(gate.passes()).toBe(false)
  const before = Date.now()
  gate.changeAgeConsent(true)
  expect(gate.passes()).toBe(true)
  expect(gate.acceptedTime).toBeGreaterThanOrEqual(before)
  expect(toasts()).toEqual(['Please accept age consent'])
})

it('needs a guardian’s code for everybody else', async () => {
  const { gate, toasts, backend, shown } = await start()
  gate.changeAgeConsent(false)
  expect(gate.passes()).toBe(false)

  gate.state.guardianEmail = 'not an address'
  await gate.submitGuardianEmail()
  backend.faults.set('/mfa/initiateMinorVerification', { kind: 'refused', status: 500 })
  gate.state.guardianEmail = 'parent@home.test'
  await gate.submitGuardianEmail()
  backend.faults.clear()
  // Two submits at the same moment must mail one code, which shows that `busy` doesn't run the
  // second beside the first.
  await Promise.all([gate.submitGuardianEmail(), gate.submitGuardianEmail()])
  expect(backend.site.mailedCodes.sent).toHaveLength(1)

  gate.state.accountTotp = 'twelve'
  await gate.submitTotp()
  // Digits pass the check in the gate, so this wrong code gets as far as the backend, unlike
  // 'twelve'.
  gate.state.accountTotp = '1'
  await gate.submitTotp()
  expect(toasts()).toEqual([
    'Age is less than 16 years',
    'Please enter a valid email address',
    'Error while generating otp',
    'Enter valid otp',
    'That code is not the right one',
  ])

  // Emptied in place, because `toasts` reads this same array. The last check then sees just what
  // the right code brings: no toast.
  shown.length = 0
  gate.state.accountTotp = backend.site.mailedCodes.sent[0]!.code
  await gate.submitTotp()
  expect([gate.passes(), toasts()]).toEqual([true, []])
})
