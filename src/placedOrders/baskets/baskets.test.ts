/*
 * Runs the list of baskets on a signed-in phone with a test backend, from storage to navigation,
 * and checks knownLines apart from it with a menu made by hand. The baskets are in storage before
 * a controller exists, and each test of the list opens the screen itself, so that it can set a
 * fault in between. Pending work has to settle before the rows are read.
 */
import { expect, test, vi } from 'vitest'
import { baskets, savedBaskets } from '../../../backend/site/baskets'
import { settled } from '../../../testing/clock'
import { aTrade } from '../../../testing/orders'
import { startSignedIn } from '../../../testing/phone'
import { visit } from '../../../testing/visit'
import type { MenuItem, MenuItemLevel } from '../../catalogue/records/menu'
import type { CartLine } from '../../ordering/cart/cartLine'
import { IncompleteBasketsCtrl } from './IncompleteBasketsCtrl'
import { knownLines } from './knownLines'

async function openList() {
  const phone = await startSignedIn()
  const { backend, services } = phone
  const kept = (['lunch', 'coffee', 'dinner', 'event'] as const).flatMap((name) =>
    savedBaskets(backend.site, baskets[name]!),
  )
  // A basket that was scanned at a shelf of the same outlet.
  const scanned = savedBaskets(backend.site, { ...baskets.lunch!, orderType: 3 })
  await services.storage.setCustomData('savedCartObjects', [...kept, ...scanned])
  const open = async () => {
    const ctrl = new IncompleteBasketsCtrl(services, await visit(services, 'app.incomplete-baskets'))
    await settled()
    return ctrl
  }
  const storeIds = (ctrl: IncompleteBasketsCtrl) => ctrl.baskets.map(({ store }) => store.id)
  return { ...phone, open, storeIds }
}

test('people find what they left at this site, throw it away or order it', async () => {
  const { open, services, storeIds } = await openList()
  const ctrl = await open()
  expect(storeIds(ctrl)).toEqual([11, 12])
  const [lunch, coffee] = ctrl.baskets
  ctrl.clear(coffee!.basket)
  await vi.waitFor(() => expect(storeIds(ctrl)).toEqual([11]))
  // Only the coffee is gone: the lunch stays, and so do the three baskets that the list leaves
  // out.
  expect(services.savedBaskets.baskets).toHaveLength(4)
  // Throwing a basket away takes its dishes back out of the count: a line with quantity 2 gives a
  // change of -2.
  expect(services.quantityChanges.getQuantityChangeMap()).toMatchObject(
    coffee!.basket.cart.map(({ menuItemLevelId, quantity }) => ({
      menuItemLevelId,
      quantityChange: -quantity,
    })),
  )

  // Both calls start before either has ended, as with a double tap, yet the trail gets one entry.
  await Promise.all([ctrl.viewBasket(lunch!.basket), ctrl.viewBasket(lunch!.basket)])
  expect(services.navigation.current).toMatchObject({ name: 'app.store-basket', params: { storeId: '11' } })
  expect(services.navigation.trail.filter(({ name }) => name === 'app.store-basket')).toHaveLength(1)
  expect(services.cart.state.lines).toHaveLength(lunch!.basket.cart.length)
})

test('of two baskets at an outlet, the one opens that people choose', async () => {
  const { open, services, storeIds } = await openList()
  const ctrl = await open()
  const [{ basket }] = ctrl.baskets as [(typeof ctrl.baskets)[0]]
  const originalOrder = aTrade({ id: 5, storeId: 11 })
  // A second basket at outlet 11, under an id of its own, that changes an existing order. It gets
  // its own row instead of replacing the first.
  services.savedBaskets.keep({ ...basket, id: 'change', editOrderDetails: { originalOrder } })
  await settled()
  expect(storeIds(ctrl)).toEqual([11, 11, 12])
  // The two rows are picked before the loop, since viewing a basket brings it forward. The cart's
  // id tells them apart, which the outlet couldn't.
  for (const { basket: chosen } of [...ctrl.baskets].slice(0, 2)) {
    await ctrl.viewBasket(chosen)
    expect(services.cart.state.cartId).toBe(chosen.id)
  }
})

test('while nobody tells the outlets, nobody says that there are no baskets', async () => {
  const { backend, open, storeIds } = await openList()
  backend.faults.set('/store/listV2', { kind: 'offline' })
  const ctrl = await open()
  // The baskets are saved, but without their outlets none can be shown, so the count is undefined
  // and not 0.
  expect([ctrl.count, ctrl.trouble]).toEqual([undefined, expect.any(String)])
  backend.faults.clear()
  await ctrl.load()
  expect([storeIds(ctrl), ctrl.trouble]).toEqual([[11, 12], null])
})

test('a basket shows what the menu still has, with each choice and how many of it', () => {
  const found = { item: { name: 'Latte' } as MenuItem, level: {} as MenuItemLevel }
  // Knows level 1 only, so the second line drops out of the result.
  const menu = {
    of: ({ menuItemLevelId }: { menuItemLevelId: number }) => (menuItemLevelId === 1 ? found : null),
  }
  const names: Record<number, string> = { 5: 'Extra shot', 6: 'Oat milk' }
  // Modifier 5 is chosen twice and gets "(x2)", 6 once and gets no number, and 7 has no name and
  // is left out.
  const modifierObjects = [5, 6, 7].map((modifierId) => ({ modifierId, quantity: modifierId === 5 ? 2 : 1 }))
  const lines = [1, 2].map((menuItemLevelId) => ({ menuItemLevelId, modifierObjects }) as unknown as CartLine)
  expect(knownLines(lines, menu, (id) => names[id])).toEqual([
    { line: lines[0], ...found, options: 'Extra shot (x2), Oat milk' },
  ])
})
