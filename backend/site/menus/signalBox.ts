/*
 * Holds the menu of outlet 111, one counter with a drinks part and a food part, handed to menuOf
 * for its ids.
 */
import { menuOf } from './menuOf'

/**
 * The flat white is 111001, and the food runs on from it with 111002 and 111003. The parts are
 * 11101 and 11102.
 */
export const signalBox = {
  modifiers: [],
  menu: menuOf(111, {
    Counter: {
      Drinks: [
        {
          name: 'Flat white',
          description: 'Two shots, steamed milk',
          price: 340,
          picture: 'coffee',
          kcal: 120,
          contains: ['milk'],
          diet: 'vegetarian',
          popular: true,
        },
      ],
      Food: [
        {
          name: 'Cheese toastie',
          description: 'Cheddar and leeks on sourdough',
          price: 625,
          picture: 'sandwich',
          kcal: 540,
          contains: ['gluten', 'milk'],
          diet: 'vegetarian',
          popular: true,
        },
        {
          name: 'Ginger cake',
          description: 'Dark and sticky',
          price: 310,
          picture: 'cake',
          kcal: 380,
          contains: ['gluten', 'eggs'],
          diet: 'vegetarian',
        },
      ],
    },
  }),
}
