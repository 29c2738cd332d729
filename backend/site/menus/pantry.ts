/*
 * Describes outlet 15, where goods carry bar codes and apples are weighed. It prepares a weighing
 * container, a bake for each day of the week and the croissant's serving hours, then puts them
 * together in one category. The bakes are spread in after the fixed shelves, so they become parts
 * of their own with the last ids: Monday's part is 1504 and Sunday's 1510.
 */
import { hours, weekdays } from '../stores/common'
import type { PictureName } from '../pictures'
import { choice } from './choices'
import type { Dish, ServedAtTimes } from './dishes'
import { menuOf } from './menuOf'

/**
 * Made by choice first and given its weight afterwards. The container finds the paper box by its
 * name, so renaming it in one place alone would lose the weight. Both objects come from the same
 * choice, and the menu uses the container, not this one.
 */
const box = choice(1501, 'What does it lie in?', { min: 1, max: 1 }, [
  ['Nothing', 0],
  ['Paper box', 0],
])
/** The box on the scale, whose weight is taken off. */
const container = {
  ...box,
  isWeightContainer: true,
  modifiers: box.modifiers.map((one) => (one.name === 'Paper box' ? { ...one, weight: 1 } : one)),
}

/** Bakes of the week, from Monday on. */
const bakes: [day: string, dish: string, picture: PictureName][] = [
  ['Monday', 'Lemon drizzle cake', 'cake'],
  ['Tuesday', 'Ginger cookie', 'cookie'],
  ['Wednesday', 'Sugar doughnut', 'doughnut'],
  ['Thursday', 'Carrot cupcake', 'cupcake'],
  ['Friday', 'Cheese pretzel', 'pretzel'],
  ['Saturday', 'Chocolate cookie', 'cookie'],
  ['Sunday', 'Sponge cake', 'cake'],
]
/**
 * The position gives the day, from Monday as 1 to Sunday as 7, so the list must stay complete and
 * in order. The day is part of the key because equal keys would overwrite each other in
 * Object.fromEntries. The declared return type keeps the pair a tuple.
 */
const bakeOfTheDay = bakes.map(([day, name, picture], at): [string, ServedAtTimes] => {
  // Price and energy are the same for the seven bakes; name and picture vary.
  const bake: Dish = { name, description: 'Today’s bake', price: 220, picture, kcal: 310 }
  return [
    `${day}’s bake`,
    { dayOfWeek: at + 1, dishes: [{ ...bake, contains: ['gluten', 'milk'], diet: 'vegetarian' }] },
  ]
})

/**
 * Limits the croissant alone, through its served field; the other snack has no such limit.
 */
const untilEleven = hours(weekdays, 0, 11)

/** The menu of shelves without staff: everything has a bar code, or lies beside a scale. */
export const pantry = {
  modifiers: [container],
  menu: menuOf(15, {
    Shelves: {
      Fridge: [
        {
          name: 'Cheddar and chutney',
          description: 'Sourdough, mature cheddar, apple chutney',
          price: 480,
          picture: 'sandwich',
          kcal: 520,
          contains: ['gluten', 'milk'],
          diet: 'vegetarian',
          barCode: '5010000150014',
        },
        {
          name: 'Cloudy lemonade',
          description: 'Pressed lemons, not much sugar',
          price: 260,
          picture: 'lemonade',
          kcal: 110,
          diet: 'vegan',
          popular: true,
          loyalty: true,
          barCode: '5010000150021',
        },
        {
          name: 'Harbour pale ale',
          description: 'Brewed two streets away',
          price: 390,
          picture: 'glass',
          kcal: 150,
          contains: ['gluten'],
          alcohol: 0.042,
          fromAge: 18,
          barCode: '5010000150038',
        },
      ],
      Snacks: [
        {
          name: 'Nut and honey bar',
          description: 'Almonds, hazelnuts, honey',
          price: 180,
          picture: 'nuts',
          kcal: 210,
          contains: ['almonds', 'nuts'],
          barCode: '5010000150045',
        },
        {
          name: 'Butter croissant',
          description: 'From this morning, until eleven',
          price: 240,
          picture: 'croissant',
          kcal: 270,
          contains: ['gluten', 'milk'],
          diet: 'vegetarian',
          served: untilEleven,
          barCode: '5010000150052',
        },
      ],
      Fruit: [
        {
          name: 'Orchard apples',
          description: 'Weigh them yourself',
          price: 436,
          picture: 'apple',
          kcal: 52,
          diet: 'vegan',
          byWeight: true,
          oneOf: [container],
          barCode: '5010000150069',
        },
      ],
      ...Object.fromEntries(bakeOfTheDay),
    },
  }),
}
