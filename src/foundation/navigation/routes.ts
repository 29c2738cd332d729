/** Records that travel between screens. The folder that owns a record names it here with `declare module`. */
export interface RouteRecords {}

type RecordOf<Name extends string> = Name extends keyof RouteRecords
  ? RouteRecords[Name]
  : Record<string, unknown>

interface Route<Path extends string, Defaults extends object> {
  path: Path
  defaults: Defaults
  /** True: the screen stays as it was and shows again on return. */
  kept: boolean
}

function route<Path extends string, Defaults extends object = {}>(
  path: Path,
  defaults?: Defaults,
  kept?: 'kept',
): Route<Path, Defaults> {
  return { path, defaults: defaults ?? ({} as Defaults), kept: kept === 'kept' }
}

const none = <T>() => null as T | null

/**
 * Every screen by name: its address below `/app`, and the parameters that travel in memory with their defaults. A
 * parameter after a question mark is a number that stands in the address, too, so that it is there again when the page
 * is loaded anew.
 */
export const routes = {
  'app.loading': route('/loading'),
  'app.splash': route('/splash', { showGuestOption: false }),
  'app.splash-email': route('/splash-email', { requiresAgeConsent: false }),
  'app.tac-accept': route('/tac-accept'),
  'app.login': route('/login', {
    email: none<string>(),
    password: none<string>(),
    magicLinkToken: none<string>(),
  }),
  'app.email-login': route('/email-login', { email: none<string>(), isMagicView: false }),
  'app.forgot-password': route('/forgot-password', { email: none<string>() }),
  'app.register': route('/register', { requiresAgeConsent: false }),
  'app.reserve-slots': route('/reserve-slots/:storeId'),
  'app.confirm-reserve': route('/reserve-slots/confirm-reserve/:storeId'),
  'app.before-home': route('/before-home', { buildingId: none<number>() }),
  'app.before-home-reorder': route('/before-home-reorder'),
  'app.building-check-in': route('/home/building-check-in'),
  'app.building-check-in-guest': route('/home/building-check-in-guest'),
  'app.home': route('/home'),
  'app.concierge': route('/concierge'),
  'app.concierge-basket': route('/concierge-basket', {
    conciergeService: none<RecordOf<'ConciergeService'>>(),
  }),
  'app.concierge-order': route('/concierge-order', { preFillMessage: '' }),
  'app.favourites': route('/favourites', { searchString: none<string>() }),
  'app.latest-order': route('/latest-order?orderId', { orderId: none<number>(), resumeOrder: false }),
  'app.incomplete-baskets': route('/incomplete-baskets'),
  'app.recent-notifications': route('/recent-notifications'),
  'app.selecta-orders': route('/selecta-orders', { orderId: none<number>() }),
  'app.aifi-orders': route('/aifi-orders', { orderId: none<number>() }),
  'app.jwo-orders': route('/jwo-orders'),
  'app.offline-orders': route('/offline-orders'),
  'app.collect-canteen': route('/collect-canteen'),
  'app.meal-plan-selection': route('/meal-plan-selection'),
  'app.announcements': route('/announcements', { announcementId: none<number>() }),
  'app.subscriptions': route('/subscriptions', { subscriptionId: none<number>() }),
  'app.subscription-details': route('/subscription-details?subscriptionId', {
    subscriptionId: none<number>(),
  }),
  'app.recurring': route('/recurring', {
    orderDetails: none<RecordOf<'OrderDetails'>>(),
    recurringOrderDetails: none<RecordOf<'RecurringOrderDetails'>>(),
  }),
  'app.loyalty': route('/loyalty'),
  'app.scan': route('/home/scan?storeId', { isEpos: false, storeId: none<number>() }),
  'app.selecta-scanner': route('/selecta-scanner', { storeId: none<number>() }),
  'app.profile': route('/profile'),
  'app.select-payment': route('/select-payment'),
  'app.payment': route('/payment'),
  'app.payment-judopay': route('/payment/jp'),
  'app.payment-worldline': route('/payment/wl'),
  'app.payment-freedompay': route('/payment/fp', { isNewCardAdded: false }),
  'app.payment-razorpay': route('/payment/rp'),
  'app.payment-adyen': route('/payment/ad'),
  'app.payment-multisafepay': route('/payment/msp'),
  'app.payment-worldlineblue': route('/payment/wlb'),
  'app.payment-nets': route('/payment/nets', { addsCard: false }),
  'app.payment-worldlineswiss': route('/payment/worldlineswiss', { addsCard: false }),
  'app.payment-freedompay-add-credits': route('/payment/fp/addCredits', { isNewCardAdded: false }),
  'app.payment-nets-add-credits': route('/payment/nets/addCredits'),
  'app.payment-worldlineswiss-add-credits': route('/payment/worldlineswiss/addCredits'),
  'app.payment-wallet-history': route('/payment/walletHistory'),
  'app.tessel-trade-history': route('/payment/tesselTradeHistory', {
    tesselWallet: none<RecordOf<'TesselWallet'>>(),
  }),
  'app.payment-add': route('/payment/add', { subscriptionId: none<number>() }),
  'app.payment-judopay-add': route('/payment/jp/add', { subscriptionId: none<number>() }),
  'app.payment-freedompay-add': route('/payment/fp/add', { subscriptionId: none<number>() }),
  'app.payment-link-tessel-check': route('/payment/link-tessel-check'),
  'app.payment-link-tessel': route('/payment/link-tessel'),
  'app.payment-show': route('/payment/show/:paymentMethodId'),
  'app.payment-judopay-show': route('/payment/jp/show/:paymentMethodId'),
  'app.payment-freedompay-show': route('/payment/fp/show/:paymentMethodId'),
  'app.payment-adyen-show': route('/payment/adyen/show/:paymentMethodId'),
  'app.payment-nets-show': route('/payment/nets/show/:paymentMethodId'),
  'app.payment-worldlineswiss-show': route('/payment/worldlineswiss/show/:paymentMethodId'),
  'app.perks': route('/perks'),
  'app.printer-settings': route('/printer-settings'),
  'app.redeem': route('/redeem'),
  'app.address': route('/address'),
  'app.new-address': route('/new-address'),
  'app.confirm-address': route('/confirm-address'),
  'app.share': route('/share'),
  'app.receipts': route('/receipts'),
  'app.reservation-slots': route('/reservation-slots'),
  'app.nutrition': route('/nutrition'),
  'app.support': route('/support', { preFillMessage: none<string>() }),
  'app.about': route('/about'),
  'app.socialfeed': route('/socialfeed'),
  'app.store': route('/store/:storeId', {
    menuItemId: none<number>(),
    mealDealId: none<number>(),
  }),
  'app.store-info': route('/store-info/:storeId'),
  'app.suggested-items': route('/suggested-items/:storeId', {}, 'kept'),
  'app.store-basket': route('/store-basket/:storeId', { cartOriginalIndex: -1 }),
  'app.store-checkout': route('/store-checkout/:storeId', {
    couponText: '',
    selectedSubstitutionOption: -1,
    basketCartPrice: 0,
    cartOriginalIndex: -1,
  }),
  'app.store-hospitality': route('/store-hospitality/:storeId'),
  'app.order-history': route('/order-history'),
}

