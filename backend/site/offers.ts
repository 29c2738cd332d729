/*
 * Turns offers written with dish names into records with the ids of the current menus. Menus must
 * therefore be built first and handed in; each lookup then goes through one finder, which throws
 * when a name is gone. Promotions for customers stand apart, as they need no menu, and are picked
 * by customer id.
 */
import type { Received } from '../../src/catalogue/records/menu'
import type { CustomerPromotion, MealDeal, MenuItemPromotion } from '../../src/catalogue/records/promotions'
import type { MenuRecord } from './menus/menuOf'
import type { menus } from './menus'
import { deals, type Choice } from './deals'
import { picture } from './pictures'

type Menus = ReturnType<typeof menus>

/**
 * Flattens categories and parts but keeps their order, so a search by name meets the dishes as the
 * menu shows them.
 */
const itemsOf = (menu: MenuRecord) =>
  menu.flatMap((category) => category.menuSubcategories).flatMap((part) => part.menuItems)

/** A dish by its name on the menu. Offers find theirs so, and follow when a menu changes. */
export function itemNamed(all: Menus, storeId: number, name: string) {
  // The outlet itself must exist in the map; the error after this covers just a missing dish. With
  // equal names the first one wins.
  const item = itemsOf(all.get(storeId)!.menu).find((one) => one.name === name)
  if (!item) throw new Error(`Outlet ${storeId} has no dish ${name}`)
  return item
}

/** Choices that the kitchen takes where people must choose. */
export const usualChoices = ({ menuItemModifierGroups }: ReturnType<typeof itemNamed>) =>
  menuItemModifierGroups.map(({ defaultModifier }) => defaultModifier.id)

/**
 * Object keys arrive as strings, so they are made numbers again for lookups by outlet id. Each
 * deal's choices are taken off and replaced by groups with ids of their own: the second choice of
 * a deal 7 gets 7 * 10 + 1 = 71.
 */
const mealDeals = (all: Menus): Map<number, Received<MealDeal>[]> =>
  new Map(
    Object.entries(deals).map(([id, offered]) => [
      Number(id),
      offered.map(({ choices, ...deal }) => ({
        ...deal,
        menuItemModifierGroups: choices.map((choice, at) =>
          groupOf(all, Number(id), choice, deal.id! * 10 + at),
        ),
      })),
    ]),
  )

/**
 * The position is read back from the last digit of the computed id, 71 giving 1, even where the
 * choice brings its own id. This holds for up to ten choices in a deal. Without other word,
 * exactly one dish must be chosen.
 */
function groupOf(all: Menus, storeId: number, choice: Choice, eligibilityGroupId: number) {
  return {
    eligibilityGroupId: choice.id ?? eligibilityGroupId,
    name: choice.name,
    ordinality: eligibilityGroupId % 10,
    minSelection: choice.optional ? 0 : 1,
    maxSelection: choice.upTo ?? 1,
    optional: choice.optional ?? false,
    menuItemData: choice.dishes.flatMap((name) => {
      const item = itemNamed(all, storeId, name)
      // Extra charge for this dish within the deal, looked up by its name. Where there is none,
      // the field is left out.
      const premiumCharge = choice.premium?.[name]
      // Without a size in the choice, each level is compared with its own name, so all of them
      // pass. A dish that lacks the wanted size adds nothing.
      const sizes = item.menuItemLevels.filter(({ name: size }) => size === (choice.size ?? size))
      return sizes.map((level) => ({
        menuItemId: item.id,
        menuItemLevelId: level.id,
        ...(premiumCharge && { premiumCharge }),
      }))
    }),
  }
}

/**
 * Keyed by the dish's id. The discount is a fraction, so 0.2 turns a price of 1000 into 800.
 */
const itemPromotions = (all: Menus): Record<number, MenuItemPromotion> => ({
  [itemNamed(all, 11, 'Roast tomato soup').id]: {
    type: 'ItemDiscountPromotion',
    name: '20% off today',
    percentageDiscount: 0.2,
  },
})

function firstOrderDiscount(all: Menus) {
  // A coffee renamed at outlet 12 makes this throw while the offers are being built.
  const coffees = ['Flat white', 'Cappuccino', 'Americano'].map((name) => itemNamed(all, 12, name))
  return {
    menuItemIds: coffees.map(({ id }) => id),
    menuItemLevelIds: coffees.flatMap((coffee) => coffee.menuItemLevels.map(({ id }) => id)),
  }
}

/** Offers of the site beyond its plain menus, and what it was told about them. */
export const offers = (all: Menus) => ({
  mealDeals: mealDeals(all),
  itemPromotions: itemPromotions(all),
  firstOrderDiscount: firstOrderDiscount(all),
  surveyAnswers: [] as object[],
})

const everybody: CustomerPromotion[] = [
  {
    id: 1,
    name: '10% off everything at the grill this week',
    type: 'BasketDiscountPromotion',
    storeId: 13,
    imageFilename: picture('burger'),
    allItems: true,
    percentageDiscount: 0.1,
  },
]

/**
 * The question with answer_type 2 brings its own answers, the one with 0 has none. Answer ids
 * extend the question's, 21 giving 211 to 213.
 */
const survey: CustomerPromotion = {
  id: 2,
  name: 'How was lunch? Two questions',
  type: 'surveyPromotion',
  imageFilename: picture('salad'),
  questions: [
    {
      question_id: 21,
      question_number: 1,
      question_text: 'What would you order more often?',
      answer_type: 2,
      preDefinedAnswers: [
        { answer_id: 211, answer_text: 'Salads and bowls' },
        { answer_id: 212, answer_text: 'Hot dishes' },
        { answer_id: 213, answer_text: 'Something sweet' },
      ],
    },
    { question_id: 22, question_number: 2, question_text: 'Anything we should know?', answer_type: 0 },
  ],
}

/** Customer who is asked for his opinion as soon as he opens the app. */
const TOM = 103

/**
 * Other customers get the shared array itself, so callers mustn't change it.
 */
export const promotionsOf = (customerId: number): CustomerPromotion[] =>
  customerId === TOM ? [...everybody, survey] : everybody
