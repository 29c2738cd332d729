/** Partners whose customers are never asked for their allergies on the first screen. */
export const partnersWithoutDietaryOnboarding: readonly number[] = [16]
