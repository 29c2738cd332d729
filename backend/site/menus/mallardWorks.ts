/*
 * Builds the menus of four outlets through one helper: a counter with the outlet's own lunch and a
 * coffee they share. The outlet's number stands twice, as key and as first argument, and the two
 * must agree, since the ids come from the argument.
 */
import type { Dish } from './dishes'
import { menuOf } from './menuOf'

/**
 * One object serves the four menus, because ids go by place: it becomes 91002 at outlet 91 and
 * 101002 at outlet 101.
 */
const coffee: Dish = {
  name: 'Filter coffee',
  description: 'From a roaster nearby',
  price: 260,
  picture: 'coffee',
  kcal: 5,
  contains: [],
  diet: 'vegan',
  popular: true,
}

/**
 * Lunch stands before Drinks, so a second lunch dish would move the coffee from 91002 to 91003.
 */
const kitchen = (storeId: number, dishes: Dish[]) => ({
  modifiers: [],
  menu: menuOf(storeId, { Counter: { Lunch: dishes, Drinks: [coffee] } }),
})

/** The menus of outlets whose cards lie with Freedompay. */
export const mallardWorks = {
  91: kitchen(91, [
    {
      name: 'Barley risotto',
      description: 'Peas, lemon and a soft egg',
      price: 1000,
      picture: 'rice',
      kcal: 560,
      contains: ['gluten', 'eggs'],
      diet: 'vegetarian',
      popular: true,
    },
  ]),
  92: kitchen(92, [
    {
      name: 'Cinnamon bun',
      description: 'Baked this morning',
      price: 320,
      picture: 'croissant',
      kcal: 390,
      contains: ['gluten', 'milk'],
      diet: 'vegetarian',
      popular: true,
    },
  ]),
  93: kitchen(93, [
    {
      name: 'Ham baguette',
      description: 'Wrapped this morning',
      price: 420,
      picture: 'baguette',
      kcal: 480,
      contains: ['gluten', 'milk'],
    },
  ]),
  101: kitchen(101, [
    {
      name: 'Turkey sandwich',
      description: 'Rye, mustard and pickles',
      price: 1150,
      picture: 'sandwich',
      kcal: 610,
      contains: ['gluten', 'mustard'],
      popular: true,
    },
  ]),
}
