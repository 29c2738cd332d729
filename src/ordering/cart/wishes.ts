/** Of the words for the kitchen. */
export const MOST_LETTERS = 1000
