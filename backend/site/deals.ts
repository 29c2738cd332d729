/*
 * Meal deals as plain data, keyed by the number that the menus and favourites use for an outlet.
 * Each deal joins a rule for its price with the groups from which a customer picks. Groups point
 * to dishes by name alone, so renaming a dish on a menu means renaming it here too, and the
 * compiler notices no mismatch. `picture` turns a short name into a file name once, when the
 * module loads. A number without deals has no entry, so a lookup gives undefined rather than an
 * empty list.
 */
import type { Received } from '../../src/catalogue/records/menu'
import type { MealDeal } from '../../src/catalogue/records/promotions'
import { picture } from './pictures'

/**
 * One step of a deal: a heading and the dishes that satisfy it. The optional fields narrow or
 * widen the pick, and leaving them all out is the common case. Only deals 385 and 339 number their
 * groups themselves, 895 to 897 and 952 to 955, which don't follow from the ids of those deals.
 */
export interface Choice {
  /** Id of the group; missing: it follows from the deal's. */
  id?: number
  /**
   * Heading of the group. It is no key: "Drink" recurs in several deals, with other dishes each
   * time.
   */
  name: string
  /**
   * Names as the menu spells them. The keys of `premium` must repeat one of these exactly: "Almond
   * brownie" stands in both, and its 60 on top of 750 makes that lunch 810.
   */
  dishes: string[]
  /** Name of the only size that counts. */
  size?: string
  /** Surcharges of dishes on the deal's price. */
  premium?: Record<string, number>
  /**
   * The largest number of dishes from this group, as in the two sides of "Burger night" or the
   * three plates of "Plates to share".
   */
  upTo?: number
  /**
   * Set where the group may be skipped, like the drink of "Burger night". The either-or of deals
   * 385 and 339 stands only in their descriptions: none of their groups sets this.
   */
  optional?: boolean
}

/**
 * An entry has to satisfy both halves: the fields of the record, and a list of groups that can't
 * be left out. The price field goes with `discountType`: 0 comes with `price`, 1 with
 * `fixedDiscount`, 2 with `percentageDiscount` as a fraction (0.15 for 15%), and 3 with none of
 * them. Change the type and its field together.
 */
type Deal = Received<MealDeal> & { choices: Choice[] }

/**
 * Shared by deals 5101, 385 and 339, which hold this very array. A plate added here joins all
 * three, and code that altered the list of one deal would alter the others.
 */
const PLATES = ['Baked lemon chicken', 'Squash and sage lasagne', 'Crisp tofu, chilli and lime']
/**
 * Shared in the same way by deals 385 and 339.
 */
const SIDES = ['Garden leaves', 'Warm bread']

/** Deals of each kind of price: their own, an amount off, a fraction off, and none. */
export const deals: Record<number, Deal[]> = {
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
  15: [
    {
      id: 1501,
      name: 'Lunch deal',
      description: 'A sandwich and a drink',
      photoFilename: picture('sandwich'),
      discountType: 1,
      fixedDiscount: 90,
      choices: [
        { name: 'Sandwich', dishes: ['Cheddar and chutney'] },
        { name: 'Drink', dishes: ['Cloudy lemonade'] },
      ],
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
  51: [
    {
      id: 5101,
      name: 'Plate and a drink',
      description: 'Any hot plate with a cold drink',
      photoFilename: picture('pasta'),
      discountType: 1,
      fixedDiscount: 150,
      choices: [
        {
          name: 'Plate',
          dishes: PLATES,
        },
        { name: 'Drink', dishes: ['Elderflower fizz', 'Pot of tea'] },
      ],
    },
    {
      id: 5102,
      name: 'Picnic box',
      description: 'Three things for the grass behind the yard',
      photoFilename: picture('pretzel'),
      discountType: 0,
      price: 650,
      // The dishes of this deal aren't sold on their own.
      hideItemsFromMenu: true,
      choices: [
        { name: 'Bake', dishes: ['Cheddar scone'] },
        { name: 'Pickles', dishes: ['Pickled vegetables'] },
      ],
    },
    {
      id: 5103,
      name: 'Large fizz and a biscuit',
      description: 'For the long way home',
      photoFilename: picture('lemonade'),
      discountType: 0,
      price: 450,
      choices: [
        { name: 'Drink', dishes: ['Elderflower fizz'], size: 'Large' },
        { name: 'Biscuit', dishes: ['Oat biscuit'] },
      ],
    },
    {
      id: 385,
      name: 'Two of a kind',
      description: 'Two plates, or one with a side and a drink',
      photoFilename: picture('stirFry'),
      discountType: 0,
      price: 1250,
      choices: [
        { id: 895, name: 'Plates', dishes: PLATES, upTo: 2 },
        { id: 896, name: 'Side', dishes: SIDES },
        { id: 897, name: 'Drink', dishes: ['Elderflower fizz', 'Pot of tea'] },
      ],
    },
    {
      id: 339,
      name: 'The chef’s table',
      description: 'A plate, a drink, and either a side or something sweet',
      photoFilename: picture('cheese'),
      discountType: 0,
      price: 1150,
      choices: [
        { id: 952, name: 'Plate', dishes: PLATES },
        { id: 953, name: 'Drink', dishes: ['Elderflower fizz', 'Pot of tea'] },
        { id: 954, name: 'Side', dishes: SIDES },
        { id: 955, name: 'Something sweet', dishes: ['Oat biscuit', 'Poached pear'] },
      ],
    },
  ],
}
