/*
 * Checks the labels around an item: allergen words in bold, pictures for the carbon grade, loyalty
 * badges and the rows of the nutrition table. Each part passes small records to one function and
 * compares its whole result or the fields that matter. Tests vary the shared records by spreading
 * them into new ones.
 */
import { describe, expect, it } from 'vitest'
import { normaliseCustomer, type Customer } from '../../customer/customer'
import type { Store } from '../records/store'
import { carbonPictures } from './carbonPictures'
import { processMenuItemIngredients } from './ingredients'
import { menuItemLoyaltySchemes } from './loyaltyBadges'
import { nutritionRows } from './nutritionRows'

const index = (...names: string[]) => new Map(names.map((name, id) => [id, { id, name }]))

// 'Cereals (Wheat)' loses its brackets and gives two words, of which only 'wheat' occurs. In
// 'peanuts' the match at its first letter wins before the 'nut' inside it is reached. '< 1%' isn't
// taken for a tag, since a tag needs a letter after its sign.
it.each([
  ['Wheat flour, MILK, eggs', ['Milk', 'Eggs'], 'Wheat flour, <b>MILK</b>, <b>eggs</b>'],
  ['Wheat flour', ['Milk', 'Cereals (Wheat)'], '<b>Wheat</b> flour'],
  ['peanuts, nut', ['Nut', 'Peanuts'], '<b>peanuts</b>, <b>nut</b>'],
  // A sign alone would mark everything, and a tag isn't an ingredient.
  ['Fish & chips', ['Nuts & seeds', 'Fish -'], '<b>Fish</b> & chips'],
  ['<b class="egg">egg</b>, < 1% egg', ['Egg', 'B'], '<b class="egg"><b>egg</b></b>, < 1% <b>egg</b>'],
  ['Soy+ (10%)', ['Soy+'], '<b>Soy+</b> (10%)'],
  ['Water', [], 'Water'],
  [null, ['Milk'], ''],
])('marks allergens in %s', (ingredients, names, expected) => {
  expect(processMenuItemIngredients({ ingredients }, index(...names))).toBe(expected)
})

// The columns are the grade, the store's tags, and the large and the small picture. Tag 62
// together with 29 gives the cloud, not the forest of 29 alone. The letter in a file name needn't
// be the grade: C with tag 30 expects eat_A.png.
it.each([
  ['B', [62, 29], 'cloud_B.png', 'only_cloud_B.png'],
  ['C', [30], 'eat_A.png', 'eat_A.png'],
  ['C_MID', [81], 'brenmoor_C.png', 'brenmoor_C.png'],
  ['C_MID', [29], 'forest.svg', 'forest.svg'],
  ['F', [29], 'forest.svg', 'forest.svg'],
])('shows the carbon grade %s in a store with the tags %j', (category, tagIds, large, small) => {
  expect(carbonPictures(category, { tagIds, isWendellGermanyCorvane: false })).toEqual({
    displayCarbonFootprintCategoryImage: `/img/carbon-footprint-category/${large}`,
    iconCarbonFootprintCategoryImage: `/img/carbon-footprint-category/${small}`,
  })
})

// Either lack is enough for null: the first store has a grade but no tag with pictures, the second
// has tag 29 but an empty grade.
it('shows no carbon grade without one, or in a store without pictures', () => {
  const store = { tagIds: [1], isWendellGermanyCorvane: false }
  expect([carbonPictures('A', store), carbonPictures('', { ...store, tagIds: [29] })]).toEqual([null, null])
})

