/** Energy rows of a dish, or of what a choice adds to it. */
export const energy = (kcal: number) => [
  { id: 4, name: 'Energy', unit: 'Kcal', amount: kcal, dailyRecommended: 2000 },
]
