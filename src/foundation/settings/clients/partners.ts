/** Partners whose item windows carry the allergen disclaimer. */
export const allergenDisclaimerPartners: readonly number[] = [9, 11, 13, 14, 16, 18]
