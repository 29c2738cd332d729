import type { StoreCard } from './storeCards'

export interface Slide {
  /** Stands below a video until that plays. */
  picture: string
  video?: string
}

/** Videos first, then the store's own picture, then the others. `pictureOf` knows the address of a store's file. */
export function slidesOf(
  { backgroundImageFilename, storeOptionalResources }: StoreCard,
  pictureOf: (fileName: string) => string,
): Slide[] {
  const files = storeOptionalResources.filter(({ fileName }) => fileName)
  const videos = files.filter(({ isVideoFile }) => isVideoFile)
  const pictures = files.filter(({ isVideoFile }) => !isVideoFile)
  return [
    ...videos.map(({ fileName, placeholderImageFilename }) => ({
      picture: pictureOf(placeholderImageFilename || backgroundImageFilename),
      video: pictureOf(fileName!),
    })),
    { picture: pictureOf(backgroundImageFilename) },
    ...pictures.map(({ fileName }) => ({ picture: pictureOf(fileName!) })),
  ]
}
