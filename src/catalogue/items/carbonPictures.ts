import { packaged } from '../../foundation/packaged'
import {
  BRENMOOR_CARBON_TAG_ID,
  CLOUD_CARBON_TAG_ID,
  LETTER_CARBON_TAG_ID,
  SINGLE_GRADE_CARBON_TAG_ID,
} from '../../foundation/settings/clients/menus'
import type { MenuItem } from '../records/menu'
import type { Store } from '../records/store'

type CarbonPictures = Pick<
  MenuItem,
  'displayCarbonFootprintCategoryImage' | 'iconCarbonFootprintCategoryImage'
>
type TaggedStore = Pick<Store, 'tagIds' | 'isWendellGermanyCorvane'>

/** Files of a set by grade, "A" to "E". The small picture is another one only where the set says so. */
interface PictureSet {
  isUsedBy: (store: TaggedStore) => boolean
  large: (grade: string) => string
  small?: (grade: string) => string
  /** True where grades may be written "C_MID". */
  hasSteps?: boolean
}

const tagged = (tag: number) => (store: TaggedStore) => store.tagIds?.includes(tag) ?? false
const smileys: Readonly<Record<string, string>> = { A: 'Smiley1.png', B: 'Smiley2.png' }

/** Sets of pictures. A store with several uses the first. */
const sets: readonly PictureSet[] = [
  {
    isUsedBy: tagged(CLOUD_CARBON_TAG_ID),
    large: (grade) => `cloud_${grade}.png`,
    small: (grade) => `only_cloud_${grade}.png`,
  },
  { isUsedBy: tagged(SINGLE_GRADE_CARBON_TAG_ID), large: () => 'eat_A.png' },
  { isUsedBy: (store) => store.isWendellGermanyCorvane, large: (grade) => smileys[grade] ?? 'Smiley3.png' },
  { isUsedBy: tagged(LETTER_CARBON_TAG_ID), large: (grade) => `${grade}.png` },
  { isUsedBy: tagged(BRENMOOR_CARBON_TAG_ID), large: (grade) => `brenmoor_${grade}.png`, hasSteps: true },
]

const UNKNOWN_GRADE = 'forest.svg'

/** Pictures for a grade. Null where the item or its store shows none: its pictures stay as they are. */
export function carbonPictures(category: string, store: TaggedStore | null): CarbonPictures | null {
  const set = store && sets.find((each) => each.isUsedBy(store))
  if (!category || !set) return null
  const grade = (set.hasSteps ? /^([A-E])(_MIN|_MID|_MAX)?$/ : /^([A-E])$/).exec(category)?.[1]
  const fileOf = (file: PictureSet['large']) =>
    packaged(`carbon-footprint-category/${grade ? file(grade) : UNKNOWN_GRADE}`)
  return {
    displayCarbonFootprintCategoryImage: fileOf(set.large),
    iconCarbonFootprintCategoryImage: fileOf(set.small ?? set.large),
  }
}
