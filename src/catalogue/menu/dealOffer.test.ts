/*
 * Checks how the states of single dishes decide whether a deal stands on the menu as a card and
 * whether a store lists it. A case gives these states group by group, and `deal` turns them into a
 * deal and a look-up from dish id to state. Both go together into the functions under test, since
 * the ids mean something in that look-up only.
 */
import { expect, it } from 'vitest'
import type { MealDeal } from '../records/promotions'
import { dealCards, listedDeals, type DishOffer } from './dealOffer'

type Dish = DishOffer | 'unknown'
type Group = [...Dish[]] | { optional: Dish[] }

function deal(groups: Group[], fields: Partial<MealDeal> = {}) {
  const dishes = new Map<number, Dish>()
  const menuItemModifierGroups = groups.map((group) => {
    const optional = 'optional' in group
    const menuItemData = (optional ? group.optional : group).map((offer) => {
      // The key is taken before the map grows and the id below after it, so both are the same
      // number. Ids run on across groups: `[['offered'], ['unserved', 'offered']]` gives 0, then 1
      // and 2.
      dishes.set(dishes.size, offer)
      return { menuItemId: dishes.size - 1 }
    })
    return { optional, menuItemData }
  })
  const offerOf = (id: number) => {
    const offer = dishes.get(id)!
    return offer === 'unknown' ? null : offer
  }
  return [
    [{ id: 9, subsubcategories: false, menuItemModifierGroups, ...fields } as MealDeal],
    offerOf,
  ] as const
}

it.each<[string, Group[], string, boolean]>([
  ['with a choice in each group', [['offered'], ['unserved', 'offered']], 'shown', true],
  ['with a group that isn’t served', [['offered'], ['unserved', 'unsuitable']], 'greyed', false],
  ['with a group in which nothing suits', [['unsuitable'], ['offered']], 'left out', false],
  ['with a group that nobody knows', [['unknown'], ['offered']], 'left out', false],
  ['without an extra', [['offered'], { optional: ['unserved'] }], 'shown', true],
  ['with an empty group of extras', [['offered'], { optional: [] }], 'shown', false],
  ['without groups', [], 'left out', false],
])('a deal %s', (_, groups, card, isListed) => {
  const [deals, offerOf] = deal(groups)
  // Has no group that must be filled, so it counts as offered. Without it a greyed deal would be
  // the sole card, and `dealCards` would return an empty list.
  const other = {
    id: 1,
    menuItemModifierGroups: [{ optional: true, menuItemData: [] }],
  } as unknown as MealDeal
  const found = dealCards([...deals, other], offerOf).find(({ id }) => id === 9)
  expect(found ? (found.hidden ? 'greyed' : 'shown') : 'left out').toBe(card)
  expect(listedDeals(deals, offerOf).length > 0).toBe(isListed)
})

it('lists a deal whose dishes are ordered one by one while it has any, and some deals never', () => {
  const groups: Group[] = [['offered'], ['unserved']]
  expect(listedDeals(...deal(groups, { subsubcategories: true }))).toHaveLength(1)
  // The deal is complete, so its id alone keeps it out.
  expect(listedDeals(...deal([['offered']], { id: 388 }))).toEqual([])
})

it('shows no deals at all when none can be had', () => {
  expect(dealCards(...deal([['unserved']]))).toEqual([])
})
