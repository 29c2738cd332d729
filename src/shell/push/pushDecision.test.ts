import { expect, it } from 'vitest'
import type { PushMessage } from '../../platform/platform'
import { openedPush, receivedPush } from './pushDecision'

const buttons = (...ids: string[]): PushMessage => ({ actionButtons: ids.map((id) => ({ id })) })
const accept = 'acceptRoomSupportTicket'
const resume: PushMessage = { additionalData: { action: 'resume', tradeId: 7 } }
const chat: PushMessage = { title: 'Customer support' }
const tell = { kind: 'tell' }
const nothing = { kind: 'nothing' }
const offer = { kind: 'offerTicket', ticket: '12' }

it.each<[string, PushMessage, object]>([
  ['a ticket', buttons('later', `${accept}-12-now`), offer],
  ['a button without its ticket', buttons(`${accept}-`, `${accept}-12`), tell],
  ['an order', resume, { kind: 'offerOrder', tradeId: 7 }],
  ['an order without its number', { additionalData: { action: 'resume' } }, tell],
  ['the chat', chat, nothing],
  ['an order in the chat’s name', { ...chat, ...resume }, { kind: 'offerOrder', tradeId: 7 }],
  ['an empty message', {}, tell],
])('received while the app is open: %s', (_name, message, decision) => {
  expect(receivedPush(message)).toEqual(decision)
})

it.each<[string, PushMessage, string, object]>([
  ['the button of a ticket', {}, `${accept}-12`, { kind: 'acceptTicket', ticket: '12' }],
  ['a button without its ticket', resume, `${accept}-`, nothing],
  ['another button', resume, 'later', nothing],
  ['a message with a ticket', buttons(`${accept}-`, `${accept}-12`), '', offer],
  ['a message with other buttons', { ...resume, ...buttons('later') }, '', nothing],
  ['a message of an order', resume, '', { kind: 'offerOrder', tradeId: 7 }],
  ['a message of the chat', chat, '', nothing],
  ['any other message', { title: 'Soup’s on' }, '', tell],
])('tapped: %s', (_name, message, buttonId, decision) => {
  expect(openedPush(message, buttonId)).toEqual(decision)
})
