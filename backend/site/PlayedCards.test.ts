/*
 * Checks which typed cards the played provider accepts, and that a charge runs its callback and
 * reaches the statement once.
 */
import { expect, test } from 'vitest'
import { PlayedCards } from './PlayedCards'
import { maya } from './people/maya'
import { Statement } from './Statement'

/**
 * A card that passes; each row below replaces one of its fields.
 */
const card = { number: '4000 0000 0000 1111', expiry: '08 / 39', code: '123', postcode: 'bs1' }

test.each([
  [{}, 'id'],
  [{ number: '4000' }, 'error'],
  [{ number: '4000 0000 0000 0002' }, 'error'],
  [{ expiry: '08 / 20' }, 'error'],
  [{ expiry: '13 / 39' }, 'error'],
  [{ code: '' }, 'error'],
])('a card with %o gives an %s', (typed, answer) => {
  expect(new PlayedCards(new Statement()).take({ ...card, ...typed })).toHaveProperty(answer)
})

test('money comes once, after the bank’s question if it has one', () => {
  const statement = new Statement()
  const provider = new PlayedCards(statement)
  // The ids equal the last four digits, so a token such as '0003' picks its card.
  const cards = { card: ['0003', '0004', '1111'].map((last4) => ({ id: last4, brand: 'visa', last4 })) }
  const account = { ...maya(new Date()), cards }
  let paid = 0
  const pay = (token: string) =>
    provider.charge(account, { token, amount: 500, currency: 'gbp', what: 'Lunch' }, () => (paid += 1))
  expect([pay('1111').successful, pay('0004').successful, paid]).toEqual([true, false, 1])
  // The bank's question leaves `paid` at 1; the first `confirm` raises it to 2, and the second
  // fails.
  const { payment_intent_client_secret: secret = '', requires_action } = pay('0003')
  expect([requires_action, paid]).toEqual([true, 1])
  expect(provider.confirm(secret)).toHaveProperty('id')
  expect(provider.confirm(secret)).toHaveProperty('error')
  expect(paid).toBe(2)
  // The newest payment comes first, and the refused 0004 is absent.
  expect(statement.payments.map(({ by }) => by)).toEqual(['visa 0003', 'visa 1111'])
})
