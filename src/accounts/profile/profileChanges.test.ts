import { expect, it } from 'vitest'
import { firstProblem, looksLikeEmail, withoutSaved } from './profileChanges'

it.each([
  ['maya@post.example', true],
  ['m@p.e', true],
  ['maya', false],
  ['@post.example', false],
  ['maya@', false],
  ['maya@post', false],
  ['maya@.example', false],
  ['maya@post.', false],
])('%s may become an address: %s', (text, may) => {
  expect(looksLikeEmail(text)).toBe(may)
})

it.each([
  [{}, false, undefined],
  [{ phone: '', firstName: 'Jo', lastName: 'Li', email: 'jo@li.test' }, false, undefined],
  [{ firstName: '', lastName: '' }, true, 'PLEASE_ENTER_YOUR_FIRST_NAME'],
  [{ firstName: 'Jo', lastName: '' }, true, 'PLEASE_ENTER_YOUR_LAST_NAME'],
  [{ lastName: 'L' }, false, 'PLEASE_ENTER_A_VALID_LAST_NAME_OF_AT_LEAST_TWO_LETTERS'],
  [{}, true, 'PLEASE_ENTER_A_VALID_EMAIL_ADDRESS'],
  [{ email: 'jo@li.test' }, true, 'PLEASE_ENTER_A_VALID_EMAIL_ADDRESS'],
  [{ email: '' }, false, 'PLEASE_ENTER_YOUR_EMAIL_ADDRESS'],
  [{ email: 'jo li@li.test' }, false, 'PLEASE_ENTER_A_VALID_EMAIL_ADDRESS'],
])('%j with the warning %s: %s', (changes, emailWarning, message) => {
  expect(firstProblem(changes, emailWarning)?.message).toBe(message)
})

it('keeps what was changed again while the first change was being saved', () => {
  const sent = { firstName: 'Jo', newsOptIn: true }
  expect(withoutSaved({ ...sent, firstName: 'Joan', phone: '1' }, sent)).toEqual({
    firstName: 'Joan',
    phone: '1',
  })
})
