/**
 * Supplies two past purchases of one customer, dated back from the given time so that their age is
 * the same whenever a site is made.
 */
const ADA = 107
/**
 * In milliseconds, to match getTime().
 */
const HOUR = 60 * 60_000

interface Visit {
  customerId: number
  cardBrand: string
  cardFourDigits: string
  totalTax: number
  order: {
    orderId: number
    aifiOrderId: string
    timeOfIssue: number
    amount: number
    /**
     * The price is for one piece: two bananas at 0.6 make the amount of 1.2.
     */
    cart: { name: string; quantity: number; price: number }[]
  }
}

/** Purchases in shops without tills. Amounts are whole units with decimals, unlike all others. */
export const visits = (now: Date): Visit[] => [
  {
    customerId: ADA,
    cardBrand: 'visa',
    cardFourDigits: '4242',
    totalTax: 0.41,
    order: {
      orderId: 90211,
      aifiOrderId: 'WP-2K7',
      timeOfIssue: now.getTime() - 5 * HOUR,
      amount: 6.4,
      cart: [
        { name: 'Sourdough loaf', quantity: 1, price: 3.9 },
        { name: 'Oat drink', quantity: 1, price: 2.5 },
      ],
    },
  },
  {
    customerId: ADA,
    cardBrand: 'visa',
    cardFourDigits: '4242',
    totalTax: 0,
    order: {
      orderId: 90178,
      aifiOrderId: 'WP-1X3',
      timeOfIssue: now.getTime() - 76 * HOUR,
      amount: 1.2,
      cart: [{ name: 'Banana', quantity: 2, price: 0.6 }],
    },
  },
]
