import { expect, it } from 'vitest'
import { rootFontSize } from './textSize'

it.each([
  ['ios', 'UICTContentSizeCategoryXS', '8.5px'],
  ['ios', 'UICTContentSizeCategoryL', '10px'],
  ['ios', 'UICTContentSizeCategoryXXXL', '11.5px'],
  ['ios', 'UICTContentSizeCategoryAccessibilityM', '12px'],
  ['ios', 'UICTContentSizeCategoryAccessibilityXXXL', '14px'],
  ['ios', 'something new', '10px'],
  ['ios', null, '10px'],
  ['android', 'UICTContentSizeCategoryXS', '10px'],
] as const)('%s, %s: %s', (platform, category, size) => {
  expect(rootFontSize(platform, category)).toBe(size)
})
