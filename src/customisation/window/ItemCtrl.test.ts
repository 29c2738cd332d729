/*
 * Runs the controller of the item window against a started backend and a signed-in phone, without
 * mounting a window. `open` loads the menu, fills the cart's store and hands back the controller
 * with a helper that chooses by name. The tests then tap, add and compare messages, basket lines
 * and what the close callback received. `said()` gives only what was told since its last call, so
 * the order of the expectations matters.
 */
import { expect, it } from 'vitest'
import { changeMenu } from '../../../backend/site/menus'
import { itemNamed } from '../../../backend/site/offers'
import { startBackend } from '../../../testing/backend'
import { settled } from '../../../testing/clock'
import { startSignedIn } from '../../../testing/phone'
import type { MenuItemData } from '../../catalogue/items/menuItemData'
import type { MenuItem } from '../../catalogue/records/menu'
import { Lifetime } from '../../foundation/screens/Lifetime'
import { lineOf } from '../../ordering/cart/lineOf'
import { fittedToSize } from '../choosing/sizes'
import type { ItemScreen } from '../itemScreen'
import { itemPolicies, type ItemPolicy } from '../itemPolicy'
import { ItemCtrl } from './ItemCtrl'

const COFFEE = 12

/** Maya, who is allergic to nuts, looks at a coffee. */
async function open(dish: string, policy: ItemPolicy = itemPolicies.store, screen: ItemScreen = {}) {
  const backend = startBackend()
  const phone = await startSignedIn('session-of-maya', backend)
  const { cart, items, menus, nutrition, stores } = phone.services
  // The lookup of the dish below is asserted to succeed, so the menu must have arrived first.
  await Promise.all([stores.list(), menus.download(COFFEE), nutrition.allergens(COFFEE)])
  cart.fillCart({ storeId: COFFEE })
  const record = itemNamed(backend.site.menus, COFFEE, dish)
  const data = fittedToSize(items.setupMenuItemData(menus.getMenuItem(record.id)!, COFFEE))
  const answers: unknown[] = []
  const life = new Lifetime()
  const ctrl = new ItemCtrl(phone.services, life, { data, policy, screen }, (answer) => answers.push(answer))
  const sizes = data.menuItem.menuItemLevels
  // Looked up afresh for each tap, because a change puts a new data object into the state.
  const choice = (name: string) => ctrl.state.data.choices.find(({ group }) => group.name === name)!
  const choose = (group: string, modifier: string) =>
    ctrl.choose(
      choice(group),
      choice(group).modifiers.find(({ name }) => name === modifier)!,
    )
  // `phone` brings `answers` of its own, the replies queued for questions, so what the window
  // closes with goes out as `closed`.
  return { ...phone, cart, choose, closed: answers, ctrl, record, sizes }
}

/**
 * Counts modifiers, not units: two extra shots make one entry, and a modifier with a count of 0 is
 * left out.
 */
const chosenIn = ({ selectedModifiers }: MenuItemData) =>
  Object.values(selectedModifiers).flatMap((units) => Object.entries(units).filter(([, count]) => count))

it('follows every choice with its price, warns of what harms, and makes one line of two taps', async () => {
  const { answers, cart, choose, closed, ctrl, said, sizes } = await open('Cappuccino')
  await ctrl.add()
  expect([ctrl.obstacle, said()]).toEqual(['Choose size', [expect.stringMatching('You must select all')]])
  ctrl.chooseSize(sizes[1]!)
  choose('Make it yours', 'Extra shot')
  choose('Make it yours', 'Extra shot')
  choose('Choose your milk', 'Almond drink')
  ctrl.changeAmount(2)
  expect([ctrl.obstacle, ctrl.total]).toEqual(['', 2 * (360 + 100 + 30)])
  // Somebody who avoids one milk can still take another.
  answers.push(false)
  await ctrl.add()
  expect(said()).toEqual([expect.stringMatching(/^Nuts \(Almonds\), in Almond drink\nYou are allergic/)])
  // Refusing the allergen question leaves the window open with its choices, so the same dish can
  // be added below.
  expect([closed, cart.state.lines]).toEqual([[], []])
  answers.push(true)
  // The second call comes while the first is still busy and is dropped: one question, one line,
  // one close.
  await Promise.all([ctrl.add(), ctrl.add()])
  expect(said()).toHaveLength(1)
  expect(cart.state.lines).toMatchObject([{ quantity: 2, selectedItemTotalPrice: 980 }])
  expect(closed).toHaveLength(1)
})

