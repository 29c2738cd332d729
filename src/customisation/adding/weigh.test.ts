/*
 * Takes a salad from the scanned label to the basket, with the scanner's answers prepared
 * beforehand. Labels fail at two stages: weigh itself turns down a text without a number, a number
 * above HEAVIEST and a remainder of exactly 0. The remainders of -180 g and 4,999,520 g get past
 * it and are refused later in ItemAdding.add, with the message about the container.
 */
import { expect, it } from 'vitest'
import { itemNamed } from '../../../backend/site/offers'
import { startSignedIn } from '../../../testing/phone'
import { Lifetime } from '../../foundation/screens/Lifetime'
import { itemPolicies } from '../itemPolicy'
import { ItemAdding } from './ItemAdding'

const WEAVERS = 21

/** The salad lies on a plate of 480 g. */
it.each<[string, number | null, string?]>([
  ['Weight: 0,75 kg', 270],
  ['croissant', null, 'code cannot be recognised'],
  ['5901234123457', null, 'weight you scanned is invalid: 5901234123457'],
  ['480 g', null, 'weight you scanned is invalid: 0'],
  ['0.3 kg', null, 'after deducting container weight is invalid: -0.18 kg'],
  ['5000 kg', null, 'after deducting container weight is invalid: 4999.52 kg'],
])('a salad whose label says "%s" weighs %s grams', async (code, grams, reason = '') => {
  const { answers, backend, services, shown } = await startSignedIn('session-of-noor')
  const { cart, items, menus, stores } = services
  await Promise.all([stores.list(), menus.download(WEAVERS)])
  cart.fillCart({ storeId: WEAVERS })
  const { id } = itemNamed(backend.site.menus, WEAVERS, 'Salads by weight')
  const salad = items.setupMenuItemData(menus.getMenuItem(id)!, WEAVERS)
  const adding = new ItemAdding(services, new Lifetime(), itemPolicies.store, WEAVERS)
  answers.push('Continue', { code })
  expect(await adding.add(salad)).toBe(grams ? 'added' : 'refused')
  expect(cart.state.lines.map(({ weightInGrams }) => weightInGrams)).toEqual(grams ? [grams] : [])
  // The first thing shown is left out. After it, a refusal must bring exactly one message, and a
  // success none.
  expect(shown.slice(1).map(({ message }) => message)).toEqual(
    reason ? [expect.stringContaining(reason)] : [],
  )
})
