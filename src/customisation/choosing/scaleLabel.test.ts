import { expect, it } from 'vitest'
import { sampleItem } from '../../../testing/menu'
import { gramsOnScale, readScaleLabel, readWeight } from './scaleLabel'

const inPounds = sampleItem({ menuItemLevels: [{ netWeightUnit: 'lb' }] })

/** The second column: scanned by itself. The third: scanned for a dish that is open, which leaves no doubt. */
it.each<[string, number | null, number | null]>([
  ['weight 0,35kg', 350, 350],
  ['0.35 KG', 159, 159],
  ['1.2.3 kg', null, null],
  ['500g', 500, 500],
  ['1,5', 680, 680],
  ['Weight 1 kg', null, 1000],
  ['12 34', null, 559_733],
  ['ABC12DEF3', null, 55_792],
  ['0 kg', null, null],
  ['100000 g', 100_000, 100_000],
  ['100001 g', null, 100_001],
  ['croissant', null, null],
])('"%s" is %s grams of a dish in pounds', (text, alone, forDish) => {
  const grams = [readScaleLabel(text), readWeight(text)].map(
    (label) => label && gramsOnScale(label, inPounds),
  )
  expect(grams).toEqual([alone, forDish])
})
