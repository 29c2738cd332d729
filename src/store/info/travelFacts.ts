import type { TravelStatus } from '../../catalogue/stores/StoreDetailsService'
import type { TextService } from '../../foundation/texts/TextService'

/** How far a store is, in words. A zero means that it isn't known. */
export function travelFacts(
  { distanceInMeters, drivingTimeInSeconds, walkingTimeInSeconds }: TravelStatus,
  texts: Pick<TextService, 'state' | 't'>,
): string[] {
  const minutes = (seconds: number) => Math.max(1, Math.round(seconds / 60))
  const kilometres = new Intl.NumberFormat(texts.state.language, {
    minimumFractionDigits: 1,
    maximumFractionDigits: 1,
  }).format(distanceInMeters / 1000)
  return [
    walkingTimeInSeconds > 0 && `${minutes(walkingTimeInSeconds)} ${texts.t('MINUTES_WALK').toLowerCase()}`,
    drivingTimeInSeconds > 0 &&
      `${minutes(drivingTimeInSeconds)} ${texts.t('MIN')} ${texts.t('DRIVE')}`.toLowerCase(),
    distanceInMeters > 0 && `${kilometres} km`,
  ].filter((fact) => fact !== false)
}

/** The facts that are missing without the customer’s position. */
export const unknownTravel = (texts: Pick<TextService, 't'>): string[] =>
  [texts.t('MINUTES_WALK'), `${texts.t('MIN')} ${texts.t('DRIVE')}`, texts.t('DISTANCE')].map(
    (fact) => fact + texts.t('COLON') + texts.t('UNAVAILABLE'),
  )
