import { expect, test, vi } from 'vitest'
import { changeMenu } from '../../../backend/site/menus'
import { allergenIds, allergens } from '../../../backend/site/menus/allergens'
import { itemNamed } from '../../../backend/site/offers'
import { aLine } from '../../../testing/cart'
import { settled } from '../../../testing/clock'
import { startSignedIn } from '../../../testing/phone'
import { askAboutNewAllergies, confirmAllergies } from './allergyQuestions'
import { lineOf } from './lineOf'
import { takeUpBasket } from './takeUpBasket'
import { noWishes } from './wishes'

const kitchen = 11

/** Maya at the Green Kitchen, whose menu is there. */
async function atStore(prepare?: (phone: Awaited<ReturnType<typeof startSignedIn>>) => Promise<unknown>) {
  const phone = await startSignedIn()
  const { services } = phone
  await prepare?.(phone)
  await Promise.all([services.stores.list(), services.menus.download(kitchen)])
  const [first, second] = services.menus
    .getStoreMenu(kitchen)
    .flatMap(({ menuSubcategories }) => menuSubcategories)
    .flatMap(({ id, menuItems }) => (id > 0 ? menuItems : []))
    .filter(({ hidden, priceByWeight }) => !hidden && !priceByWeight)
  const line = (item = first!, quantity = 1) =>
    lineOf(
      services.items.setupMenuItemData(item, kitchen, {
        levelId: item.menuItemLevels[0]!.id,
        selectedQuantity: quantity,
      }),
    )!
  const quantities = () => services.cart.state.lines.map(({ quantity }) => quantity)
  const logged = () =>
    services.quantityChanges.getQuantityChangeMap().map(({ quantityChange }) => quantityChange)
  return { ...phone, first: first!, second: second!, line, quantities, logged }
}

/** The same phone after the app was killed. */
const restart = async (store: { values: Map<string, unknown> }) =>
  atStore(async (phone) => {
    await settled()
    for (const [key, value] of store.values) if (key === 'savedCartObjects') await phone.disk.set(key, value)
  })

test('each action is one change, reported once and undone whole', async () => {
  const { line, logged, quantities, second, services } = await atStore()
  const { cart } = services
  await takeUpBasket(services, kitchen, 'present')
  cart.addToCart([line(), line(second, 2)])
  cart.incrementCartItem(cart.state.lines[1]!.id)
  expect([quantities(), logged()]).toEqual([
    [1, 3],
    [1, 2, 1],
  ])
  expect(cart.revertLastCartChange()).toBe(true)
  expect(cart.revertLastCartChange()).toBe(false)
  expect([quantities(), logged().at(-1)]).toEqual([[1, 2], -1])
  const [soup] = cart.state.lines
  cart.replaceLine(soup!.id, { ...soup!, quantity: 5 })
  expect(quantities()).toEqual([2, 5])
  cart.revertLastCartChange()
  expect(cart.state.lines[0]).toEqual(soup)
  cart.decrementCartItem('gone')
  cart.clearCart()
  expect([quantities(), logged().slice(-2)]).toEqual([[], [-1, -2]])
})

test('a line opens with its own choices and comes back as the same', async () => {
  const { line, services, first } = await atStore()
  const { cart, dropOffTimes } = services
  cart.fillCart({
    storeId: kitchen,
    lines: [{ ...line(first, 2), comments: 'no salt', recipientName: 'Ana' }],
  })
  const [soup] = cart.state.lines
  dropOffTimes.updateCartItemSelectedTime(soup!.id, new Date(2027, 0, 5, 13, 5).getTime())
  dropOffTimes.saveSelectedTimes()
  dropOffTimes.saveSelectedTimes()
  expect(cart.state.lines[0]?.comments).toMatch(/^Delivery time: Jan 05 (01:05PM|13:05)\. no salt$/)
  const data = cart.openCartItem(soup!.id)!
  expect(data).toMatchObject({ lineId: soup!.id, selectedQuantity: 2, menuItemInstructions: 'no salt' })
  cart.replaceLine(soup!.id, lineOf(data)!)
  expect(cart.state.lines).toMatchObject([{ ...soup, selectedTime: expect.any(Number) as number }])
})

test('a basket that falls below the store’s minimum says so, and no other', async () => {
  const { first, line, services, shown } = await atStore()
  const { price } = first.menuItemLevels[0]!
  Object.assign(services.stores.getStore(kitchen)!, { minimumOrderAmount: 2 * price })
  services.cart.fillCart({ storeId: kitchen, lines: [line(first, 3)] })
  const { id } = services.cart.state.lines[0]!
  for (let tap = 0; tap < 3; tap += 1) services.cart.decrementCartItem(id)
  expect(shown).toMatchObject([{ message: 'Minimum basket amount is required. ' }])
})

