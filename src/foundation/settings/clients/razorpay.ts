/**
 * Sorts the ways to pay in Razorpay's checkout into named blocks, by edition. An instrument can
 * narrow its method: edition 12 has debit cards, netbanking and UPI in one block, Visa credit
 * cards in the other.
 */
interface Instrument {
  method: 'card' | 'netbanking' | 'upi'
  types?: readonly ('credit' | 'debit')[]
  networks?: readonly string[]
}

interface Display {
  display: {
    blocks: Readonly<Record<string, { name: string; instruments: readonly Instrument[] }>>
    /**
     * Order of the blocks, each as `block.` and its key in `blocks`: `block.direct` means
     * `direct`. The type doesn't check that they match.
     */
    sequence: readonly string[]
    preferences: { show_default_blocks: false }
  }
}

/** How editions, by their `applicationId`, group the ways to pay that Razorpay offers. Others show its own groups. */
export const razorpayDisplays: Readonly<Partial<Record<number, Display>>> = {
  12: {
    display: {
      blocks: {
        direct: {
          name: 'Pay from your bank',
          instruments: [{ method: 'card', types: ['debit'] }, { method: 'netbanking' }, { method: 'upi' }],
        },
        credit: {
          name: 'Pay by credit card',
          instruments: [{ method: 'card', types: ['credit'], networks: ['Visa'] }],
        },
      },
      sequence: ['block.direct', 'block.credit'],
      preferences: { show_default_blocks: false },
    },
  },
}
