/*
 * Holds six menus of one dish each, for outlets that need no choices. They share nothing but
 * menuOf, so one can change without touching the others, as long as its outlet number stays
 * unique.
 */
import { menuOf } from './menuOf'

/**
 * Outlet 54, whose single dish becomes 54001. The nuts are declared because of the pistachio.
 */
export const gelatoHatch = {
  modifiers: [],
  menu: menuOf(54, {
    Gelato: {
      Scoops: [
        {
          name: 'Two scoops',
          description: 'Strawberry and pistachio',
          price: 390,
          picture: 'strawberry',
          kcal: 260,
          contains: ['milk', 'nuts'],
          diet: 'vegetarian',
        },
      ],
    },
  }),
}

/**
 * Outlet 56. The loaf gets 56001, in part 5601 of category 561.
 */
export const walkInPantry = {
  modifiers: [],
  menu: menuOf(56, {
    Shelves: {
      Bread: [
        {
          name: 'Sourdough loaf',
          description: 'Baked at night',
          price: 390,
          picture: 'baguette',
          kcal: 1100,
          contains: ['gluten'],
          diet: 'vegan',
        },
      ],
    },
  }),
}

/**
 * Outlet 55. A new trial put in the place of this one takes over its id, 55001.
 */
export const testKitchen = {
  modifiers: [],
  menu: menuOf(55, {
    Trials: {
      'This week': [
        {
          name: 'Avocado churros',
          description: 'The chefs are as curious as you are',
          price: 450,
          picture: 'avocado',
          kcal: 410,
          contains: ['gluten'],
          diet: 'vegan',
        },
      ],
    },
  }),
}

/**
 * Outlet 57, which also names its category Shelves; the ids differ, as they come from the outlet.
 */
export const nightShelf = {
  modifiers: [],
  menu: menuOf(57, {
    Shelves: {
      Snacks: [
        {
          name: 'Roasted nuts',
          description: 'Salted, in a paper bag',
          price: 320,
          picture: 'nuts',
          kcal: 480,
          contains: ['nuts'],
          diet: 'vegan',
        },
      ],
    },
  }),
}

/**
 * Outlet 41. The soup leaves out contains, as it has no allergen to declare.
 */
export const longBench = {
  modifiers: [],
  menu: menuOf(41, {
    Bench: {
      Lunch: [
        {
          name: 'Lentil soup',
          description: 'With cumin and lemon',
          price: 480,
          picture: 'soup',
          kcal: 390,
          diet: 'vegan',
          popular: true,
        },
      ],
    },
  }),
}

/**
 * Outlet 42. The hour in the description is plain text, and no serving times limit the pretzel.
 */
export const tideCounter = {
  modifiers: [],
  menu: menuOf(42, {
    Counter: {
      Bakes: [
        {
          name: 'Cheese pretzel',
          description: 'Warm until noon',
          price: 290,
          picture: 'pretzel',
          kcal: 410,
          contains: ['gluten', 'milk'],
          diet: 'vegetarian',
        },
      ],
    },
  }),
}
