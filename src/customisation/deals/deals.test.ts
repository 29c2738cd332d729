/*
 * Checks the rules of deals at two levels. A table feeds bare deals and picks straight into
 * judged, without any services. The other tests run a real DealCtrl against a simulated backend:
 * they tap dishes by name, queue the answers to coming questions, and then look at picks, price,
 * notices and basket. Where a test changes the menu, it must refresh the menu and wait until that
 * has settled before it goes on, because the controller follows the menu through a watcher.
 */
import { expect, it } from 'vitest'
import { changeMenu } from '../../../backend/site/menus'
import { itemNamed } from '../../../backend/site/offers'
import { startBackend } from '../../../testing/backend'
import { settled } from '../../../testing/clock'
import { startSignedIn } from '../../../testing/phone'
import type { MenuItemData } from '../../catalogue/items/menuItemData'
import type { MealDeal } from '../../catalogue/records/promotions'
import { Lifetime } from '../../foundation/screens/Lifetime'
import { DealCtrl, type DealQuestion } from './DealCtrl'
import { judged, type Picks } from './picks'

const KITCHEN = 11
const LARDER = 51

/**
 * Number-like keys are listed in ascending order, so the groups of chefsTable stand as 1, 2, 952,
 * 953 however they are written. The cast hides that only the fields set here exist.
 */
const dealOf = (id: number, groups: Record<number, { max?: number; optional?: boolean }>) =>
  ({
    id,
    menuItemModifierGroups: Object.entries(groups).map(([groupId, { max = 1, optional = false }]) => ({
      eligibilityGroupId: Number(groupId),
      maxSelection: max,
      optional,
    })),
  }) as unknown as MealDeal

/**
 * One dish for each group, with nothing but its quantity.
 */
const picksOf = (units: Record<number, number>): Picks =>
  Object.fromEntries(
    Object.entries(units).map(([id, selectedQuantity]) => [id, [{ selectedQuantity } as MenuItemData]]),
  )

const twoOfAKind = dealOf(385, { 895: { max: 2 }, 896: {}, 897: {} })
const chefsTable = dealOf(339, { 952: {}, 1: {}, 2: { optional: true }, 953: {} })
const plain = dealOf(5, { 1: {}, 2: { max: 3 }, 3: { optional: true } })

// Columns: title, deal, units by group id, whether the deal is complete, and the groups ruled out.
// With 2 units in 895, the deal is complete and 896 and 897 are struck; with 1 unit, both are
// needed. In chefsTable, groups 1 and 2 exclude each other, though one of them must be chosen. A
// surplus, as 4 units where 3 fit, makes a deal incomplete but strikes nothing.
it.each<[string, MealDeal, Record<number, number>, boolean, number[]]>([
  ['two of one kind need nothing else', twoOfAKind, { 895: 2 }, true, [896, 897]],
  ['and drop what was chosen besides', twoOfAKind, { 895: 2, 896: 1 }, true, [896, 897]],
  ['one of them needs the others', twoOfAKind, { 895: 1, 896: 1 }, false, []],
  ['which complete it', twoOfAKind, { 895: 1, 896: 1, 897: 1 }, true, []],
  ['of two alternatives the first stays', chefsTable, { 952: 1, 953: 1, 1: 1, 2: 1 }, true, [2]],
  ['either of them will do', chefsTable, { 952: 1, 953: 1, 2: 1 }, true, [1]],
  ['one of them must be there', chefsTable, { 952: 1, 953: 1 }, false, []],
  ['other deals need all but extras', plain, { 1: 1, 2: 3 }, true, []],
  ['and no more than fits', plain, { 1: 1, 2: 4 }, false, []],
])('%s', (_, deal, units, isComplete, struck) => {
  const verdict = judged(deal, picksOf(units))
  expect(verdict).toMatchObject({ isComplete, struck })
  // A struck group must also be gone from the picks, since DealPicks stores them as judged returns
  // them.
  expect(Object.keys(verdict.picks).filter((id) => struck.includes(Number(id)))).toEqual([])
})

