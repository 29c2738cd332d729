/*
 * Checks the support screen's controller against a scripted backend, from a question handed over
 * in the screen's params to the chat button. Faults and data are set before the controller is
 * built, because its constructor already starts to ask.
 */
import { expect, test, vi } from 'vitest'
import { startSignedIn } from '../../../testing/phone'
import { visit } from '../../../testing/visit'
import { SupportCtrl } from './SupportCtrl'

test('a question stands in the messenger at once, though the answers to others are missing', async () => {
  const { backend, services, supportChat } = await startSignedIn()
  backend.faults.set('/faq/list', { kind: 'offline' })
  const preFillMessage = 'Hi! I need help'
  const ctrl = new SupportCtrl(services, await visit(services, 'app.support', { preFillMessage }))
  await vi.waitFor(() => expect(supportChat.composed).toEqual([preFillMessage]))
  await vi.waitFor(() => expect(ctrl.faqs.trouble).not.toBeNull())
})

test.each([
  ['nobody knows', { kind: 'offline' }, false, 'earlier messages'],
  ['there are some', null, true, 'earlier messages'],
  ['there are none', null, false, ''],
] as const)('the chat shows earlier messages unless there are none: %s', async (_case, fault, has, shown) => {
  const { backend, services, supportChat } = await startSignedIn()
  if (fault) backend.faults.set('/customer/hasRecentConversations', fault)
  if (has) backend.site.conversations.add('Noonling101Building1')
  const ctrl = new SupportCtrl(services, await visit(services, 'app.support'))
  // Asks again to give the controller's own question from its constructor time to settle. Until
  // then `openChat` assumes earlier messages, and the row without any would fail.
  await services.supportChat.hasPreviousMessages().catch(() => {})
  await ctrl.openChat()
  expect(supportChat.composed).toEqual([shown])
})
