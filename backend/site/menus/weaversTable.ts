/*
 * Describes outlet 21, with a side to choose for the curries and a container to choose for the
 * salad bar. Both groups stand in the outlet's modifiers and are referred to by the dishes that
 * use them. The side comes from the shared helper, while the container is written out by hand,
 * because its options need weights and units.
 */
import { choice, type ModifierGroupRecord } from './choices'
import { menuOf } from './menuOf'

/**
 * One side is required, and both cost nothing extra. Flatbread declares its gluten here, so that
 * the curries stay free of it for people who take rice. The group is 2101, and the container
 * written out after it goes on with 2102 and numbers its options 210201 and 210202.
 */
const rice = choice(2101, 'With', { min: 1, max: 1 }, [
  ['Pilau rice', 0],
  ['Flatbread', 0, ['gluten']],
])
/** The plate, whose weight is taken off before the food is priced. */
const plate: ModifierGroupRecord = {
  id: 2102,
  name: 'On',
  minLimit: 1,
  maxLimit: 1,
  isWeightContainer: true,
  modifiers: [
    { id: 210201, name: 'A plate', price: 0, weight: 480, weightScaleUnit: 'g' },
    { id: 210202, name: 'A box to take away', price: 0, weight: 25, weightScaleUnit: 'g' },
  ],
}

/**
 * Ids follow the order of the parts: the curries are 21001 and 21002, the pancakes 21003 and the
 * weighed salads 21008. Two dishes have a second price under group 21, the curry 490 beside 650
 * and the pancakes 420 beside 560. The salads require a container: 900 g on the scale with a plate
 * of 480 g leaves 420 g of food, and a box of 25 g would leave 875 g. An order in orderKinds.ts
 * finds the salads by name.
 */
export const weaversTable = {
  modifiers: [rice, plate],
  menu: menuOf(21, {
    Food: {
      Curries: [
        {
          name: 'Spinach and chickpea curry',
          description: 'Slow-cooked, with lime pickle',
          price: 650,
          priceGroups: { 21: 490 },
          picture: 'curry',
          kcal: 520,
          carbon: 400,
          contains: ['mustard'],
          diet: 'vegan',
          popular: true,
          oneOf: [rice],
        },
        {
          name: 'Chicken tikka',
          description: 'Charred, creamy, gently spiced',
          price: 740,
          picture: 'soup',
          kcal: 640,
          carbon: 1300,
          contains: ['milk'],
          mayContain: ['nuts'],
          oneOf: [rice],
        },
      ],
      Brunch: [
        {
          name: 'Buttermilk pancakes',
          description: 'Berries, maple syrup',
          price: 560,
          priceGroups: { 21: 420 },
          picture: 'pancakes',
          kcal: 610,
          contains: ['gluten', 'milk', 'eggs'],
          diet: 'vegetarian',
          popular: true,
        },
        {
          name: 'Overnight oats',
          description: 'Banana, cinnamon, toasted seeds',
          price: 340,
          picture: 'porridge',
          kcal: 320,
          contains: ['gluten', 'milk'],
          diet: 'vegetarian',
        },
        {
          name: 'Avocado toast',
          description: 'Chilli, lime, seeded bread',
          price: 490,
          picture: 'avocado',
          kcal: 380,
          contains: ['gluten', 'sesame'],
          diet: 'vegan',
        },
      ],
      Bakes: [
        {
          name: 'Mac and cheese',
          description: 'Three cheeses, crisp top',
          price: 620,
          picture: 'pasta',
          kcal: 720,
          contains: ['gluten', 'milk', 'mustard'],
          diet: 'vegetarian',
        },
        {
          name: 'Cheese scone',
          description: 'Best warm',
          price: 230,
          picture: 'cheese',
          kcal: 310,
          contains: ['gluten', 'milk', 'eggs'],
          diet: 'vegetarian',
        },
      ],
      'Salad bar': [
        {
          name: 'Salads by weight',
          description: 'Fill a plate, put it on the scales',
          price: 1199,
          picture: 'salad',
          kcal: 90,
          carbon: 60,
          mayContain: ['nuts', 'sesame', 'mustard'],
          diet: 'vegetarian',
          byWeight: true,
          oneOf: [plate],
        },
      ],
    },
    Drinks: {
      Drinks: [
        {
          name: 'Mill tea',
          description: 'Strong, as it should be',
          price: 160,
          picture: 'tea',
          kcal: 15,
          contains: ['milk'],
          diet: 'vegetarian',
        },
        {
          name: 'Banana smoothie',
          description: 'Banana, oats, honey',
          price: 330,
          picture: 'banana',
          kcal: 240,
          contains: ['gluten', 'milk'],
          diet: 'vegetarian',
        },
        {
          name: 'Blood orange juice',
          description: 'While the season lasts',
          price: 320,
          picture: 'orange',
          kcal: 105,
          diet: 'vegan',
        },
      ],
    },
  }),
}
