/*
 * Builds the menus of outlets 61 to 70 from six dishes that they share. `kitchen` adds the coffee
 * and the lemonade to each menu, so the lists at the end name only the food. A change to one dish
 * therefore shows at each outlet that serves it.
 */
import type { Dish } from './dishes'
import { menuOf } from './menuOf'

const soup: Dish = {
  name: 'Smoked tomato soup',
  description: 'With a cheese toast',
  price: 520,
  picture: 'soup',
  kcal: 380,
  contains: ['gluten', 'milk', 'celery'],
  diet: 'vegetarian',
  popular: true,
}
const roll: Dish = {
  name: 'Crab roll',
  description: 'Lemon mayonnaise, chives',
  price: 890,
  picture: 'baguette',
  kcal: 460,
  contains: ['crustaceans', 'gluten', 'eggs'],
}
const dumplings: Dish = {
  name: 'Leek dumplings',
  description: 'Eight, steamed',
  price: 680,
  picture: 'dumplings',
  kcal: 410,
  contains: ['gluten', 'soya'],
  diet: 'vegan',
  popular: true,
}
const crisps: Dish = {
  name: 'Seaweed crisps',
  description: 'Baked, not fried',
  price: 210,
  picture: 'seeds',
  kcal: 120,
  contains: ['sesame'],
  diet: 'vegan',
}
/**
 * The only dish here that earns points; `itemOf` sends false for the others.
 */
const coffee: Dish = {
  name: 'Filter coffee',
  description: 'From a roaster across the water',
  price: 240,
  picture: 'coffee',
  kcal: 5,
  diet: 'vegan',
  loyalty: true,
}
const lemonade: Dish = {
  name: 'Rhubarb lemonade',
  description: 'Sharp and pink',
  price: 290,
  picture: 'lemonade',
  kcal: 100,
  diet: 'vegan',
}

/**
 * The id is given twice for each outlet, as key and as argument, and the two must agree.
 * `modifiers` is empty, so a shared dish can't have a group of choices unless its record is added
 * here.
 */
const kitchen = (storeId: number, dishes: Dish[]) => ({
  modifiers: [],
  menu: menuOf(storeId, { Food: { 'All day': dishes }, Drinks: { Drinks: [coffee, lemonade] } }),
})

/** Menus of the quay, whose outlets differ in how food reaches people, not in what they cook. */
export const lighthouseQuay = {
  61: kitchen(61, [soup, roll]),
  62: kitchen(62, [soup, crisps]),
  63: kitchen(63, [dumplings, crisps]),
  64: kitchen(64, [roll, dumplings]),
  65: kitchen(65, [crisps, roll]),
  66: kitchen(66, [soup, roll, dumplings]),
  67: kitchen(67, [roll, crisps]),
  68: kitchen(68, [dumplings, soup]),
  69: kitchen(69, [soup, roll]),
  70: kitchen(70, [soup, crisps]),
}
