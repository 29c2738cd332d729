/** Used where the position of the phone isn't known. */
export const DEFAULT_POSITION = { latitude: 35.6604638, longitude: 139.7292487 } as const
