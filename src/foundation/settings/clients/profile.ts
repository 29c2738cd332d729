/** Partners whose customers say in which country they are. */
export const countryChoicePartners: readonly number[] = [9]

/** Partners that ask nobody for birthday and gender. */
export const impersonalPartners: readonly number[] = [16]
