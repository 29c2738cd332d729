/*
 * Checks what happens when a dish or a basket line is opened: it goes straight into the basket, a
 * question comes first, or the item window opens. A signed-in phone is given the coffee bar's
 * data, then an opener is made with a policy. The tests queue replies in answers, and read the
 * questions asked from shown and the windows from opened.
 */
import { expect, it } from 'vitest'
import { itemNamed } from '../../backend/site/offers'
import { startBackend } from '../../testing/backend'
import { aLine } from '../../testing/cart'
import { startSignedIn } from '../../testing/phone'
import type { MenuItem } from '../catalogue/records/menu'
import { ORDER_TYPE } from '../catalogue/records/orderTypes'
import { Lifetime } from '../foundation/screens/Lifetime'
import { ItemOpener } from './ItemOpener'
import { namedLines } from './recipients/namedLines'
import { itemPolicies, type ItemPolicy } from './itemPolicy'
import type { ItemQuestion } from './window/openItemWindow'

const COFFEE = 12

/** Maya, who is allergic to nuts, at the coffee bar. */
async function start(policy: ItemPolicy = itemPolicies.store) {
  const backend = startBackend()
  const phone = await startSignedIn('session-of-maya', backend)
  const { cart, menus, nutrition, stores } = phone.services
  // Loaded beforehand, so that the opener finds the outlet, its dishes and their allergens on the
  // phone.
  await Promise.all([stores.list(), menus.download(COFFEE), nutrition.allergens(COFFEE)])
  cart.fillCart({ storeId: COFFEE })
  const opener = new ItemOpener(phone.services, new Lifetime(), policy)
  // The name is looked up in the backend's menus, but the item handed over is the phone's own
  // copy.
  const item = (name: string) => menus.getMenuItem(itemNamed(backend.site.menus, COFFEE, name).id) as MenuItem
  return { ...phone, cart, opener, item }
}

const units = ({ state }: { state: { lines: readonly { quantity: number }[] } }) =>
  state.lines.map(({ quantity }) => quantity)

it('a plus adds what leaves nothing to choose, once for two taps, and asks at the third in a row', async () => {
  const { answers, cart, item, opener, opened, shown } = await start()
  const plus = (name: string) => opener.openItem({ kind: 'dish', item: item(name), atOnce: true })
  // Two taps at the same moment add one unit; the tap after them makes it 2.
  await Promise.all([plus('Sencha green tea'), plus('Sencha green tea')])
  await plus('Sencha green tea')
  expect([units(cart), shown]).toEqual([[2], []])
  // The first warning is declined, which leaves 2 units; the second is accepted, which makes 3.
  answers.push(false, true)
  await plus('Sencha green tea')
  expect([units(cart), shown]).toMatchObject([[2], [{ title: 'Warning' }]])
  await plus('Sencha green tea')
  expect(units(cart)).toEqual([3])
  expect(opened).toEqual([])
  // Empties the queue, so that no leftover reply can answer for the next dish.
  answers.splice(0)
  // This dish has something to choose, so the window opens although the tap asked to add at once.
  await plus('Flat white')
  expect(opened).toHaveLength(1)
})

it('whoever has an allergy is warned, after the question of age too', async () => {
  const { answers, cart, item, opener, shown } = await start()
  const plus = () => opener.openItem({ kind: 'dish', item: item('Amaretto coffee'), atOnce: true })
  // Two replies for each tap, age before allergy. The first tap passes the age question and stops
  // at the allergens, so nothing is added; the second passes both.
  answers.push(true, false, true, true)
  expect(await plus()).toBeUndefined()
  expect(shown.map(({ title }) => title)).toEqual(['Age Restrictions 18+', 'Allergen Warning'])
  expect(units(cart)).toEqual([])
  expect(await plus()).toMatchObject({ menuItem: { name: 'Amaretto coffee' } })
  expect(units(cart)).toEqual([1])
})

it('opens a line of the basket as it was chosen, and nothing once it has gone', async () => {
  const { cart, item, opener, opened } = await start(itemPolicies.basket)
  // Takes the second level, so that falling back to the first one would show.
  const [, large] = item('Americano').menuItemLevels
  const line = aLine({ id: 'mine', menuItemLevelId: large!.id, quantity: 2, comments: 'Hot' })
  cart.fillCart({ storeId: COFFEE, lines: [line] })
  await opener.openItem({ kind: 'line', lineId: 'mine' })
  cart.deleteItem('mine')
  await opener.openItem({ kind: 'line', lineId: 'mine' })
  const chosen = {
    lineId: 'mine',
    selectedLevelId: large!.id,
    selectedQuantity: 2,
    menuItemInstructions: 'Hot',
  }
  // One entry is expected after two calls, which proves that the deleted line opened no window.
  expect(opened).toMatchObject([{ props: { question: { data: chosen } } }])
})

// The columns after the name tell whether the choices are refused, then how many windows and how
// many messages are expected.
it.each([
  ['that it has to fetch', false, 1, 0],
  ['that nobody sends', true, 0, 1],
])('opens no dish without the choices %s', async (_, isRefused, windows, words) => {
  const backend = startBackend()
  if (isRefused) backend.faults.set('/modifier', { kind: 'refused', status: 500 })
  const { opened, services, shown } = await startSignedIn('session-of-maya', backend)
  const { cart, menus, stores } = services
  await stores.list()
  // The dishes are on the phone now, but their choices still have to be asked for when the dish is
  // opened.
  await menus.refresh(COFFEE)
  const coffee = itemNamed(backend.site.menus, COFFEE, 'Flat white')
  const line = aLine({ id: 'mine', menuItemLevelId: coffee.menuItemLevels[0]!.id })
  cart.fillCart({ storeId: COFFEE, lines: [line] })
  const opener = new ItemOpener(services, new Lifetime(), itemPolicies.basket)
  await opener.openItem({ kind: 'dish', item: menus.getMenuItem(coffee.id)!, atOnce: true })
  // The basket keeps its single unit in both cases, though the tap asked to add at once.
  expect([units(cart), opened.length, shown.length]).toEqual([[1], windows, words])
  const data = opened.map(({ props }) => (props.question as ItemQuestion).data)
  // Holds for an empty list as well, so it is the first case that this tests: its window must come
  // with choices.
  expect(data.every(({ choices }) => choices.length)).toBe(true)
})

it('asks for whom each unit is where an outlet wants to know, and shares out the price', async () => {
  const { answers, cart, item, opener, services } = await start()
  // The outlet's setting is for orders ahead, so the order type has to be set along with it.
  services.orderType.setOrderType(ORDER_TYPE.orderAhead)
  Object.assign(services.stores.getStore(COFFEE)!, { showItemRecipientMapPreOrder: true })
  const tea = item('Sencha green tea')
  const plus = () => opener.openItem({ kind: 'dish', item: tea, atOnce: true })
  // Stands for a question closed without names, which must add nothing.
  answers.push(undefined)
  await plus()
  expect(units(cart)).toEqual([])
  answers.push(['Maya'])
  await plus()
  expect(cart.state.lines).toMatchObject([{ recipientName: 'Maya', quantity: 1 }])
  const line = aLine({ quantity: 3, selectedItemTotalPrice: 1000, weightInGrams: 20 })
  // A price of 1000 over three units gives 333 each, while the weight stays at 20 on each line.
  // The unit without a name gets a line too.
  expect(namedLines(line, ['Maya', 'Sam', ''])).toMatchObject(
    ['Maya', 'Sam', ''].map((recipientName) => ({
      recipientName,
      quantity: 1,
      selectedItemTotalPrice: 333,
      weightInGrams: 20,
    })),
  )
})
