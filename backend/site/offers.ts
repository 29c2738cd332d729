import type { Received } from '../../src/catalogue/records/menu'
import type { CustomerPromotion, MealDeal, MenuItemPromotion } from '../../src/catalogue/records/promotions'
import type { MenuRecord } from './menus/dishes'
import type { menus } from './menus'
import { picture } from './pictures'

type Menus = ReturnType<typeof menus>

const itemsOf = (menu: MenuRecord) =>
  menu.flatMap((category) => category.menuSubcategories).flatMap((part) => part.menuItems)

/** Offers name dishes as the menus do, so that they follow when a menu changes. */
export function itemNamed(all: Menus, storeId: number, name: string) {
  const item = itemsOf(all.get(storeId)!.menu).find((one) => one.name === name)
  if (!item) throw new Error(`Outlet ${storeId} has no dish ${name}`)
  return item
}

interface Choice {
  name: string
  dishes: string[]
  /** What a dish adds to the deal's price. */
  premium?: Record<string, number>
  upTo?: number
  optional?: boolean
}

type Deal = Received<MealDeal> & { choices: Choice[] }

/** One of each kind of price: its own, an amount off, a fraction off, and none. */
const deals: Record<number, Deal[]> = {
  11: [
    {
      id: 1101,
      name: 'Lunch for 7.50',
      description: 'A sandwich, something to drink and something sweet',
      photoFilename: picture('sandwich'),
      discountType: 0,
      price: 750,
      includesModifiers: true,
      choices: [
        { name: 'Sandwich', dishes: ['Turkey club', 'Falafel wrap', 'Cheddar and chutney'] },
        { name: 'Drink', dishes: ['Cloudy lemonade', 'Apple and ginger juice'] },
        {
          name: 'Something sweet',
          dishes: ['Orchard apple', 'Almond brownie'],
          premium: { 'Almond brownie': 60 },
        },
      ],
    },
  ],
  12: [
    {
      id: 1201,
      name: 'Coffee and a pastry',
      description: '80p off the two together',
      photoFilename: picture('croissant'),
      discountType: 1,
      fixedDiscount: 80,
      choices: [
        { name: 'Coffee', dishes: ['Flat white', 'Cappuccino', 'Americano'] },
        { name: 'Pastry', dishes: ['Butter croissant', 'Cinnamon doughnut', 'Raspberry cupcake'] },
      ],
    },
  ],
  13: [
    {
      id: 1301,
      name: 'Burger night',
      description: 'A burger with up to two sides, and a drink if you like: 15% off',
      photoFilename: picture('burger'),
      discountType: 2,
      percentageDiscount: 0.15,
      multistep: true,
      choices: [
        { name: 'Burger', dishes: ['Harbour burger', 'Smoked mushroom burger'] },
        { name: 'Sides', dishes: ['Skin-on fries', 'Falafel bites'], upTo: 2 },
        { name: 'Drink', dishes: ['Peach iced tea', 'Orange juice'], optional: true },
      ],
    },
  ],
  14: [
    {
      id: 1401,
      name: 'Plates to share',
      description: 'Three small plates for the table',
      photoFilename: picture('dumplings'),
      discountType: 3,
      choices: [{ name: 'Plates', dishes: ['Pork dumplings', 'Salmon nigiri', 'Prawn crackers'], upTo: 3 }],
    },
  ],
  21: [
    {
      id: 2101,
      name: 'Dinner in hall',
      description: 'A curry and a drink, or one voucher of your dinner plan',
      photoFilename: picture('curry'),
      discountType: 0,
      price: 800,
      includesModifiers: true,
      hasMealPlanTender: true,
      choices: [
        { name: 'Curry', dishes: ['Spinach and chickpea curry', 'Chicken tikka'] },
        { name: 'Drink', dishes: ['Banana smoothie', 'Blood orange juice'] },
      ],
    },
  ],
}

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

function groupOf(all: Menus, storeId: number, choice: Choice, eligibilityGroupId: number) {
  return {
    eligibilityGroupId,
    name: choice.name,
    ordinality: eligibilityGroupId % 10,
    minSelection: choice.optional ? 0 : 1,
    maxSelection: choice.upTo ?? 1,
    optional: choice.optional ?? false,
    menuItemData: choice.dishes.flatMap((name) => {
      const item = itemNamed(all, storeId, name)
      const premiumCharge = choice.premium?.[name]
      return item.menuItemLevels.map((level) => ({
        menuItemId: item.id,
        menuItemLevelId: level.id,
        ...(premiumCharge && { premiumCharge }),
      }))
    }),
  }
}

const itemPromotions = (all: Menus): Record<number, MenuItemPromotion> => ({
  [itemNamed(all, 11, 'Roast tomato soup').id]: {
    type: 'ItemDiscountPromotion',
    name: '20% off today',
    percentageDiscount: 0.2,
  },
})

function firstOrderDiscount(all: Menus) {
  const coffees = ['Flat white', 'Cappuccino', 'Americano'].map((name) => itemNamed(all, 12, name))
  return {
    menuItemIds: coffees.map(({ id }) => id),
    menuItemLevelIds: coffees.flatMap((coffee) => coffee.menuItemLevels.map(({ id }) => id)),
  }
}

/** What the site offers beyond its plain menus, and what it was told about them. */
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

/** Tom is asked for his opinion as soon as he opens the app. */
const TOM = 103

export const promotionsOf = (customerId: number): CustomerPromotion[] =>
  customerId === TOM ? [...everybody, survey] : everybody
