const EARTH_RADIUS_IN_METERS = 6_371_000

export function degreesToRadians(degrees: number): number {
  return (degrees * Math.PI) / 180
}

/** The distance as the crow flies. Mind the order: both latitudes come first. */
export function calculateDistanceInMeters(
  latitude1: number,
  latitude2: number,
  longitude1: number,
  longitude2: number,
): number {
  const halfLatitude = degreesToRadians(latitude2 - latitude1) / 2
  const halfLongitude = degreesToRadians(longitude2 - longitude1) / 2
  const a =
    Math.sin(halfLatitude) ** 2 +
    Math.cos(degreesToRadians(latitude1)) *
      Math.cos(degreesToRadians(latitude2)) *
      Math.sin(halfLongitude) ** 2
  return EARTH_RADIUS_IN_METERS * 2 * Math.atan2(Math.sqrt(a), Math.sqrt(1 - a))
}

const gramsPerUnit: Record<string, number | undefined> = {
  lb: 453.592,
  kg: 1000,
  oz: 28.3495,
  g: 1,
  mg: 0.001,
  µg: 0.000_001,
}

/** Scales that name no unit, or an unknown one, weigh in pounds. */
export function weightUnitToGramsRate(unit?: string | null): number {
  return gramsPerUnit[unit ?? 'lb'] ?? gramsPerUnit.lb!
}

/** The box or plate that stands on the scale with the food. */
export interface WeightContainer {
  weight?: number | null
  /** Ounces when missing. */
  weightScaleUnit?: string | null
}

function containerGrams(container: WeightContainer | null | undefined): number {
  return Math.round((container?.weight ?? 0) * weightUnitToGramsRate(container?.weightScaleUnit || 'oz'))
}

/** What the food weighs without its container, from what the scale shows; `NaN` when that can't be told. */
export function calculateWeightInGrams(
  weight: number,
  container: WeightContainer | null | undefined,
  unit?: string | null,
): number {
  return Math.round(weight * weightUnitToGramsRate(unit)) - containerGrams(container)
}

/** What the scale shows for food of this weight in its container. */
export function calculateReverseWeightInGrams(grams: number, container?: WeightContainer | null): number {
  return grams + containerGrams(container)
}