async function open(storeId: number, name: string, begin?: (phone: Phone) => DealQuestion['begin']) {
  const backend = startBackend()
  const phone = await startSignedIn(storeId === LARDER ? 'session-of-ada' : 'session-of-maya', backend)
  const { cart, menus, nutrition, promotions, stores } = phone.services
  // All of this must be there before the controller is made: its constructor already looks up the
  // dishes and chooses those without an alternative.
  await Promise.all([
    stores.list(),
    menus.download(storeId),
    nutrition.allergens(storeId),
    promotions.mealDealsAsMenuItems(storeId),
  ])
  cart.fillCart({ storeId })
  const question: DealQuestion = {
    deal: promotions.getMealDeals(storeId).find((deal) => deal.name === name)!,
    store: stores.getStore(storeId)!,
    screen: { dishInDeal: (id) => menus.getMenuItem(id) },
    begin: begin?.(phone),
  }
  let added = 0
  const ctrl = new DealCtrl(phone.services, new Lifetime(), question, () => (added += 1))
  // Searches the current groups at each call, so that a dish found after a menu refresh is the
  // refreshed one. The group's name is only needed for a dish that stands in several groups.
  const find = (dish: string, group?: string) => {
    const offered = ctrl.groups.find(
      (one) => (!group || one.group.name === group) && one.dishes.some(({ item }) => item.name === dish),
    )!
    return [offered, offered.dishes.find(({ item }) => item.name === dish)!] as const
  }
  const more = (...dish: Parameters<typeof find>) => ctrl.more(...find(...dish))
  const pick = (...dish: Parameters<typeof find>) => {
    const [{ group }, { item }] = find(...dish)
    return ctrl.picks.of(group, item.id)
  }
  // Undefined, not 0, for a dish that isn't chosen.
  const units = (...dish: Parameters<typeof find>) => pick(...dish)?.selectedQuantity
  // A function, because the plain number would stay at the 0 it has here.
  return { ...phone, backend, cart, ctrl, find, more, pick, units, timesAdded: () => added }
}

type Phone = Awaited<ReturnType<typeof startSignedIn>>

it('puts a deal into the basket once, as lines of one batch, after asking whoever has an allergy', async () => {
  const { answers, cart, ctrl, more, said, timesAdded } = await open(KITCHEN, 'Lunch for 7.50')
  await more('Turkey club')
  await more('Apple and ginger juice')
  // Two of three required dishes are chosen, so this ends in a notice and asks nothing.
  await ctrl.add()
  expect([cart.state.lines, said()]).toEqual([[], [expect.stringMatching('must select all required')]])
  await more('Almond brownie')
  expect(ctrl.price).toBe('£8.10')
  // A no to the allergy question must leave the basket empty: addDeal confirms all dishes before
  // it adds the first line.
  answers.push(false)
  await ctrl.add()
  expect([cart.state.lines, said()]).toEqual([[], [expect.stringMatching('You are allergic')]])
  answers.push(true)
  // Both calls start before either is done. One answer is enough, as the second call must not ask
  // or add again.
  await Promise.all([ctrl.add(), ctrl.add()])
  const { lines, mealDealIds } = cart.state
  expect(lines).toMatchObject([{ quantity: 1 }, { quantity: 1 }, { quantity: 1 }])
  expect(lines.map(({ mealDealId }) => mealDealId)).toEqual([1101, 1101, 1101])
  expect(new Set(lines.map(({ batchId }) => batchId)).size).toBe(1)
  expect([mealDealIds, timesAdded()]).toEqual([[1101], 1])
  // One step back removes all three lines, so they went in as a single change.
  expect([cart.revertLastCartChange(), cart.state.lines]).toEqual([true, []])
})

it('takes as many of a dish as the group does, at the price of all, and drops what goes with fewer', async () => {
  const { ctrl, find, more, pick, said, units } = await open(LARDER, 'Two of a kind')
  const tofu = 'Crisp tofu, chilli and lime'
  await more('Garden leaves')
  await more(tofu)
  expect([ctrl.picks.isComplete, units('Garden leaves')]).toEqual([false, 1])
  await more(tofu)
  // The second plate completes the deal alone, and the side chosen before is dropped without a tap
  // on it.
  expect([ctrl.picks.isComplete, ctrl.price, units('Garden leaves')]).toEqual([true, '£12.50', undefined])
  // Two refusals with different reasons: a third plate is over the maximum of 2, and a side is
  // ruled out while there are two plates.
  await more(tofu)
  await more('Garden leaves')
  const reasons = ['Plates maximum amount reached', 'Side is not valid with other selected']
  expect([units(tofu), said()]).toEqual([2, reasons.map((text) => expect.stringContaining(text))])
  // Back at one plate, the side is allowed again.
  ctrl.picks.takeBack(find(tofu)[0].group, pick(tofu)!)
  await more('Garden leaves')
  expect([units(tofu), units('Garden leaves')]).toEqual([1, 1])
})

it('chooses what leaves no choice, in the size that the deal lists', async () => {
  const { ctrl, find, pick } = await open(LARDER, 'Large fizz and a biscuit')
  const [, { sizes }] = find('Elderflower fizz')
  const fizz = pick('Elderflower fizz')
  // Nothing was tapped: the constructor chose both dishes. The fizz has one size left because only
  // sizes that the deal lists are offered, so its window needn't open.
  expect([ctrl.picks.isComplete, fizz?.selectedLevelId, sizes.length]).toEqual([true, sizes[0]!.id, 1])
})

