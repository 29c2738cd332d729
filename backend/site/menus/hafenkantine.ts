/*
 * Builds the German menu of outlet 31 once, when the module loads. The side group is made first,
 * because the Backfisch refers to it and `modifiers` carries its record. A heading holds either a
 * plain list of dishes or an object that ties its dishes to a day or to a week of the rotation.
 * Some dishes bring a French name and description, which `itemOf` passes on as they are; for the
 * others it leaves `fr` out.
 */
import { choice } from './choices'
import { menuOf } from './menuOf'

/**
 * Kartoffelsalat is the default, as `itemOf` preselects the first modifier. Its mustard is already
 * among the allergens of the Backfisch, and `itemOf` drops duplicates, so the dish starts with
 * fish, gluten, eggs and mustard. Were Gurkensalat first, milk would join them.
 */
const side = choice(3101, 'Beilage', { min: 1, max: 1 }, [
  ['Kartoffelsalat', 0, ['mustard']],
  ['Pommes', 0],
  ['Gurkensalat', 0, ['milk']],
])

/**
 * Days count from 1 for Monday, so `dayOfWeek: 5` is Friday. `hideFromCustomer` is set by hand and
 * doesn't follow from `week`: when the rotation moves on from week 1 to week 2, the flag has to
 * move from Alpenwoche to Nordische Woche. In `sizes` the first entry is only a name, since its
 * figures are those of the dish: Klein costs 220 with 5 kcal, Groß brings its own 280 and 8. If
 * the coffee's item id were 12, `itemOf` would number these two levels 121 and 122.
 */
export const hafenkantine = {
  modifiers: [side],
  menu: menuOf(31, {
    Speisen: {
      Suppen: [
        {
          name: 'Linsensuppe',
          description: 'Mit Wurzelgemüse und Essig',
          price: 490,
          picture: 'soup',
          kcal: 360,
          carbon: 260,
          contains: ['celery'],
          diet: 'vegan',
          popular: true,
          fr: { name: 'Soupe de lentilles', description: 'Légumes racines, un trait de vinaigre' },
        },
      ],
      Tagesteller: [
        {
          name: 'Backfisch',
          description: 'Seelachs im Bierteig, Remoulade',
          price: 890,
          picture: 'fish',
          kcal: 680,
          carbon: 1100,
          contains: ['fish', 'gluten', 'eggs', 'mustard'],
          popular: true,
          oneOf: [side],
          fr: { name: 'Poisson frit', description: 'Lieu noir en pâte à la bière, rémoulade' },
        },
        {
          name: 'Käsespätzle',
          description: 'Bergkäse, Röstzwiebeln',
          price: 790,
          picture: 'pasta',
          kcal: 740,
          carbon: 1400,
          contains: ['gluten', 'milk', 'eggs'],
          diet: 'vegetarian',
          fr: { name: 'Spätzle au fromage', description: 'Fromage de montagne, oignons frits' },
        },
        {
          name: 'Bratwurst im Brötchen',
          description: 'Mit mittelscharfem Senf',
          price: 420,
          picture: 'mustard',
          kcal: 520,
          contains: ['gluten', 'mustard'],
        },
        {
          name: 'Pilzpfanne',
          description: 'Champignons, Kräuter, Reis',
          price: 760,
          picture: 'stirFry',
          kcal: 470,
          carbon: 390,
          contains: ['soya'],
          diet: 'vegan',
        },
      ],
      'Fisch am Freitag': {
        dayOfWeek: 5,
        dishes: [
          {
            name: 'Matjes nach Hausfrauenart',
            description: 'Apfel, Zwiebel, saure Sahne, Pellkartoffeln',
            price: 920,
            picture: 'fish',
            kcal: 590,
            carbon: 900,
            contains: ['fish', 'milk', 'mustard'],
            fr: {
              name: 'Hareng à la crème',
              description: 'Pomme, oignon, pommes de terre en robe des champs',
            },
          },
        ],
      },
      'Nordische Woche': {
        week: 1,
        dishes: [
          {
            name: 'Köttbullar',
            description: 'Rahmsauce, Preiselbeeren, Kartoffelstampf',
            price: 860,
            picture: 'pasta',
            kcal: 710,
            carbon: 2400,
            contains: ['gluten', 'milk', 'eggs'],
          },
        ],
      },
      Alpenwoche: {
        week: 2,
        hideFromCustomer: true,
        dishes: [
          {
            name: 'Kaiserschmarrn',
            description: 'Mit Zwetschgenröster',
            price: 690,
            picture: 'pancakes',
            kcal: 640,
            contains: ['gluten', 'milk', 'eggs'],
            diet: 'vegetarian',
          },
        ],
      },
      Backwaren: [
        {
          name: 'Laugenbrezel',
          description: 'Mit grobem Salz',
          price: 160,
          picture: 'pretzel',
          kcal: 240,
          contains: ['gluten'],
          diet: 'vegan',
        },
        {
          name: 'Erdbeerkuchen',
          description: 'Ein Stück, mit Sahne',
          price: 340,
          picture: 'cake',
          kcal: 360,
          contains: ['gluten', 'milk', 'eggs'],
          diet: 'vegetarian',
        },
      ],
    },
    Getränke: {
      Getränke: [
        {
          name: 'Filterkaffee',
          description: 'Frisch gebrüht',
          price: 220,
          picture: 'coffee',
          kcal: 5,
          diet: 'vegan',
          sizes: ['Klein', { name: 'Groß', price: 280, kcal: 8 }],
        },
        {
          name: 'Apfelschorle',
          description: '0,3 l, naturtrüb',
          price: 250,
          picture: 'apple',
          kcal: 75,
          diet: 'vegan',
        },
        {
          name: 'Erdbeermilch',
          description: 'Kalt',
          price: 290,
          picture: 'strawberry',
          kcal: 210,
          contains: ['milk'],
          diet: 'vegetarian',
        },
      ],
    },
  }),
}
