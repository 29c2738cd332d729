import type { Component } from 'vue'
import type { RouteName } from '../foundation/navigation/routes'
import BeforeHomeScreen from '../home/landing/BeforeHomeScreen.vue'
import LoadingScreen from './loading/LoadingScreen.vue'

export type Load = () => Promise<{ default: Component }>

const wallet: Load = () => import('../payment/wallet/WalletScreen.vue')
const cardScreen: Load = () => import('../payment/cards/CardScreen.vue')

/** The component of each screen, loaded on the first visit but for the two with which every start begins. */
export const screens: Partial<Record<RouteName, Component | Load>> = {
  'app.loading': LoadingScreen,
  'app.before-home': BeforeHomeScreen,
  'app.before-home-reorder': () => import('../home/arrange/BeforeHomeReorderScreen.vue'),
  'app.home': () => import('../home/stores/HomeScreen.vue'),
  'app.favourites': () => import('../favourites/FavouritesScreen.vue'),
  'app.store': () => import('../store/StoreScreen.vue'),
  'app.store-info': () => import('../store/info/StoreInfoScreen.vue'),
  'app.suggested-items': () => import('../store/suggestions/SuggestedItemsScreen.vue'),
  'app.store-basket': () => import('../basket/BasketScreen.vue'),
  'app.store-checkout': () => import('../checkout/CheckoutScreen.vue'),
  'app.store-hospitality': () => import('../checkout/eventSetup/StoreHospitalityScreen.vue'),
  'app.latest-order': () => import('../latestOrder/LatestOrderScreen.vue'),
  'app.receipts': () => import('../receipts/ReceiptsScreen.vue'),
  'app.order-history': () => import('../receipts/edited/OrderHistoryScreen.vue'),
  'app.incomplete-baskets': () => import('../latestOrder/baskets/IncompleteBasketsScreen.vue'),
  'app.offline-orders': () => import('../latestOrder/offline/OfflineOrdersScreen.vue'),
  'app.aifi-orders': () => import('../latestOrder/visits/AifiOrdersScreen.vue'),
  'app.recurring': () => import('../latestOrder/recurring/RecurringOrderScreen.vue'),
  'app.jwo-orders': () => import('../latestOrder/visits/JwoOrdersScreen.vue'),
  'app.scan': () => import('../scan/ScanScreen.vue'),
  'app.splash': () => import('../accounts/splash/SplashNewScreen.vue'),
  'app.splash-email': () => import('../accounts/splash/SplashScreen.vue'),
  'app.login': () => import('../accounts/login/LoginScreen.vue'),
  'app.tac-accept': () => import('../accounts/terms/TermsAndConditionsScreen.vue'),
  'app.email-login': () => import('../accounts/login/LoginWithEmailScreen.vue'),
  'app.forgot-password': () => import('../accounts/login/ForgotPasswordScreen.vue'),
  'app.collect-canteen': () => import('../accounts/splash/CollectCanteenScreen.vue'),
  'app.address': () => import('../accounts/address/AddressScreen.vue'),
  'app.new-address': () => import('../accounts/address/NewAddressScreen.vue'),
  'app.confirm-address': () => import('../accounts/address/ConfirmAddressScreen.vue'),
  'app.profile': () => import('../accounts/profile/ProfileScreen.vue'),
  'app.nutrition': () => import('../accounts/dietary/NutritionScreen.vue'),
  'app.recent-notifications': () => import('../accounts/notifications/RecentNotificationsScreen.vue'),
  'app.payment': wallet,
  'app.payment-multisafepay': wallet,
  'app.select-payment': () => import('../payment/wallet/SelectPaymentScreen.vue'),
  'app.payment-add': () => import('../payment/cards/NewCardScreen.vue'),
  'app.payment-judopay': wallet,
  'app.payment-judopay-add': () => import('../payment/judopay/NewJudopayCardScreen.vue'),
  'app.payment-wallet-history': () => import('../payment/history/WalletHistoryScreen.vue'),
  'app.payment-show': cardScreen,
  'app.payment-judopay-show': cardScreen,
  'app.payment-freedompay-show': cardScreen,
  'app.payment-nets-show': cardScreen,
  'app.payment-worldlineswiss-show': cardScreen,
  'app.payment-adyen-show': cardScreen,
  'app.register': () => import('../accounts/register/RegisterScreen.vue'),
  'app.payment-link-tessel-check': () => import('../payment/campusCard/LinkTesselCheckScreen.vue'),
  'app.payment-link-tessel': () => import('../payment/campusCard/LinkTesselScreen.vue'),
  'app.tessel-trade-history': () => import('../payment/campusCard/TesselTradeHistoryScreen.vue'),
  'app.perks': () => import('../engagement/perks/PerksScreen.vue'),
  'app.announcements': () => import('../engagement/announcements/AnnouncementsScreen.vue'),
  'app.building-check-in': () => import('../home/checkIn/CheckInScreen.vue'),
  'app.building-check-in-guest': () => import('../home/checkIn/CheckInScreen.vue'),
}