test('the basket survives a kill, and a reload finds it with its type of order', async () => {
  const before = await atStore()
  before.services.orderType.setOrderType(4)
  await takeUpBasket(before.services, kitchen, 'present')
  const originalOrder = { id: 77 }
  before.services.cart.fillCart({
    storeId: kitchen,
    lines: [before.line(before.second, 2)],
    isKept: true,
    editOrderDetails: { originalOrder } as never,
  })
  before.services.cart.incrementCartItem(before.services.cart.state.lines[0]!.id)
  await settled()

  const { logged, services } = await restart(before.disk)
  const { cart, orderType } = services
  await takeUpBasket(services, kitchen, 'any')
  expect(cart.state).toMatchObject({ lines: [{ quantity: 3 }], editOrderDetails: { originalOrder } })
  expect([orderType.getOrderType(), logged()]).toEqual([4, []])
  await takeUpBasket(services, 12, 'any')
  expect(cart.state).toMatchObject({ lines: [], editOrderDetails: null, storeId: 12 })
})

test('a damaged basket is dropped, and the others stay through the first write', async () => {
  const { line, services } = await atStore(async (phone) => {
    const early = {
      id: 'early',
      storeId: 12,
      cart: [{ menuItemLevelId: 120011, quantity: 2, unitPrice: 250 }],
    }
    const damaged = [
      null,
      'x',
      { storeId: 13 },
      { storeId: 14, cart: [{ quantity: 1 }, early.cart[0]] },
      { storeId: 13, cart: [{ ...early.cart[0], modifierObjects: [null] }] },
    ]
    // Early builds stored baskets like `early`.
    await phone.disk.set('savedCartObjects', [...damaged, early])
  })
  const { cart, savedBaskets, storage } = services
  const taken = takeUpBasket(services, kitchen, 'present')
  cart.addToCart([line()])
  await taken
  cart.incrementCartItem(cart.state.lines[0]!.id)
  await settled()
  expect(savedBaskets.getAllIncompleteCartByOrderType(7)).toMatchObject([
    { storeId: kitchen, cart: [{ quantity: 2 }] },
    { id: 'early', cart: [{ quantity: 2, selectedItemTotalPrice: 500 }] },
  ])
  expect(await storage.getCustomData('savedCartObjects')).toEqual(savedBaskets.baskets)
})

test.each([
  ['none', undefined, {}],
  ['nonsense', 'x', {}],
  [
    'some that can’t be read',
    { notes: 'No nuts', tip: -5, donation: 0.5, day: 'soon', savedOrderId: 'x', event: 7, cutlery: 'true' },
    { notes: 'No nuts', cutlery: true },
  ],
])('a stored basket with %s of what people say opens without it', async (_case, wishes, known) => {
  const { services } = await atStore(async (phone) => {
    await phone.disk.set('savedCartObjects', [
      { storeId: kitchen, cart: [{ menuItemLevelId: 1, quantity: 2 }], wishes, accepted: 7, refused: null },
    ])
  })
  await takeUpBasket(services, kitchen, 'any')
  expect(services.cart.state).toMatchObject({ lines: [{ quantity: 2 }], accepted: [], refused: '' })
  expect(services.cart.state.wishes).toEqual({ ...noWishes(), ...known })
})

test.each([
  ['another type of order', 'orderType'],
  ['a search', 'search'],
] as const)('%s empties the basket, and leaves it saved', async (_case, cause) => {
  const { line, quantities, services } = await atStore()
  await takeUpBasket(services, kitchen, 'present')
  services.cart.addToCart([line()])
  await settled()
  services.events.emit('cartOutdated', cause)
  expect(quantities()).toEqual([])
  await takeUpBasket(services, kitchen, 'present')
  expect(quantities()).toHaveLength(1)
})

test('what a gift card has paid stays for the next dish, though the last one was taken out', async () => {
  const before = await atStore()
  const { cart } = before.services
  await takeUpBasket(before.services, kitchen, 'present')
  cart.addToCart([before.line()])
  cart.redeem(cart.state.cartId, { transaction: 'paid', balance: 500, amount: 100 })
  cart.takeOut(cart.state.lines)
  await settled()
  const { services } = await restart(before.disk)
  await takeUpBasket(services, kitchen, 'present')
  expect(services.cart.state).toMatchObject({ lines: [], giftCard: { transaction: 'paid' } })
})

