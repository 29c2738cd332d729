import { packaged } from '../../foundation/packaged'
import type { MenuSubcategory } from '../records/menu'

export interface PictureAddresses {
  imgUrl: string
  defaultImage: string
  /** Folder of the partner. */
  imageHostPath: string
}

type Pictured = Pick<MenuSubcategory, 'mealDeal' | 'photoFilename' | 'localPhotoFilename'>

export function subcategoryPicture(
  { mealDeal, photoFilename, localPhotoFilename }: Pictured,
  { imgUrl, defaultImage, imageHostPath }: PictureAddresses,
): string {
  if (photoFilename)
    return mealDeal
      ? `${imgUrl}/meal-deals/${photoFilename}`
      : `${imgUrl}/menu-items-v2/${imageHostPath}/${photoFilename}`
  return localPhotoFilename ? packaged(localPhotoFilename) : `${imgUrl}/${defaultImage}`
}
