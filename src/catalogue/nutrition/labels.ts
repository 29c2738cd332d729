import { packaged } from '../../foundation/packaged'
import type { DietaryLabelEntry, MenuItem } from '../records/menu'
import type { CuisineLabel, DietaryLabel } from '../records/nutrition'
import type { Store } from '../records/store'
import {
  BRENMOOR_LABEL_PARTNER_IDS,
  VELMIRA_DIETARY_LABEL_ID,
} from '../../foundation/settings/clients/labels'

/** Pictures packaged with the app, for labels that come without one. */
const packagedPictures: Readonly<Record<number, string>> = {
  1: 'vegetarian',
  2: 'vegan',
  185: 'veg',
  186: 'non-veg',
  45: 'green',
  46: 'yellow',
  47: 'red',
}

/** Pictures of the app that go before those with which these labels come. */
const ownPictures: Readonly<Record<number, string>> = { 187: 'dietary-9/187' }

export function withPicture(label: DietaryLabel): DietaryLabel {
  const own = ownPictures[label.id]
  if (!own && label.imageFilename) return label
  const name = own ?? packagedPictures[label.id]
  return name ? { ...label, imageFilename: packaged(`dietary-label/${name}.png`) } : label
}

/** A cuisine with its picture, which bears its English name. */
export function withCuisinePicture(label: CuisineLabel, images: string): CuisineLabel {
  const file = label.name.toLowerCase().replaceAll(/\s/g, '')
  return { ...label, imageFilePath: `${images}/cuisines/${file}.png` }
}

/** Whether a dish deserves a label. Menus also name those that it is known not to deserve, as type 0. */
export const isDeserved = ({ type }: Pick<DietaryLabelEntry, 'type'>): boolean => type === 1

function labelsOf(item: Pick<MenuItem, 'menuItemLevels'>): Set<number> {
  const labels = item.menuItemLevels.at(-1)?.dietaryLabels ?? []
  return new Set(labels.filter(isDeserved).map(({ id }) => id))
}

/** Pictures of the dietary labels on an item's card. */
export function getDietaryImagesToShow(
  labels: readonly DietaryLabel[],
  item: Pick<MenuItem, 'menuItemLevels'>,
  store: Pick<Store, 'brenmoorTag'> | null,
  build: { partnerId: number; images: string },
): DietaryLabel[] {
  const ids = labelsOf(item)
  const shown = labels.filter((label) => ids.has(label.id))
  if (!store?.brenmoorTag || !BRENMOOR_LABEL_PARTNER_IDS.includes(build.partnerId))
    return shown.filter((label) => label.imageFilename)
  return shown
    .filter((label) => label.brenmoorPhotoFilename)
    .map((label) => ({
      ...label,
      imageFilename: `${build.images}/dietary-labels/corvane/${label.brenmoorPhotoFilename}`,
    }))
}

export function hasVelmiraDietaryLabel(item: Pick<MenuItem, 'menuItemLevels'>): boolean {
  return labelsOf(item).has(VELMIRA_DIETARY_LABEL_ID)
}
