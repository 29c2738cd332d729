/*
 * Checks which picture a dietary label or a cuisine gets, and which labels a dish shows on its
 * card. Single labels go through the picture functions first. Then small items, built level by
 * level, go through the functions that read only the last level.
 */
import { describe, expect, it } from 'vitest'
import type { MenuItem } from '../records/menu'
import type { DietaryLabel } from '../records/nutrition'
import { getDietaryImagesToShow, hasVelmiraDietaryLabel, withCuisinePicture, withPicture } from './labels'

it.each([
  [1, undefined, '/img/dietary-label/vegetarian.png'],
  [1, 'own.png', 'own.png'],
  [187, 'own.png', '/img/dietary-label/dietary-9/187.png'],
  [3, '', ''],
])('label %i sent with %s shows %s', (id, imageFilename, shown) => {
  // Label 3 has no picture of its own in the app either, so its empty text comes back unchanged.
  expect(withPicture({ id, name: '', imageFilename }).imageFilename).toBe(shown)
})

it('finds the picture of a cuisine by its English name', () => {
  const cuisine = { id: 1, name: 'Middle Eastern', imageFilePath: '' }
  expect(withCuisinePicture(cuisine, '/images').imageFilePath).toBe('/images/cuisines/middleeastern.png')
})

describe('the pictures of an item', () => {
  const labels: DietaryLabel[] = [
    { id: 1, name: 'Vegetarian', imageFilename: 'a.png', brenmoorPhotoFilename: 'b.png' },
    { id: 2, name: 'Vegan', imageFilename: 'c.png' },
    { id: 3, name: 'Halal' },
  ]
  const item = (...levels: [id: number, type: number][][]) =>
    ({
      menuItemLevels: levels.map((level) => ({ dietaryLabels: level.map(([id, type]) => ({ id, type })) })),
    }) as unknown as MenuItem
  // The last level names label 2 twice and label 3, which has no picture. The result follows the
  // order of `labels`, not that of the level, so a.png comes before c.png.
  const small = item(
    [[1, 1]],
    [
      [3, 1],
      [2, 1],
      [1, 1],
      [2, 1],
    ],
  )

  it.each<[string, MenuItem, boolean, number, (string | undefined)[]]>([
    ['are those of its last level that have one', small, false, 9, ['a.png', 'c.png']],
    ['leave out labels that do not hold', item([[1, 0]]), false, 9, []],
    ['are none without levels', item(), false, 9, []],
    ['are the store’s own for one partner', small, true, 9, ['/images/dietary-labels/corvane/b.png']],
    ['are the usual ones for others', small, true, 4, ['a.png', 'c.png']],
  ])('%s', (_, of, brenmoorTag, partnerId, expected) => {
    // With the tag and partner 9, label 2 drops out for want of a `brenmoorPhotoFilename`.
    const shown = getDietaryImagesToShow(labels, of, { brenmoorTag }, { partnerId, images: '/images' })
    expect(shown.map((label) => label.imageFilename)).toEqual(expected)
  })

  it('mark the dishes of one client by the last level', () => {
    // The third dish ends in an empty level, which hides the label 50 of the level before it.
    expect([item([[50, 1]]), item([[50, 0]]), item([[50, 1]], [])].map(hasVelmiraDietaryLabel)).toEqual([
      true,
      false,
      false,
    ])
  })
})
