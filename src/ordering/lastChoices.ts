/** Under which the phone keeps what people chose last at a store. */
export const lastPlaceKey = (storeId: number | string): string => `previousMeetingRoomId-${storeId}`
export const lastTimeKey = (storeId: number | string): string => `previousSelectedTime-${storeId}`
