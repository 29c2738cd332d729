/** Milliseconds within which a second tap belongs to the first one, and isn't meant for what has come to lie below the finger. */
export const DOUBLE_TAP = 500
