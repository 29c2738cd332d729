/*
 * Builds the menu of outlet 51 once, when the module loads. The breakfast hours and the group of
 * greens are made first, since several dishes share them. Dishes here use many of the optional
 * fields, such as nutrients, notice, serving times and a customer group, and `itemOf` turns each
 * into its own part of the record. A dish that lacks one gets an empty list or a zero, or the
 * field is left out.
 */
import { hours, weekdays } from '../stores/common'
import { choice } from './choices'
import { menuOf } from './menuOf'

/**
 * Both breakfast dishes hold this same list, so other hours apply to both at once. Their
 * descriptions say "Until eleven" in words and have to be changed along with the 11.
 */
const breakfast = hours(weekdays, 7, 11)
/**
 * Garlic greens are preselected as the first modifier and cost nothing, so the chicken starts at
 * 890. Double greens add 90 and make it 980; the sea bass goes from 1150 to 1240 in the same way.
 */
const greens = choice(5101, 'On the side', { min: 1, max: 1 }, [
  ['Garlic greens', 0],
  ['Roast potatoes', 0],
  ['Double greens', 90],
])

/**
 * `group` puts a second heading within Hot plates; the roast has none. `onlyFor: 4` becomes a list
 * with customer group 4, whereas the other dishes send an empty list, which stands for no limit.
 * The cake's 24 hours become 86400 seconds, both as its notice and as its preparation time. The
 * four values in `nutrients` become four rows for each size of a dish, and dishes without them
 * send no rows. The greens are the only group that dishes use here, so they are all that
 * `modifiers` needs.
 */
export const larder = {
  modifiers: [greens],
  menu: menuOf(51, {
    Food: {
      'Hot plates': [
        {
          name: 'Baked lemon chicken',
          description: 'Half a chicken, thyme, pan juices',
          price: 890,
          picture: 'curry',
          kcal: 640,
          carbon: 1900,
          nutrients: { protein: 48, fat: 31, carbohydrates: 22, fibre: 4 },
          popular: true,
          group: 'From the oven',
          oneOf: [greens],
        },
        {
          name: 'Squash and sage lasagne',
          description: 'Five layers, crisp on top',
          price: 780,
          picture: 'pasta',
          kcal: 690,
          carbon: 750,
          contains: ['gluten', 'milk', 'eggs'],
          diet: 'vegetarian',
          nutrients: { protein: 24, fat: 29, carbohydrates: 74, fibre: 8 },
          group: 'From the oven',
        },
        {
          name: 'Sea bass with fennel',
          description: 'Crisp skin, orange butter',
          price: 1150,
          picture: 'fish',
          kcal: 520,
          carbon: 1400,
          contains: ['fish', 'milk'],
          nutrients: { protein: 39, fat: 28, carbohydrates: 12, fibre: 5 },
          group: 'From the pan',
          oneOf: [greens],
        },
        {
          name: 'Crisp tofu, chilli and lime',
          description: 'Rice, peanuts, a lot of herbs',
          price: 740,
          picture: 'stirFry',
          kcal: 560,
          carbon: 390,
          contains: ['soya', 'peanuts'],
          diet: 'vegan',
          nutrients: { protein: 27, fat: 21, carbohydrates: 66, fibre: 9 },
          group: 'From the pan',
        },
        {
          name: 'Members’ Sunday roast',
          description: 'For the people of the yard, all week long',
          price: 950,
          picture: 'cheese',
          kcal: 830,
          carbon: 2600,
          contains: ['gluten', 'milk', 'eggs'],
          onlyFor: 4,
        },
      ],
      Breakfast: [
        {
          name: 'Skillet eggs',
          description: 'Tomatoes, spinach, toast. Until eleven',
          price: 620,
          picture: 'egg',
          kcal: 480,
          contains: ['eggs', 'gluten'],
          diet: 'vegetarian',
          served: breakfast,
        },
        {
          name: 'Oat pancakes',
          description: 'Berries and maple syrup. Until eleven',
          price: 580,
          picture: 'pancakes',
          kcal: 540,
          contains: ['gluten', 'milk', 'eggs'],
          diet: 'vegetarian',
          served: breakfast,
        },
      ],
      'To order': [
        {
          name: 'Celebration cake',
          description: 'Serves twelve. Please give us a day',
          price: 3200,
          picture: 'cake',
          kcal: 4100,
          contains: ['gluten', 'milk', 'eggs'],
          diet: 'vegetarian',
          hoursOfNotice: 24,
        },
      ],
      'For the box': [
        {
          name: 'Cheddar scone',
          description: 'Only in the picnic box',
          price: 260,
          picture: 'pretzel',
          kcal: 310,
          contains: ['gluten', 'milk', 'eggs'],
          diet: 'vegetarian',
        },
        {
          name: 'Pickled vegetables',
          description: 'Only in the picnic box',
          price: 240,
          picture: 'celery',
          kcal: 40,
          contains: ['mustard', 'celery'],
          diet: 'vegan',
        },
      ],
    },
    Drinks: {
      Drinks: [
        {
          name: 'Elderflower fizz',
          description: 'Cold, not too sweet',
          price: 290,
          picture: 'lemonade',
          kcal: 80,
          diet: 'vegan',
        },
        {
          name: 'Pot of tea',
          description: 'For one',
          price: 220,
          picture: 'tea',
          kcal: 5,
          diet: 'vegan',
        },
      ],
    },
  }),
}
