/*
 * The menu of a coffee bar and the questions its drinks ask. Groups of modifiers are built first,
 * then adapted, and the dishes refer to the finished groups, which are also listed once under
 * `modifiers`. Dishes are known elsewhere by their names: the deals and favourites for 12 repeat
 * them, so rename them together.
 */
import { choice, pictured } from './choices'
import type { Size } from './dishes'
import { menuOf } from './menuOf'

/**
 * Exactly one must be chosen. Ids follow from the group's and the position, 120101 for whole milk
 * to 120104 for none, so a line put in between renumbers those after it.
 */
const milk = choice(1201, 'Choose your milk', { min: 1, max: 1 }, [
  ['Whole milk', 0, ['milk']],
  ['Oat drink', 30, ['gluten']],
  ['Almond drink', 30, ['almonds']],
  ['No milk', 0],
])
/**
 * The bands follow each other without a gap and end at 3, the `maxQuantity` that `shots` gives the
 * extra shot; raise both together. The first band repeats the price of 60 from `extras`.
 */
const shotPrices = [
  { startQuantity: 1, endQuantity: 1, price: 60 },
  { startQuantity: 2, endQuantity: 3, price: 40 },
]
/**
 * Only the raw material for `shots`, which keeps its group id, 1202, and takes its place on the
 * menu. The extra shot is found there by name, so under another name it would silently lose its
 * bands. Decaf names no calories and therefore gets no such field.
 */
const extras = choice(1202, 'Make it yours', { min: 0, max: 4 }, [
  ['Extra shot', 60, [], 5],
  ['Vanilla syrup', 50, [], 70],
  ['Decaf', 0],
])
/** The second shot costs less than the first. */
const shots = {
  ...extras,
  modifiers: extras.modifiers.map((extra) =>
    extra.name === 'Extra shot' ? { ...extra, maxQuantity: 3, priceBands: shotPrices } : extra,
  ),
}

/**
 * Pictures go by position: "coffee" to the Harbour blend, "seeds" to the single farm. A roast
 * without a name here would get the default picture.
 */
const roast = pictured(
  choice(1203, 'Choose your roast', { min: 1, max: 1 }, [
    ['Harbour blend', 0],
    ['Single farm', 40],
  ]),
  'coffee',
  'seeds',
)
/**
 * The order matters: small cups take the first two, so a syrup for every cup belongs before the
 * spiced pear, and the slice below must then grow by one.
 */
const syrups = choice(1204, 'A syrup?', { min: 0, max: 2 }, [
  ['Vanilla', 50, [], 70],
  ['Hazelnut', 50, ['nuts'], 75],
  // The small cups can't have this one: their pump doesn't hold it.
  ['Spiced pear', 70, [], 60],
])
/**
 * The ids 120401 and 120402, vanilla and hazelnut.
 */
const inSmallCups = syrups.modifiers.slice(0, 2).map(({ id }) => id)

/**
 * Sizes of a drink: the name for the one the dish itself describes, then the large one. Its price
 * and calories are whole values, not additions: a cappuccino costs 310, or 360 when large.
 */
const large = (price: number, kcal: number): [string, Size] => ['Regular', { name: 'Large', price, kcal }]

/**
 * `modifiers` must hold each group that a dish uses, and `shots` rather than `extras`. Groups
 * under `oneOf` demand one answer, those under `anyOf` can be skipped. The latte asks for its
 * roast before its milk and, through `offers`, names the syrups for its regular cup.
 */
export const cornerCoffee = {
  modifiers: [milk, shots, roast, syrups],
  menu: menuOf(12, {
    Drinks: {
      Coffee: [
        {
          name: 'Flat white',
          description: 'Two short shots, silky milk',
          price: 320,
          picture: 'coffee',
          kcal: 120,
          carbon: 340,
          loyalty: true,
          diet: 'vegetarian',
          popular: true,
          oneOf: [milk],
          anyOf: [shots],
          fr: { name: 'Flat white', description: 'Deux espressos courts, lait onctueux' },
        },
        {
          name: 'Cappuccino',
          description: 'Deep foam, a dusting of cocoa',
          price: 310,
          picture: 'coffee',
          kcal: 130,
          carbon: 360,
          loyalty: true,
          diet: 'vegetarian',
          sizes: large(360, 180),
          oneOf: [milk],
          anyOf: [shots],
        },
        {
          name: 'Americano',
          description: 'The Harbour blend, long and clear',
          price: 260,
          picture: 'coffee',
          kcal: 10,
          carbon: 80,
          loyalty: true,
          diet: 'vegan',
          sizes: large(300, 15),
          anyOf: [shots],
        },
      ],
      'Tea and cold drinks': [
        {
          name: 'Sencha green tea',
          description: 'Whole leaf, steeped for two minutes',
          price: 240,
          picture: 'tea',
          kcal: 2,
          diet: 'vegan',
        },
        {
          name: 'Iced strawberry milk',
          description: 'Real berries, cold milk',
          price: 340,
          picture: 'milk',
          kcal: 210,
          contains: ['milk'],
          diet: 'vegetarian',
        },
      ],
    },
    Bakery: {
      Pastries: [
        {
          name: 'Butter croissant',
          description: 'Baked here at seven',
          price: 240,
          picture: 'croissant',
          kcal: 270,
          carbon: 310,
          contains: ['gluten', 'milk', 'eggs'],
          mayContain: ['nuts'],
          diet: 'vegetarian',
          popular: true,
        },
        {
          name: 'Raspberry cupcake',
          description: 'Vanilla sponge, raspberry cream',
          price: 290,
          picture: 'cupcake',
          kcal: 340,
          contains: ['gluten', 'milk', 'eggs'],
          diet: 'vegetarian',
        },
        {
          name: 'Cinnamon doughnut',
          description: 'Still warm until ten',
          price: 250,
          picture: 'doughnut',
          kcal: 310,
          contains: ['gluten', 'milk', 'eggs'],
          diet: 'vegetarian',
        },
        {
          name: 'Peanut butter cookie',
          description: 'Crisp edge, salted middle',
          price: 220,
          picture: 'cookie',
          kcal: 290,
          contains: ['gluten', 'milk', 'peanuts'],
          mayContain: ['nuts'],
          diet: 'vegetarian',
        },
        {
          name: 'Strawberry shortcake',
          description: 'By the slice',
          price: 360,
          picture: 'cake',
          kcal: 390,
          contains: ['gluten', 'milk', 'eggs'],
          diet: 'vegetarian',
        },
      ],
    },
    Specials: {
      'Made for you': [
        {
          name: 'Harbour latte',
          description: 'Built step by step: roast, milk, syrup',
          price: 360,
          picture: 'coffee',
          kcal: 190,
          carbon: 350,
          diet: 'vegetarian',
          inSteps: true,
          offers: inSmallCups,
          sizes: large(420, 260),
          oneOf: [roast, milk],
          anyOf: [syrups],
        },
        {
          name: 'Amaretto coffee',
          description: 'A shot of amaretto under a lid of cream',
          price: 620,
          picture: 'glass',
          kcal: 280,
          contains: ['almonds', 'milk'],
          diet: 'vegetarian',
          alcohol: 0.08,
          fromAge: 18,
        },
      ],
    },
  }),
}
