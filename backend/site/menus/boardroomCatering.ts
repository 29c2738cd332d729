/*
 * Two catering menus, built by `menuOf` when the module loads: the full one under 53 and a short
 * one under 16. Both offer the same platters.
 */
import type { Dish } from './dishes'
import { menuOf } from './menuOf'

/**
 * Both menus are built from this one list, so a new price or platter shows in each of them.
 */
const platters: Dish[] = [
  {
    name: 'Sandwich platter',
    description: 'Twenty quarters, half of them vegetarian',
    price: 3400,
    picture: 'sandwich',
    kcal: 3900,
    contains: ['gluten', 'milk', 'eggs', 'fish'],
    popular: true,
  },
  {
    name: 'Fruit platter',
    description: 'Cut this morning',
    price: 1900,
    picture: 'orange',
    kcal: 700,
    diet: 'vegan',
  },
]

/**
 * No dish here asks a question, hence the empty `modifiers`. Only the curry buffet needs a day's
 * notice, and "Special Requests" costs 0 because it merely carries a wish.
 */
export const boardroomCatering = {
  modifiers: [],
  menu: menuOf(53, {
    Catering: {
      Platters: platters,
      'Hot buffet': [
        {
          name: 'Curry buffet',
          description: 'Two curries, rice, breads. Needs a table with power',
          price: 8900,
          picture: 'curry',
          kcal: 8200,
          contains: ['gluten', 'mustard'],
          diet: 'vegan',
          hoursOfNotice: 24,
        },
      ],
      'Tea and cake': [
        {
          name: 'Afternoon tea',
          description: 'Tea, coffee and cakes for ten',
          price: 4200,
          picture: 'cake',
          kcal: 3600,
          contains: ['gluten', 'milk', 'eggs'],
          diet: 'vegetarian',
        },
      ],
      Requests: [
        {
          name: 'Special Requests',
          description: 'Tell us what your event needs',
          price: 0,
          picture: 'default',
          kcal: 0,
        },
      ],
    },
  }),
}

/** The menu for meetings at short notice. */
export const harbourEvents = { modifiers: [], menu: menuOf(16, { Catering: { Platters: platters } }) }
