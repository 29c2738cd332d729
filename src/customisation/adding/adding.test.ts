import { expect, it } from 'vitest'
import { itemNamed } from '../../../backend/site/offers'
import { links, sampleGroups, sampleItem } from '../../../testing/menu'
import { startSignedIn } from '../../../testing/phone'
import { setupMenuItemData, type ItemStart } from '../../catalogue/items/menuItemData'
import type { MenuItem, Received } from '../../catalogue/records/menu'
import { Lifetime } from '../../foundation/screens/Lifetime'
import { itemPolicies } from '../itemPolicy'
import { refusalOf, type Circumstances } from './checks'
import { ItemAdding } from './ItemAdding'

const groups = sampleGroups({
  id: 2,
  name: 'Syrup',
  minLimit: 2,
  maxLimit: 3,
  modifiers: [{ id: 21, name: 'Vanilla', defaultQuantity: 1 }],
})
const around: Circumstances = {
  inCart: 3,
  dailyLimit: null,
  isOnMenu: true,
  isComingSoon: false,
  isOutOfReach: false,
  shelf: 'offered',
}
const inPounds = { priceByWeight: true, menuItemLevels: [{ price: 100, netWeightUnit: 'lb' }] }
const twoSizes = { menuItemLevels: [{ name: 'Regular' }, { name: 'Large' }] }
const request = { hasHospitalityRequestsEnabled: true }

it.each<[string, Received<MenuItem>, ItemStart, Partial<Circumstances>, string | null, object?]>([
  ['nothing wrong', { maxQuantity: 4 }, {}, {}, null],
  ['no size', twoSizes, {}, {}, 'choices'],
  ['the size sold out', { menuItemLevels: [{ hidden: true }] }, { levelId: 1 }, {}, 'soldOut'],
  ['gone from the menu', {}, {}, { isOnMenu: false }, 'menu', { items: 'Dish' }],
  ['too few', { minQuantity: 9 }, { selectedQuantity: 5 }, {}, 'minimum'],
  ['too many with the basket', { maxQuantity: 4 }, { selectedQuantity: 2 }, {}, 'maximum', { number: 4 }],
  ['too little left', { menuItemLevels: [{ inventoryLevel: 3 }] }, {}, {}, 'stock', { number: 3 }],
  ['no more today', {}, {}, { dailyLimit: { max: 3, taken: 3 } }, 'dailyLimit'],
  ['255 letters', {}, { menuItemInstructions: ` ${'x'.repeat(255)} ` }, {}, null],
  ['256 letters', {}, { menuItemInstructions: 'x'.repeat(256) }, {}, 'tooLong', { max: 255 }],
  ['one letter', request, { menuItemInstructions: ' x ' }, {}, 'tooShort', { min: 2 }],
  ['one of two syrups', links([], [2]), {}, {}, 'tooFew', { minimum_quantity: 2, maximum_quantity: 3 }],
  ['a store that opens later', {}, {}, { isComingSoon: true }, 'comingSoon'],
  ['a store that brings nothing', {}, {}, { isOutOfReach: true }, 'outOfReach'],
  ['no weight', inPounds, {}, {}, 'unweighed'],
  ['a plate without food', inPounds, { weightInGrams: -454 }, {}, 'misweighed', { weight: '-1 lb' }],
])('%s', (_what, item, start, circumstances, check, values = {}) => {
  const data = setupMenuItemData(sampleItem({ menuItemLevels: [{}], ...item }), null, groups, start)
  const refusal = refusalOf(data, { ...around, ...circumstances }, itemPolicies.store.checks)
  expect(refusal?.check ?? null).toBe(check)
  expect(refusal?.values ?? {}).toMatchObject(values)
})

it('warns nobody of a harmless dish because the allergens of its store are still on their way', async () => {
  const { backend, services, shown } = await startSignedIn('session-of-maya')
  const { cart, items, menus, stores } = services
  const storeId = 12
  backend.faults.set('/nutrition/allergensV2', { kind: 'late', milliseconds: 300 })
  await Promise.all([stores.list(), menus.download(storeId)])
  cart.fillCart({ storeId })
  const { id } = itemNamed(backend.site.menus, storeId, 'Flat white')
  const coffee = items.setupMenuItemData(menus.getMenuItem(id)!, storeId)
  expect(items.allergicTo(coffee)).toBe(true)
  expect(await new ItemAdding(services, new Lifetime(), itemPolicies.store, storeId).add(coffee)).toBe(
    'added',
  )
  expect(shown).toEqual([])
})
