/*
 * Checks through write(), which identifies the person before it opens the message, whom the
 * messenger is told about with and without an account.
 */
import { expect, test } from 'vitest'
import { startPhone, startSignedIn } from '../../testing/phone'

test('the support knows who writes, and from where', async () => {
  const { services, supportChat } = await startSignedIn()
  await services.supportChat.write('Hello')
  expect(supportChat.composed).toEqual(['Hello'])
  // The userId joins partner, customer id and building: Noonling, 101 and Building1.
  expect(supportChat.user).toEqual({
    userId: 'Noonling101Building1',
    name: 'Customer 101',
    customer: '101',
    partner: 'Noonling',
    buildingId: 1,
    language: 'en',
  })
})

test('without an account it knows the phone', async () => {
  const { services, supportChat } = await startPhone()
  await services.supportChat.write()
  expect(supportChat.user).toMatchObject({ userId: 'Noonling_a-phone', customer: 'a-phone' })
})
