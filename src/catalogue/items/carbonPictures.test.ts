import { expect, it } from 'vitest'
import { carbonPictures } from './carbonPictures'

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

it('shows no carbon grade without one, or in a store without pictures', () => {
  const store = { tagIds: [1], isWendellGermanyCorvane: false }
  expect([carbonPictures('A', store), carbonPictures('', { ...store, tagIds: [29] })]).toEqual([null, null])
})
