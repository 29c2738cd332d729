/** Partners whose customers are never asked for their allergies on the first screen. */
export const partnersWithoutDietaryOnboarding: readonly number[] = [16]
/** Partners whose customers can't name their allergies in the app. */
export const partnersWithoutAllergenPreferences: readonly number[] = [16]
