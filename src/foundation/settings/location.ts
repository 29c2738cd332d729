/** Stands in for the place of a phone that nobody knows. */
export const DEFAULT_POSITION = { latitude: 35.6604638, longitude: 139.7292487 } as const