describe('loyalty badges', () => {
  const place = { store: { currency: 'eur', hasViewOnly: false }, viewOnly: false, primaryHex: '#c73a1d' }
  // It lists no item, so as it stands it gives no badge; tests add menuItemIds or
  // rewardMenuItemIds. Its only rate is in pounds, hence 0 points in a store that uses euros.
  const scheme = {
    concurrentLoyaltyId: 1,
    rewards: 1,
    earnType: 1,
    earningRates: [{ currency: 'GBP', lowestDenominationUnitsPerPoint: 10 }],
  }
  const customer = (schemes: object[]) =>
    normaliseCustomer({ loyaltyRewards: 0, concurrentLoyaltyCustomers: schemes } as Partial<Customer>)
  const badges = (schemes: object[], where = place, loyalty = false) =>
    menuItemLoyaltySchemes({ id: 5, loyalty }, customer(schemes), where)

  it('say what an item earns, and whether it is a reward', () => {
    const earning = { ...scheme, menuItemIds: [5] }
    const reward = { ...scheme, earnType: 0, rewardMenuItemIds: [5], hexCode: '#000000' }
    // Three schemes go in, but the bare one is dropped; the legacy badge comes from the item's own
    // flag and stands first.
    const { loyaltySchemes, defaultLoyaltyScheme } = badges([earning, reward, scheme], place, true)
    expect(loyaltySchemes).toMatchObject([
      { type: 'legacy', eligibleForRedemption: false, pointsValue: 1 },
      {
        type: 'concurrent',
        earnsPoints: true,
        eligibleForRedemption: false,
        pointsValue: 0,
        hexCode: '#c73a1d',
      },
      {
        type: 'concurrent',
        earnsPoints: false,
        eligibleForRedemption: true,
        pointsValue: 1,
        hexCode: '#000000',
      },
    ])
    expect(defaultLoyaltyScheme).toBe(loyaltySchemes[0])
    // Without the legacy badge no default is left: one scheme earns by amount, and the other only
    // offers a reward.
    expect(badges([earning, reward]).defaultLoyaltyScheme).toBeNull()
    const inPounds = { ...place, store: { currency: 'gbp', hasViewOnly: false } }
    expect(badges([earning], inPounds).loyaltySchemes).toMatchObject([{ pointsValue: 10 }])
  })

  it('are missing where nothing can be ordered', () => {
    expect(badges([], { ...place, viewOnly: true }, true).loyaltySchemes).toEqual([])
    expect(
      badges([], { ...place, store: { currency: 'eur', hasViewOnly: true } }, true).loyaltySchemes,
    ).toEqual([])
  })
})

describe('the nutrition table', () => {
  // The ordinality differs from the order here, so sorting shows in the results. The unsafeName of
  // Saturates must not come through: the expected labels don't contain it.
  const rows = {
    energyLevels: [
      { id: 4, unit: 'Kcal', name: 'Energy', ordinality: 1 },
      { id: 9, unit: 'Kjoules', name: 'Energy', ordinality: 2 },
    ],
    otherNutrients: [
      { id: 6, name: 'Salt', ordinality: 1 },
      { id: 5, name: 'Saturates', ordinality: 3, us: { name: 'Saturated Fat' }, unsafeName: '<img src=x>' },
      { id: 20, name: 'Protein', ordinality: 2, de: { name: 'Eiweiß' } },
    ],
  }
  // The translation gives back its key, so a label such as ENERGY_KJ is the key of a text, not its
  // wording.
  const shown = (store: Partial<Store>, language = 'en') =>
    nutritionRows(rows, { store: store as Store, texts: { state: { language }, t: (key) => key } })
  const labels = (store: Partial<Store>, language?: string) => {
    const { energyLevels, otherNutrients } = shown(store, language)
    return [...energyLevels, ...otherNutrients].map((row) => row.unsafeName || row.name)
  }

  it('follows the store’s country', () => {
    const indent = '&nbsp;'.repeat(4)
    expect(labels({})).toEqual(['Energy', 'Energy', 'Salt', 'Protein', 'Saturates'])
    // A German store has its own order: kilojoules lead although their ordinality is 2, and salt
    // goes last although its ordinality is 1.
    expect(labels({ isGermanyStore: true }, 'de')).toEqual([
      'ENERGY_KJ',
      `${indent}(KCAL)`,
      'Eiweiß',
      `${indent}OF_WHICH_SATURATES`,
      'Salt',
    ])
    expect(labels({ country: 'US' }).at(-1)).toBe(`${indent}Saturated Fat`)
  })

  it('shows the main nutrients in bold, in some stores less exactly', () => {
    const looks = (fourthTag: boolean) =>
      shown({ fourthTag }).otherNutrients.map(({ bold, decimalPlaces }) => [bold, decimalPlaces])
    // The rows are Salt, Protein and Saturates, as in the first order above. With the fourthTag
    // only the second row changes, from two decimal places to one.
    expect(looks(false)).toEqual([
      [true, 2],
      [true, 2],
      [false, 2],
    ])
    expect(looks(true)).toEqual([
      [true, 2],
      [true, 1],
      [false, 2],
    ])
  })
})
