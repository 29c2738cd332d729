/*
 * Builds the menu of outlet 52 once, when the module loads, with three dishes under one heading.
 * None of them has `oneOf` or `anyOf`, so `modifiers` is empty; a dish that gains a group needs
 * the group's record there as well.
 */
import { menuOf } from './menuOf'

/**
 * The 52 must equal the key in `index.ts`, by which the outlet finds this menu.
 */
export const earlyTable = {
  modifiers: [],
  menu: menuOf(52, {
    Food: {
      'Lunch boxes': [
        {
          name: 'Grain box',
          description: 'Barley, beetroot, feta, dill',
          price: 690,
          picture: 'salad',
          kcal: 520,
          contains: ['gluten', 'milk'],
          diet: 'vegetarian',
          popular: true,
        },
        {
          name: 'Rice box',
          description: 'Sticky rice, pickles, a soft egg',
          price: 720,
          picture: 'bento',
          kcal: 580,
          contains: ['eggs', 'soya'],
          diet: 'vegetarian',
        },
        {
          name: 'Fruit pot',
          description: 'Whatever is ripe',
          price: 280,
          picture: 'strawberry',
          kcal: 90,
          diet: 'vegan',
        },
      ],
    },
  }),
}