test('whoever becomes allergic keeps their basket, and is asked about it, however slow the line', async () => {
  const { backend, line, quantities, services, shown } = await atStore()
  const { cart, customer, nutrition } = services
  customer.load()!.allergies = []
  await nutrition.prepareAllergens(kitchen)
  cart.addToCart([line(itemNamed(backend.site.menus, kitchen, 'Almond brownie') as never)])
  backend.faults.set('/nutrition/allergenPreference', { kind: 'silent' })
  void nutrition.allergenPreference(allergenIds.nuts, true).catch(() => {})
  expect(quantities()).toEqual([1])
  await askAboutNewAllergies(services)
  expect(shown.map(({ message }) => message)).toEqual([expect.stringContaining('Almond brownie')])
})

test('only the basket that was ordered goes', async () => {
  const { line, quantities, services } = await atStore()
  const { cart, savedBaskets } = services
  await takeUpBasket(services, kitchen, 'present')
  cart.addToCart([line()])
  const { cartId } = cart.state
  await takeUpBasket(services, 12, 'present')
  cart.addToCart([aLine({ quantity: 4 })])
  void cart.clearBasketAndCart(cartId, true)
  await settled()
  expect([quantities(), savedBaskets.baskets.map(({ storeId }) => storeId)]).toEqual([[4], [12]])
})

test('who signs in with the basket of a guest is asked once about what they are allergic to', async () => {
  const guest = await atStore()
  guest.services.customer.load()!.allergies = []
  await takeUpBasket(guest.services, kitchen, 'present')
  const dishes = ['Oat cookie', 'Garden bowl', 'Almond brownie']
  const lines = dishes.map((dish) => guest.line(itemNamed(guest.backend.site.menus, kitchen, dish) as never))
  guest.services.cart.addToCart(lines)

  const { answers, quantities, services, shown } = await restart(guest.disk)
  await takeUpBasket(services, kitchen, 'any')
  answers.push('Yes', 'No')
  await askAboutNewAllergies(services)
  expect([quantities().length, shown.map(({ message }) => message)]).toEqual([
    2,
    [expect.stringContaining('Oat cookie'), expect.stringContaining('Almond brownie')],
  ])
  await askAboutNewAllergies(services)
  services.cart.addToCart([services.cart.state.lines[0]!])
  await askAboutNewAllergies(services)
  expect(shown).toHaveLength(2)
})

test('people who pay hear of a recipe that has changed while they answered for another dish', async () => {
  const { answers, backend, line, services, shown } = await atStore()
  const { cart, menus, notices } = services
  const [bowl, brownie] = ['Garden bowl', 'Almond brownie'].map((dish) =>
    itemNamed(backend.site.menus, kitchen, dish),
  )
  await takeUpBasket(services, kitchen, 'present')
  cart.addToCart([line(bowl as never), line(brownie as never)])
  vi.spyOn(notices, 'confirm').mockImplementationOnce(async () => {
    changeMenu(backend.site, kitchen, () => (bowl!.menuItemLevels[0]!.allergens = allergens(['nuts'], 1)))
    await menus.refresh(kitchen)
    return true
  })
  answers.push('Yes')
  const mayOrder = await confirmAllergies(services)
  expect([mayOrder, shown.map(({ message }) => message)]).toEqual([
    true,
    [expect.stringMatching(/^Nuts, in Garden bowl/)],
  ])
})

test('what has sold out since leaves the basket, once the menu is there', async () => {
  const { first, line, quantities, second, services, shown } = await atStore()
  const { cart, menus } = services
  cart.fillCart({ storeId: 12, lines: [line()] })
  expect(cart.checkQuantityRestrictions()).toBe(false)
  cart.fillCart({
    storeId: kitchen,
    lines: [line(first, 3), aLine({ menuItemLevelId: 999 }), line(second, 5)],
  })
  Object.assign(menus.getMenuItem(first.id)!, { hidden: true })
  Object.assign(menus.getMenuItem(second.id)!, { maxQuantity: 4 })
  expect([cart.checkQuantityRestrictions(), cart.checkQuantityRestrictions()]).toEqual([true, false])
  expect(quantities()).toEqual([4])
  expect(shown).toHaveLength(1)
  const { message } = shown[0] as { message: string }
  expect(message.split('\n')).toEqual([
    expect.stringMatching(`unavailable.*${first.name}$`),
    expect.stringMatching(`restrictions.*${second.name}$`),
    expect.stringMatching(/^1 item .*unavailable/),
  ])
  expect(cart.revertLastCartChange()).toBe(false)
})
