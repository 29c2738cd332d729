import { expect, test } from 'vitest'
import { AccountChanged, ifRefused } from './AccountChanged'

test.each([
  ['a refusal', { message: 'no' }, []],
  ['a change of account, which leaves the next customer’s', new AccountChanged(), ['4711']],
])('a service forgets its list after %s', async (_case, refusal, left) => {
  let favourites = ['4711']
  const answer = ifRefused(Promise.reject(refusal), () => (favourites = []))
  await expect(answer).rejects.toBe(refusal)
  expect(favourites).toEqual(left)
})
