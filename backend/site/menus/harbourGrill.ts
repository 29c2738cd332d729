/*
 * Builds the menu of outlet 13 once, when the module loads. The groups of choices come first,
 * since the dishes and `modifiers` hold references to them. Dishes name a group in `oneOf` if
 * exactly one modifier is needed, and in `anyOf` if people may take several or none. `itemOf`
 * sends only the ids of these groups, so `modifiers` must list each group that a dish uses, and
 * also the dressing, which is reached through the side.
 */
import { asking, choice } from './choices'
import { menuOf } from './menuOf'

/**
 * No dish lists this group itself: it comes up through the green salad in `side`, and so must be
 * declared before it. `itemOf` looks only at the groups of the dish, so the mustard of the first
 * dressing isn't among the active allergens of a burger.
 */
const dressing = choice(1304, 'Dressing', { min: 1, max: 1 }, [
  ['Mustard vinaigrette', 0, ['mustard']],
  ['Lemon and olive oil', 0],
  ['Caesar', 40, ['eggs', 'fish', 'milk']],
])
/**
 * Fries come first and are thus the default, which leaves the Harbour burger at 920; sweet potato
 * fries make it 1020. Their empty list keeps the third place, that of the allergens, so that 30
 * lands in the fourth.
 */
const sides = choice(1301, 'Choose a side', { min: 1, max: 1 }, [
  ['Skin-on fries', 0],
  ['Sweet potato fries', 100, [], 30],
  ['Green salad', 0],
])
/**
 * The salad is found by its name, so a new name in `sides` has to be repeated here. Dishes and
 * `modifiers` use `side`, not `sides`, because only this one is tied to the dressing.
 */
const side = asking(sides, 'Green salad', dressing)
/**
 * `priceBands` is added to what `choice` returns, and the single dips stay at 0. The bands have to
 * cover each quantity up to `max` without a gap: 1 and 2 are free, 3 and 4 fall into the band with
 * price 50. A `max` of 5 would need a further or longer band.
 */
const dips = {
  ...choice(1305, 'Dips, two on the house', { min: 0, max: 4 }, [
    ['Garlic mayonnaise', 0, ['eggs']],
    ['Smoky barbecue', 0],
    ['Lemon tahini', 0, ['sesame']],
    ['Hot honey', 0],
  ]),
  priceBands: [
    { startQuantity: 1, endQuantity: 2, price: 0 },
    { startQuantity: 3, endQuantity: 4, price: 50 },
  ],
}
/**
 * One of each adds 100 + 70 + 60 = 230, which takes the Harbour burger from 920 to 1150. `itemOf`
 * preselects nothing from an `anyOf` group and leaves its allergens out of the active ones, so the
 * burrito starts with gluten alone although the cheddar has milk.
 */
const toppings = choice(1302, 'Pile it up', { min: 0, max: 3 }, [
  ['Smoked cheddar', 100, ['milk'], 110],
  ['Crispy onions', 70, ['gluten'], 90],
  ['Jalapeños', 60],
])
/**
 * Tacos and the burrito share this one group, so a change here reaches all of them. Mild is the
 * default because it's first.
 */
const heat = choice(1303, 'How hot?', { min: 1, max: 1 }, [
  ['Mild', 0],
  ['Medium', 0],
  ['Harbour fire', 0],
])

/**
 * `final` makes `itemOf` leave out all fields for changing and cancelling, in line with what the
 * burger's description says. `left: 4` becomes an inventory level of 4, while dishes without
 * `left` have no such field. `minutes` are sent in seconds, so 12 becomes 720. The Margherita's
 * own 780 and 820 kcal belong to the 10 inch size.
 */
