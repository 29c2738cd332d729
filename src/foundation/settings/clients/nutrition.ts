/** Sites whose item windows say nothing of nutrition. */
export const NUTRITION_HIDDEN_BUILDINGS: readonly number[] = [5110]
/** Partners whose figures stand for a typical serving. */
export const SERVING_NOTE_PARTNERS: readonly number[] = [11]
/** Partners that tell what the figures mean for a day's food. */
export const NUTRIENT_ADVICE_PARTNERS: readonly number[] = [9]
