/** Rules that an outlet's till knows and phones aren't told. Money is in the lowest unit. */
export interface TillRules {
  /** Limit on the units of some categories in a basket. */
  most?: { categories: string[]; units: number }
  /** Amount that the outlet takes off dear baskets by itself. */
  merchantDiscount?: { from: number; amount: number }
  /** A dish that costs nothing beside one of the given part of the menu. */
  onTheHouse?: { dish: string; beside: string }
  deliveryFee?: number
  /** True: the till refuses to cancel what its menu would let people cancel. */
  keepsOrders?: boolean
  minutesBehind?: number
}

export const tills = (): Record<number, TillRules> => ({
  11: {
    merchantDiscount: { from: 2000, amount: 100 },
    onTheHouse: { dish: 'Orchard apple', beside: 'Bowls' },
  },
  12: { most: { categories: ['Drinks', 'Specials'], units: 12 } },
  13: { deliveryFee: 250, keepsOrders: true },
  63: { minutesBehind: 35 },
  64: { deliveryFee: 190 },
  65: { deliveryFee: 90 },
})