export const harbourGrill = {
  modifiers: [side, dressing, toppings, heat, dips],
  menu: menuOf(13, {
    Food: {
      Burgers: [
        {
          name: 'Harbour burger',
          description:
            'Dry-aged beef, burger sauce, brioche. Made at once, so it can’t be changed or cancelled',
          price: 920,
          minutes: 12,
          picture: 'burger',
          kcal: 780,
          carbon: 3900,
          contains: ['gluten', 'milk', 'eggs', 'mustard'],
          popular: true,
          final: true,
          oneOf: [side],
          anyOf: [toppings],
          fr: {
            name: 'Burger du port',
            description:
              'Bœuf maturé, sauce maison, brioche. Préparé tout de suite : ni changement, ni annulation',
          },
        },
        {
          name: 'Smoked mushroom burger',
          description: 'Portobello, garlic mayonnaise, rocket',
          price: 850,
          minutes: 12,
          picture: 'burger',
          kcal: 610,
          carbon: 600,
          contains: ['gluten', 'eggs'],
          diet: 'vegetarian',
          oneOf: [side],
          anyOf: [toppings],
        },
      ],
      'Tacos and burritos': [
        {
          name: 'Pulled pork tacos',
          description: 'Three soft shells, pickled onion, lime',
          price: 790,
          minutes: 10,
          picture: 'taco',
          kcal: 560,
          carbon: 1500,
          popular: true,
          left: 4,
          oneOf: [heat],
        },
        {
          name: 'Black bean burrito',
          description: 'Rice, beans, corn salsa, guacamole',
          price: 740,
          minutes: 10,
          picture: 'burrito',
          kcal: 680,
          carbon: 420,
          contains: ['gluten'],
          diet: 'vegan',
          oneOf: [heat],
          anyOf: [toppings],
        },
      ],
      'Taco Thursday': {
        dayOfWeek: 4,
        dishes: [
          {
            name: 'Baja fish tacos',
            description: 'Two soft shells, crisp cod, lime slaw, chipotle cream',
            price: 690,
            minutes: 10,
            picture: 'taco',
            kcal: 590,
            carbon: 1200,
            contains: ['fish', 'gluten', 'milk', 'eggs'],
            oneOf: [heat],
          },
          {
            name: 'Charred cauliflower tacos',
            description: 'Two soft shells, walnut salsa, pickled chilli',
            price: 620,
            minutes: 10,
            picture: 'taco',
            kcal: 430,
            carbon: 300,
            contains: ['walnuts'],
            diet: 'vegan',
            oneOf: [heat],
          },
        ],
      },
      'Friday fish': {
        dayOfWeek: 5,
        dishes: [
          {
            name: 'Beer-battered haddock',
            description: 'Thick-cut chips, crushed peas, lemon',
            price: 980,
            minutes: 14,
            picture: 'fries',
            kcal: 840,
            carbon: 1400,
            contains: ['fish', 'gluten', 'sulphites'],
            popular: true,
            anyOf: [dips],
          },
        ],
      },
      Pizza: [
        {
          name: 'Margherita',
          description: 'San Marzano tomato, fior di latte, basil',
          price: 780,
          minutes: 12,
          picture: 'pizza',
          kcal: 820,
          carbon: 1200,
          contains: ['gluten', 'milk'],
          diet: 'vegetarian',
          sizes: ['10 inch', { name: '12 inch', price: 980, kcal: 1180 }],
          anyOf: [toppings],
        },
      ],
      Sides: {
        // The fryer is a small one.
        maxNumberItemsAllowedPerBasket: 5,
        dishes: [
          {
            name: 'Skin-on fries',
            description: 'Sea salt, nothing else',
            price: 320,
            minutes: 10,
            picture: 'fries',
            kcal: 410,
            carbon: 300,
            diet: 'vegan',
            anyOf: [dips],
          },
          {
            name: 'Falafel bites',
            description: 'Six, with lemon tahini',
            price: 390,
            minutes: 10,
            picture: 'falafel',
            kcal: 330,
            contains: ['sesame'],
            diet: 'vegan',
          },
        ],
      },
    },
    Drinks: {
      Drinks: [
        {
          name: 'Peach iced tea',
          description: 'Brewed, then chilled overnight',
          price: 280,
          deposit: 20,
          picture: 'lemonade',
          kcal: 90,
          diet: 'vegan',
        },
        {
          name: 'Harbour white',
          description: 'Crisp and dry, 175 ml, from 17:00',
          price: 620,
          picture: 'glass',
          kcal: 140,
          contains: ['sulphites'],
          diet: 'vegan',
          alcohol: 0.12,
        },
        {
          name: 'Orange juice',
          description: 'Three oranges, one glass',
          price: 330,
          picture: 'orange',
          kcal: 110,
          diet: 'vegan',
        },
      ],
    },
  }),
}
