/*
 * Drives the controller of the suggestions screen with a signed-in phone and a demonstration
 * backend. A shared setup loads the data, fills the basket and fills the suggestions before it
 * makes the controller. The tests then follow the quantities in the basket, the list on the screen
 * and the way on to the order.
 */
import { expect, it } from 'vitest'
import { itemNamed } from '../../../backend/site/offers'
import { startBackend } from '../../../testing/backend'
import { aLine } from '../../../testing/cart'
import { settled } from '../../../testing/clock'
import { startSignedIn } from '../../../testing/phone'
import { visit } from '../../../testing/visit'
import { suggestFromCart } from '../../ordering/cart/suggestFromCart'
import { SuggestedItemsCtrl } from './SuggestedItemsCtrl'

const kitchen = 11

/** Maya, who is allergic to nuts, has a wrap in the basket. */
async function openSuggestions(isFreeIssue = false) {
  const backend = startBackend()
  const phone = await startSignedIn('session-of-maya', backend)
  const { buildings, cart, menus, navigation, nutrition, stores } = phone.services
  // These come first: the lines below change the current building and find dishes in the menu.
  await Promise.all([buildings.list(), stores.list(), menus.download(kitchen), nutrition.allergens(kitchen)])
  Object.assign(buildings.getCurrentBuilding(), { isFreeIssue })
  const levelOf = (dish: string) => itemNamed(backend.site.menus, kitchen, dish).menuItemLevels[0]!.id
  const lines = [aLine({ menuItemLevelId: levelOf('Falafel wrap'), selectedTime: 1_800_000_000_000 })]
  cart.fillCart({ storeId: kitchen, lines })
  // The controller takes its list when it is made. Were it empty then, the controller would start
  // its own restore, and the list would come later.
  suggestFromCart(phone.services)
  const screen = await visit(phone.services, 'app.suggested-items', { storeId: kitchen })
  const ctrl = new SuggestedItemsCtrl(phone.services, screen)
  // Looks in the list as it is at the time of the call, so a dish must still be on the screen.
  const item = (name: string) => ctrl.state.items.find((one) => one.name === name)!
  return { ...phone, cart, ctrl, item, place: () => navigation.current }
}

it('adds what goes well with the basket in one tap, but asks before it harms somebody', async () => {
  const { answers, cart, ctrl, item, services, shown } = await openSuggestions()
  const { suggestions } = ctrl
  expect(ctrl.state.items.map(({ name }) => name)).toEqual([
    'Apple and ginger juice',
    'Strawberry pot',
    'Oat cookie',
  ])
  expect(ctrl.atLeastOneSelected).toBe(false)

  // Answers to the allergen warning, in turn: the first add is refused and leaves the quantity at
  // 0, a later one is accepted.
  answers.push(false, true)
  await suggestions.add(item('Oat cookie'))
  expect([ctrl.quantityOf(item('Oat cookie')), shown]).toMatchObject([0, [{ title: 'Allergen Warning' }]])
  // Two adds of the cookie at the same moment count as one, while the two adds of the pot, one
  // after the other, make 2. The juice stays at 0.
  await Promise.all([suggestions.add(item('Oat cookie')), suggestions.add(item('Oat cookie'))])
  await suggestions.add(item('Strawberry pot'))
  await suggestions.add(item('Strawberry pot'))
  expect(ctrl.state.items.map((one) => ctrl.quantityOf(one))).toEqual([0, 2, 1])
  expect(cart.state.lines.at(-1)).toMatchObject({ isUpsell: true, quantity: 2, unitPrice: 240 })

  // The screen is kept: somebody may have changed the basket meanwhile.
  cart.deleteItem(cart.state.lines.at(-1)!.id)
  // The pot's line is gone and the cookie goes from 1 to 0, so nothing counts as selected, though
  // both dishes are still listed.
  ctrl.decreaseSuggestedItem(item('Oat cookie'))
  expect(ctrl.atLeastOneSelected).toBe(false)

  const { suggestedItems } = services
  suggestedItems.clear()
  const { menus, stores } = services
  // The pot is still found after the clearing, because the watcher that replaces the list runs
  // later, during `settled`.
  suggestedItems.addIfAvailable(menus.getMenuItem(item('Strawberry pot').id), stores.getStore(kitchen)!)
  await settled()
  expect(ctrl.state.items.map(({ name }) => name)).toEqual(['Strawberry pot'])
})

it.each([
  [false, 'app.store-basket'],
  [true, 'app.store-checkout'],
])('goes on to the basket; where the site pays is %s, to %s', async (isFreeIssue, name) => {
  const { cart, ctrl, place, services } = await openSuggestions(isFreeIssue)
  const chosenTime = `previousSelectedTime-${kitchen}`
  // The time is kept both on the line and in storage, and going on must remove both.
  await services.storage.setCustomData(chosenTime, 1_800_000_000_000)
  await ctrl.continueToOrder()
  await settled()
  expect(place()).toMatchObject({ name, params: { storeId: '11' } })
  expect(cart.state.lines[0]).not.toHaveProperty('selectedTime')
  expect(await services.storage.getCustomData(chosenTime)).toBeNull()
})
