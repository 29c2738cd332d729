/*
 * Describes the menu of outlet 14, with two choices that its dishes share. The choices are built
 * first, because the dishes refer to the very objects under oneOf and anyOf, and the outlet lists
 * the same objects under modifiers. A choice added to a dish belongs in that list as well.
 */
import { choice } from './choices'
import { menuOf } from './menuOf'

/**
 * With min and max both 1, exactly one broth goes with a bowl. Miso and chicken carry 0, while
 * spicy sesame carries 50. The allergens stand with the broth that brings them, so the dish
 * needn't list celery for the sake of the chicken broth.
 */
const broth = choice(1401, 'Choose a broth', { min: 1, max: 1 }, [
  ['Miso', 0, ['soya']],
  ['Chicken', 0, ['celery']],
  ['Spicy sesame', 50, ['sesame', 'soya']],
])
/**
 * A minimum of 0 lets people skip the toppings, and up to three may be taken. Bamboo shoots leave
 * out the third entry, as they bring no allergen to declare.
 */
const toppings = choice(1402, 'Add toppings', { min: 0, max: 3 }, [
  ['Soft egg', 90, ['eggs']],
  ['Bamboo shoots', 70],
  ['Extra noodles', 120, ['gluten']],
])

/**
 * Dish ids run on across parts and categories: the ramen is 14001, the steamed rice 14008 and the
 * jasmine tea 14009. The curry is ordered by its name in orderKinds.ts, so renaming it here means
 * renaming it there.
 */
export const noodleBar = {
  modifiers: [broth, toppings],
  menu: menuOf(14, {
    Food: {
      Noodles: [
        {
          name: 'Tonkotsu ramen',
          description: 'Twelve-hour broth, pork belly, soft egg',
          price: 940,
          picture: 'noodles',
          kcal: 690,
          carbon: 2100,
          contains: ['gluten', 'eggs', 'soya'],
          popular: true,
          oneOf: [broth],
          anyOf: [toppings],
        },
        {
          name: 'Peanut soba salad',
          description: 'Cold buckwheat noodles, crunchy greens',
          price: 780,
          picture: 'stirFry',
          kcal: 520,
          carbon: 480,
          contains: ['gluten', 'peanuts', 'soya'],
          diet: 'vegan',
          anyOf: [toppings],
        },
      ],
      Rice: [
        {
          name: 'Katsu curry',
          description: 'Crisp chicken, mild curry, sticky rice',
          price: 890,
          picture: 'curry',
          kcal: 760,
          carbon: 1400,
          contains: ['gluten', 'eggs', 'mustard'],
          popular: true,
        },
        {
          name: 'Lunch bento',
          description: 'Salmon, rice, pickles, a little salad',
          price: 980,
          picture: 'bento',
          kcal: 610,
          carbon: 1500,
          contains: ['fish', 'soya', 'sesame'],
        },
      ],
      'Small plates': [
        {
          name: 'Pork dumplings',
          description: 'Five, steamed, black vinegar',
          price: 540,
          picture: 'dumplings',
          kcal: 340,
          contains: ['gluten', 'soya'],
        },
        {
          name: 'Salmon nigiri',
          description: 'Four pieces, cut to order',
          price: 620,
          picture: 'sushi',
          kcal: 260,
          contains: ['fish', 'soya'],
        },
        {
          name: 'Prawn crackers',
          description: 'Light and loud',
          price: 250,
          picture: 'prawn',
          kcal: 220,
          contains: ['crustaceans'],
        },
        {
          name: 'Steamed rice',
          description: 'A bowl of it',
          price: 220,
          picture: 'rice',
          kcal: 210,
          diet: 'vegan',
        },
      ],
    },
    Drinks: {
      Drinks: [
        {
          name: 'Jasmine tea',
          description: 'A pot for one',
          price: 260,
          picture: 'tea',
          kcal: 2,
          diet: 'vegan',
        },
        {
          name: 'Yuzu lemonade',
          description: 'Sharp, cold, not too sweet',
          price: 310,
          picture: 'lemonade',
          kcal: 100,
          diet: 'vegan',
        },
      ],
    },
  }),
}