export type RouteName = keyof typeof routes

type NamesIn<Path extends string> = Path extends `${string}:${infer Name}/${infer Rest}`
  ? Name | NamesIn<`/${Rest}`>
  : Path extends `${string}:${infer Name}`
    ? Name
    : never

type PathNames<N extends RouteName> = NamesIn<(typeof routes)[N]['path']>

/** The names of the parameters that stand in the address of a screen. */
export const pathNames = (name: RouteName): string[] =>
  Array.from(routes[name].path.matchAll(/:(\w+)/g), ([, parameter]) => parameter!)

/** What a screen receives. Parameters of the address are texts. */
export type RouteParams<N extends RouteName> = Record<PathNames<N>, string> & (typeof routes)[N]['defaults']

/** What a caller gives. */
export type GoParams<N extends RouteName> = Record<PathNames<N>, string | number> &
  Partial<(typeof routes)[N]['defaults']>

/** Parameters may be left out where the address needs none. */
export type GoArgs<N extends RouteName> = [PathNames<N>] extends [never]
  ? [params?: GoParams<N>, how?: HowToGo]
  : [params: GoParams<N>, how?: HowToGo]

export interface HowToGo {
  /** True: the screen is built anew even when it is already shown with the same parameters. */
  reload?: boolean
  /** True: the screen takes the place of the present one in the history. */
  replace?: boolean
}
