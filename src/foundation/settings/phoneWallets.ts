/** Collections through which the pages of phone wallets answer. */
export const FREEDOMPAY_APPLEPAY_FIREBASE_STORE = 'fpApWall'
export const JUDOPAY_APPLEPAY_FIREBASE_STORE = 'jpApWall'

export const STRIPE_APPLEPAY_MERCHANT_IDENTIFIER = 'roveveda.dav.harbortap'
export const FREEDOMPAY_APPLEPAY_NATIVE_MERCHANT_IDENTIFIER = 'vurareru.rez.evovaduzereduvev'
export const JUDOPAY_APPLEPAY_NATIVE_MERCHANT_IDENTIFIER = 'roveveda.dav.quorvojudopay'

/**
 * Both exported names point at this one array, so a network added here reaches Freedompay and
 * Judopay alike. To let them differ, give one a list of its own.
 */
const cardNetworks: readonly string[] = ['visa', 'masterCard', 'amex', 'discover', 'jcb']
export const FREEDOMPAY_APPLEPAY_NATIVE_SUPPORTED_NETWORKS = cardNetworks
export const JUDOPAY_APPLEPAY_NATIVE_SUPPORTED_NETWORKS = cardNetworks

/**
 * Shared between the two providers in the same way; `readonly` binds only the type checker, so
 * changing the array at run time would change both.
 */
const merchantCapabilities: readonly string[] = ['3ds', 'debit', 'credit']
export const FREEDOMPAY_APPLEPAY_NATIVE_MERCHANT_CAPABILITIES = merchantCapabilities
export const JUDOPAY_APPLEPAY_NATIVE_MERCHANT_CAPABILITIES = merchantCapabilities

export const JUDOPAY_APPLEPAY_NATIVE_PAYMENT_METHODS: readonly string[] = ['card']

export const FREEDOMPAY_GOOGLEPAY_NATIVE_GATEWAY = 'freedompay'
