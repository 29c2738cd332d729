/*
 * Builds the menu of outlet 71 once, when the module loads; each dish and each sauce on it costs
 * 0. The pasta's `oneOf` gives phones just the id of the sauce group, so the group's full record
 * has to stand in `modifiers` too.
 */
import { choice } from './choices'
import { menuOf } from './menuOf'

/**
 * The order counts: `itemOf` preselects the first modifier and adds its allergens to the dish.
 * With Tomato first the pasta starts with gluten alone; with the cream sauce first it would start
 * with milk too.
 */
const sauce = choice(7101, 'Sauce', { min: 1, max: 1 }, [
  ['Tomato', 0],
  ['Cream and pepper', 0, ['milk']],
])

export const crewGalley = {
  modifiers: [sauce],
  menu: menuOf(71, {
    Food: {
      Today: [
        {
          name: 'Pasta of the shift',
          description: 'One portion, as large as you like',
          price: 0,
          picture: 'pasta',
          kcal: 640,
          contains: ['gluten'],
          diet: 'vegetarian',
          oneOf: [sauce],
        },
        {
          name: 'Night sandwich',
          description: 'Keeps until morning',
          price: 0,
          picture: 'sandwich',
          kcal: 430,
          contains: ['gluten', 'milk'],
          diet: 'vegetarian',
        },
        { name: 'Water', description: 'Still', price: 0, picture: 'lemonade', kcal: 0, diet: 'vegan' },
      ],
    },
  }),
}
