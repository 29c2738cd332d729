/** The dietary label by which one client marks its own dishes. */
export const VELMIRA_DIETARY_LABEL_ID = 50
/** Partners whose stores may show dietary labels in pictures of their own. */
export const BRENMOOR_LABEL_PARTNER_IDS: readonly number[] = [9]
