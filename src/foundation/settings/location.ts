/** Stands in where nobody knows the phone's place. */
export const DEFAULT_POSITION = { latitude: 35.6604638, longitude: 139.7292487 } as const
