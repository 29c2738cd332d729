/** Meal deals whose items are chosen on the menu instead of in the deal's window. */
export const SUBSUBCATEGORY_MEAL_DEAL_IDS: readonly number[] = [386]
