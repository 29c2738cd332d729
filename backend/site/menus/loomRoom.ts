/*
 * Holds the menu of outlet 22, one category with one part and three dishes, which menuOf turns
 * into records with ids.
 */
import { menuOf } from './menuOf'

/**
 * By their places the dishes get the ids 22001 to 22003, so a course put before the soup would
 * move all three.
 */
export const loomRoom = {
  modifiers: [],
  menu: menuOf(22, {
    'Formal dinner': {
      'This term': [
        {
          name: 'Celeriac soup',
          description: 'Brown butter, apple, chives',
          price: 620,
          picture: 'soup',
          kcal: 260,
          contains: ['celery', 'milk'],
          diet: 'vegetarian',
        },
        {
          name: 'Roast trout',
          description: 'Caught upriver, with new potatoes',
          price: 1640,
          picture: 'fish',
          kcal: 560,
          carbon: 1200,
          contains: ['fish', 'milk'],
          popular: true,
        },
        {
          name: 'Chocolate tart',
          description: 'Dark, with sea salt',
          price: 680,
          picture: 'chocolate',
          kcal: 480,
          contains: ['gluten', 'milk', 'eggs'],
          diet: 'vegetarian',
        },
      ],
    },
  }),
}
