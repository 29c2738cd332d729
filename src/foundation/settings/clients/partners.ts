/** Partners whose item windows carry the allergen disclaimer. */
export const allergenDisclaimerPartners: readonly number[] = [9, 11, 13, 14, 16, 18]

/** Countries by partner: the disclaimer shows only there. Partners without an entry show it everywhere. */
export const allergenDisclaimerCountries: Readonly<Record<number, readonly string[]>> = { 9: ['NL'] }

/** Partners at which every dish opens its window before it goes into the basket. */
export const detailsWindowPartners: readonly number[] = [11]

/** Partners whose orders come by people on bicycles: elsewhere a robot stands on the map. */
export const deliveredByPeoplePartners: readonly number[] = [4]

/** Partners whose rewards count only at the stores where they were earned. */
export const segmentedLoyaltyPartners: readonly number[] = [9]

/** Partners that tell about commercial transactions, as some countries demand. */
export const commercialTransactionPartners: readonly number[] = [9]

/** Partners whose wallets name Visa and Mastercard alone among the cards that they take. */
export const fewCardsPartners: readonly number[] = []

/** Partners whose tickets name what was chosen by its short name. */
export const ticketModifierNameFirst: readonly number[] = []