it('begins with the dish that became a deal, once, in the group it was meant for', async () => {
  const { ctrl, units } = await open(KITCHEN, 'Lunch for 7.50', ({ backend, services }) => {
    const { id } = itemNamed(backend.site.menus, KITCHEN, 'Falafel wrap')
    const item = services.menus.getMenuItem(id)!
    // The dish comes with 3 units, but the group takes one, so min(3, 1) = 1 is kept.
    const data = services.items.setupMenuItemData(item, KITCHEN, { selectedQuantity: 3 })
    return { data, eligibilityGroupId: 11010 }
  })
  // The deal is still incomplete, so its own price shows as the least it can cost.
  expect([units('Falafel wrap'), ctrl.price]).toEqual([1, '£7.50'])
})

it('asks once for the weight of a dish that two quick taps have chosen', async () => {
  const { answers, backend, more, opened, pick, services } = await open(KITCHEN, 'Lunch for 7.50')
  changeMenu(backend.site, KITCHEN, () =>
    Object.assign(itemNamed(backend.site.menus, KITCHEN, 'Turkey club'), { priceByWeight: true }),
  )
  await services.menus.refresh(KITCHEN)
  await settled()
  // Answers for one weighing only. Neither tap finds an earlier pick, so it is the shared
  // `choosing` that keeps the second from opening another window.
  answers.push('Continue', { code: '0.75 kg' })
  await Promise.all([more('Turkey club'), more('Turkey club')])
  expect([opened.length, pick('Turkey club')]).toMatchObject([1, { weightInGrams: 750 }])
})

it('keeps the weight of a dish that is weighed only when the deal is added', async () => {
  const { answers, backend, cart, ctrl, more, services } = await open(KITCHEN, 'Lunch for 7.50')
  for (const dish of ['Turkey club', 'Apple and ginger juice', 'Almond brownie']) await more(dish)
  // The dish becomes one to weigh after it was chosen, so its pick has no weight when the deal is
  // added.
  changeMenu(backend.site, KITCHEN, () =>
    Object.assign(itemNamed(backend.site.menus, KITCHEN, 'Turkey club'), { priceByWeight: true }),
  )
  await services.menus.refresh(KITCHEN)
  await settled()
  // The order matters: addDeal first makes each dish ready, which asks for the weight, and only
  // then confirms them, which takes the last answer.
  answers.push('Continue', { code: '0.75 kg' }, true)
  await ctrl.add()
  expect(cart.state.lines.map(({ weightInGrams }) => weightInGrams)).toContain(750)
})

it('brings as many of a dish as the kitchen makes at least, and pays for them beside the deal', async () => {
  const { answers, backend, cart, ctrl, find, more, pick, services, units } = await open(
    KITCHEN,
    'Lunch for 7.50',
  )
  changeMenu(backend.site, KITCHEN, () =>
    Object.assign(itemNamed(backend.site.menus, KITCHEN, 'Turkey club'), { minQuantity: 3 }),
  )
  await services.menus.refresh(KITCHEN)
  await settled()
  for (const dish of ['Turkey club', 'Apple and ginger juice', 'Almond brownie']) await more(dish)
  // One minus takes away all 3 units, since fewer than the least number can't be made and the
  // group takes a single dish.
  ctrl.picks.takeBack(find('Turkey club')[0].group, pick('Turkey club')!)
  expect(units('Turkey club')).toBeUndefined()
  await more('Turkey club')
  // The same three dishes cost £8.10 when taken once. The 3 - 1 = 2 further clubs are paid beside
  // the deal and add £11.80.
  expect(ctrl.price).toBe('£19.90')
  answers.push(true)
  await ctrl.add()
  expect(cart.state.lines.map(({ quantity }) => quantity)).toEqual([3, 1, 1])
})

it('lets go of what sells out under the open window, and says so', async () => {
  const { backend, ctrl, find, more, opened, said, services, units } = await open(KITCHEN, 'Lunch for 7.50')
  await more('Turkey club')
  changeMenu(backend.site, KITCHEN, () => {
    // With every size hidden the dish is sold out but still listed, so it can be found, tapped and
    // read about below.
    for (const level of itemNamed(backend.site.menus, KITCHEN, 'Turkey club').menuItemLevels)
      level.hidden = true
  })
  await services.menus.refresh(KITCHEN)
  await settled()
  await more('Turkey club')
  const soldOut = expect.stringMatching('Turkey club is currently out of stock')
  // Two notices: one from the refresh that took the dish out, one from the tap on it afterwards.
  expect([units('Turkey club'), ctrl.picks.isComplete, said()]).toEqual([
    undefined,
    false,
    [soldOut, soldOut],
  ])
  await ctrl.read(...find('Turkey club'))
  expect(opened.at(-1)!.props).toMatchObject({ question: { detailsOnly: true } })
})