it('leads through a dish made in steps, each of which needs its answer', async () => {
  const { choose, ctrl, said, sizes } = await open('Harbour latte')
  const { steps } = ctrl
  const names = () => steps.choices.map(({ group }) => group.name)
  steps.next()
  // With nothing chosen the step is refused with a message, and the number stays at 0.
  expect([steps.number, said().length]).toEqual([0, 1])
  ctrl.chooseSize(sizes[1]!)
  choose('Choose your roast', 'Single farm')
  expect(steps.photo).toMatch(/modifiers/)
  steps.next()
  expect([names(), steps.isLast, steps.isDone]).toEqual([['Choose your milk'], false, false])
  steps.next()
  choose('A syrup?', 'Spiced pear')
  // Step 2 is the last of three groups. Only two modifiers were tapped; the third was set without
  // a tap.
  expect([steps.isLast, chosenIn(ctrl.state.data)]).toMatchObject([true, { length: 3 }])
  steps.next()
  // Step 3 equals the number of groups: the summary, which has no choice to show and so no photo.
  expect([names(), steps.isDone, steps.photo]).toEqual([[], true, ''])
  // The small cup doesn't have that syrup.
  ctrl.chooseSize(sizes[0]!)
  expect(chosenIn(ctrl.state.data)).toHaveLength(2)
  steps.back()
  expect(names()).toEqual(['A syrup?'])
})

it('shows what sells out while the window is open, and adds none of it', async () => {
  const { backend, cart, ctrl, record, said, services } = await open('Flat white')
  changeMenu(backend.site, COFFEE, () => record.menuItemLevels.forEach((level) => (level.hidden = true)))
  await services.menus.refresh(COFFEE)
  // The controller follows the menu through a Vue watcher, which runs after the change and not
  // during it.
  await settled()
  expect([ctrl.state.data.menuItem.hidden, ctrl.obstacle]).toEqual([true, 'Out of Stock'])
  await ctrl.add()
  expect([cart.state.lines, said()]).toEqual([[], [expect.stringMatching('out of stock')]])
})

it('changes a line of the basket within what the others leave, and makes no deal of it', async () => {
  const { cart, ctrl, record, said, services } = await open('Flat white')
  // With the deals loaded, the empty list below comes from editing a basket line and not from
  // missing promotions.
  await services.promotions.mealDealsAsMenuItems(COFFEE)
  // The two lines use up this limit. The edit passes only if the edited line's old unit isn't
  // counted: 1 + 1 = 2, not 3.
  Object.assign(services.menus.getMenuItem(record.id)!, { maxQuantity: 2 })
  const line = lineOf(ctrl.state.data)!
  cart.addToCart([line, { ...line, id: 'other', comments: 'Hot' }])
  const asked = { data: cart.openCartItem(line.id)!, policy: itemPolicies.store, screen: {} }
  const edited = new ItemCtrl(services, new Lifetime(), asked, () => {})
  expect(edited.deals).toEqual([])
  edited.write('No foam')
  await edited.add()
  // The edited line now stands behind the other one, and no refusal was told.
  expect([cart.state.lines.map(({ comments }) => comments), said()]).toEqual([['Hot', 'No foam'], []])
})

it.each([
  ['becomes part of a deal', true],
  ['stays as it was chosen where the rest of the deal is gone', false],
])('a dish %s', async (_, isOnOffer) => {
  const known = new Map<number, MenuItem>()
  // The map is read when the deal is made, so it can be filled after the window has opened.
  const screen = { dishInDeal: (id: number) => known.get(id) ?? null }
  const { closed, ctrl, said, services } = await open('Flat white', itemPolicies.store, screen)
  await services.promotions.mealDealsAsMenuItems(COFFEE)
  const { menuItem } = ctrl.state.data
  known.set(menuItem.id, menuItem)
  // Otherwise only the dish itself is known. Its deal is still listed but counts as unavailable,
  // so the window stays open with a warning.
  if (isOnOffer)
    for (const { menuItems } of services.menus.getStoreMenu(COFFEE).flatMap((part) => part.menuSubcategories))
      for (const item of menuItems) known.set(item.id, item)
  await ctrl.makeDeal()
  expect(closed).toMatchObject(isOnOffer ? [{ deals: [{ obj: { name: 'Coffee and a pastry' } }] }] : [])
  expect(said()).toEqual(isOnOffer ? [] : [expect.stringMatching('Some items needed')])
})
