import { menuOf } from './menuOf'

/** Dishes in the vending fridge. Nobody orders them: they are taken. */
export const fridge = {
  modifiers: [],
  menu: menuOf(17, {
    Fridge: {
      Shelves: [
        {
          name: 'Overnight oats',
          description: 'Oat drink, berries, seeds',
          price: 320,
          picture: 'porridge',
          kcal: 310,
          contains: ['gluten'],
          diet: 'vegan',
        },
        {
          name: 'Cold brew',
          description: 'Steeped for a night',
          price: 290,
          picture: 'coffee',
          kcal: 10,
          diet: 'vegan',
        },
      ],
    },
  }),
}
