/*
 * Describes outlet 81 in Dutch, with two dishes sold by weight and two sold by the piece. The
 * spread is built first, since the sandwich refers to it and the outlet lists it.
 */
import { choice } from './choices'
import { menuOf } from './menuOf'

/**
 * Exactly one spread is taken, and neither carries an extra price. Each brings its own allergen,
 * beside the gluten of the bread.
 */
const spread = choice(8101, 'Beleg', { min: 1, max: 1 }, [
  ['Oude kaas', 0, ['milk']],
  ['Hummus', 0, ['sesame']],
])

/**
 * The weighed dishes name no container to choose, unlike the salads of outlet 21. They take 81001
 * and 81002, the bread part 81003 and 81004.
 */
export const wagenschuur = {
  modifiers: [spread],
  menu: menuOf(81, {
    Eten: {
      'Per gewicht': [
        {
          name: 'Saladebar',
          description: 'Schep zelf op en leg het op de weegschaal',
          price: 1490,
          picture: 'salad',
          kcal: 95,
          diet: 'vegetarian',
          byWeight: true,
        },
        {
          name: 'Warme keuken',
          description: 'Stamppot, groenten en jus',
          price: 1790,
          picture: 'curry',
          kcal: 130,
          contains: ['milk', 'celery'],
          byWeight: true,
        },
      ],
      Brood: [
        {
          name: 'Boterham',
          description: 'Zuurdesem, vers van de bakker',
          price: 425,
          picture: 'sandwich',
          kcal: 390,
          contains: ['gluten'],
          diet: 'vegetarian',
          popular: true,
          oneOf: [spread],
        },
        {
          name: 'Erwtensoep',
          description: 'Met roggebrood',
          price: 495,
          picture: 'soup',
          kcal: 360,
          contains: ['celery', 'gluten'],
        },
      ],
    },
  }),
}
