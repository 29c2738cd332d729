/*
 * Checks how a received meal deal is completed with defaults and a set of its item ids, and when
 * such deals hide an item from the menu.
 */
import { expect, it } from 'vitest'
import { completeMealDeal, isHiddenByMealDeal } from './mealDeals'

// Id 386 turns `subsubcategories` on only where the field is absent; a received false stays false.
it.each([
  [{ id: 386 }, true],
  [{ id: 386, subsubcategories: false }, false],
  [{ id: 1 }, false],
])('%j chooses its items on the menu: %s', (received, subsubcategories) => {
  expect(completeMealDeal(received)).toMatchObject({
    subsubcategories,
    hideItemsFromMenu: false,
    hasMealPlanTender: false,
  })
})

const group = (...menuItemData: object[]) => ({ eligibilityGroupId: 1, menuItemData })

it('knows the items of all its groups, at no premium unless it names one', () => {
  const deal = completeMealDeal({
    menuItemModifierGroups: [
      group({ menuItemId: 5 }, { menuItemId: 6, premiumCharge: 50 }),
      group({ menuItemId: 5 }),
      { menuItemData: null },
    ],
  })
  // Item 5 is in two groups but counts once, and the group whose data is null adds nothing.
  expect([...deal.mealDealItemIdSet]).toEqual([5, 6])
  expect(deal.menuItemModifierGroups[0]!.menuItemData.map((item) => item.premiumCharge)).toEqual([0, 50])
})

it('hides an item only when a deal says so', () => {
  const shown = completeMealDeal({ menuItemModifierGroups: [group({ menuItemId: 5 }, { menuItemId: 6 })] })
  const hiding = completeMealDeal({
    hideItemsFromMenu: true,
    menuItemModifierGroups: [group({ menuItemId: 6 })],
  })
  // Item 6 is in both deals, and one that hides is enough.
  expect([5, 6].map((id) => isHiddenByMealDeal([shown, hiding], id))).toEqual([false, true])
})
