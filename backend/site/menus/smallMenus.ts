import { menuOf } from './menuOf'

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
