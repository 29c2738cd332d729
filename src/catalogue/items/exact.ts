/**
 * Takes the error of binary fractions away before a number is rounded: 29 % of 50 come out a little below 14.5, and
 * 836.8 kJ a little below 200 kcal.
 */
export const exact = (value: number): number => Number(value.toFixed(6))
