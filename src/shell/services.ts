import { ActionService } from '../foundation/actionService'
import { BrightnessService } from '../foundation/brightnessService'
import { BuildService } from '../foundation/buildService'
import { CommonAlertService } from '../foundation/commonAlertService'
import { ConnectionService } from '../foundation/connectionService'
import { CurrencyService } from '../foundation/currencyService'
import { DisplayService } from '../foundation/displayService'
import { EditionService } from '../foundation/editionService'
import { ErrorReportService } from '../foundation/errorReportService'
import { Events } from '../foundation/events'
import { ConfigService } from '../foundation/http/configService'
import { ConnectivityPolling } from '../foundation/http/connectivityPolling'
import { HttpService } from '../foundation/http/httpService'
import { ImgUrlService } from '../foundation/imgUrlService'
import { LoadingService } from '../foundation/loadingService'
import { NoticesService } from '../foundation/noticesService'
import { PendingLinkService } from '../foundation/navigation/pendingLinkService'
import type { Services } from '../foundation/services'
import { buildSettings } from '../foundation/settings/chosen'
import { CryptoService } from '../foundation/storage/cryptoService'
import { LocalStorageService } from '../foundation/storage/localStorageService'
import { TextService } from '../foundation/texts/textService'
import { VersionService } from '../foundation/versionService'
import { AccountBackend } from '../customer/accountBackend'
import { AccountService } from '../customer/accountService'
import { AddressService } from '../customer/addressService'
import { AllowanceService } from '../customer/allowanceService'
import { CampusCardService } from '../customer/campusCardService'
import { CreditService } from '../customer/creditService'
import { CustomerService } from '../customer/customerService'
import { DefaultPaymentService } from '../customer/defaultPaymentService'
import { HealthDataService } from '../customer/healthDataService'
import { LanguageService } from '../customer/languageService'
import { FavouriteItemsService } from '../customer/favouriteItemsService'
import { PartnerService } from '../customer/partnerService'
import { RecentNotificationsService } from '../customer/recentNotificationsService'
import { ReservationService } from '../customer/reservationService'
import { RewardsService } from '../customer/rewardsService'
import { SessionService } from '../customer/sessionService'
import { SsoService } from '../customer/ssoService'
import { TermsService } from '../customer/termsService'
import { UserService } from '../customer/userService'
import { BuildingRoleService } from '../buildings/buildingRoleService'
import { BuildingSearchService } from '../buildings/buildingSearchService'
import { BuildingService } from '../buildings/buildingService'
import { GeolocationService } from '../buildings/geolocationService'
import { ThemeService } from '../buildings/themeService'
import { ItemService } from '../catalogue/items/itemService'
import { LiveMenuService } from '../catalogue/menu/liveMenuService'
import { MenuDisplayService } from '../catalogue/menu/menuDisplayService'
import { MenuFeedbackService } from '../catalogue/menu/menuFeedbackService'
import { MenuPlacesService } from '../catalogue/menu/menuPlacesService'
import { MenuService } from '../catalogue/menu/menuService'
import { ModifierService } from '../catalogue/menu/modifierService'
import { DishAllergenService } from '../catalogue/nutrition/dishAllergenService'
import { MenuFilterService } from '../catalogue/nutrition/menuFilterService'
import { OfferService } from '../catalogue/menu/offerService'
import { NutritionService } from '../catalogue/nutrition/nutritionService'
import { PromotionService } from '../catalogue/promotions/promotionService'
import { SearchService } from '../catalogue/search/searchService'
import { SuggestedItemService } from '../catalogue/search/suggestedItemService'
import { AutonomousStoresService } from '../catalogue/stores/autonomousStoresService'
import { StoreDetailsService } from '../catalogue/stores/storeDetailsService'
import { StoresService } from '../catalogue/stores/storesService'
import { OrderTimesService } from '../catalogue/times/orderTimesService'
import { CartService } from '../ordering/cart/cartService'
import { CartTotalsService } from '../ordering/cart/cartTotalsService'
import { DropOffTimesService } from '../ordering/cart/dropOffTimesService'
import { SavedBasketsService } from '../ordering/cart/savedBasketsService'
import { EventPlanService } from '../checkout/eventSetup/eventPlanService'
import { ChosenPlaceService } from '../ordering/places/chosenPlaceService'
import { KiwiService } from '../ordering/lockers/kiwiService'
import { PenguinLockerService } from '../ordering/lockers/penguinLockerService'
import { RedspotService } from '../ordering/lockers/redspotService'
import { CustomerCodeService } from '../ordering/till/customerCodeService'
import { OrderHistoryService } from '../orders/history/orderHistoryService'
import { OrderRequestsService } from '../orders/history/orderRequestsService'
import { OrderService } from '../orders/history/orderService'
import { KnownOrdersService } from '../orders/latest/knownOrdersService'
import { LatestOrderBannerService } from '../orders/latest/latestOrderBannerService'
import { LatestOrderService } from '../orders/latest/latestOrderService'
import { OrderToRateService } from '../orders/latest/orderToRateService'
import { WebSocketService } from '../orders/latest/webSocketService'
import { OfflineOrdersService } from '../ordering/sending/offlineOrdersService'
import { OrderSendingService } from '../ordering/sending/orderSendingService'
import { SentOrderService } from '../ordering/sending/sentOrderService'
import { OrderTypeService } from '../ordering/orderTypeService'
import { PricingService } from '../ordering/prices/pricingService'
import { QuantityChangeService } from '../ordering/cart/quantityChangeService'
import { SubcategoryLimitService } from '../ordering/subcategoryLimitService'
import { TillBasketService } from '../ordering/till/tillBasketService'
import { DeliveryNoticeService } from '../orders/tracking/deliveryNoticeService'
import { BadgePayService } from '../payment/badgePayService'
import { PaymentProviderService } from '../payment/paymentProviderService'
import { AdyenMethodsService } from '../payment/adyen/adyenMethodsService'
import { PhoneWalletService } from '../payment/methods/phoneWalletService'
import { FreedompayService } from '../payment/freedompay/freedompayService'
import { JudopayService } from '../payment/judopay/judopayService'
import { OrderPaymentsService } from '../payment/orders/orderPaymentsService'
import { TopUpService } from '../payment/purchase/topUpService'
import { SavedCardsService } from '../payment/cards/savedCardsService'
import { TesselAccountService } from '../payment/tesselAccountService'
import { AnnouncementsService } from '../engagement/announcementsService'
import { AppInstructionsService } from '../engagement/appInstructionsService'
import { FaqService } from '../engagement/faqService'
import { PerksService } from '../engagement/perksService'
import { PrinterService } from '../engagement/printerService'
import { SubscriptionsService } from '../engagement/subscriptionsService'
import { SupportChatService } from '../engagement/supportChatService'
import { SupportProblemsService } from '../engagement/supportProblemsService'
import { CaptchaService } from '../accounts/login/captchaService'
import { LoginService } from '../accounts/login/loginService'
import { RegisterService } from '../accounts/register/registerService'
import { DeliveryService } from '../ordering/checks/deliveryService'
import { PdfInvoiceService } from '../latestOrder/pdfInvoiceService'
import { ReceiptsService } from '../receipts/receiptsService'
import { RecurringOrderService } from '../latestOrder/recurring/recurringOrderService'
import { RatingService } from '../latestOrder/rating/ratingService'
import { LandingAnswersService } from '../home/landing/landingAnswersService'
import { VisionService } from '../scan/visionService'
import { FrameService } from './frame/frameService'

/** What exists before any service. */
export type Ground = Pick<Services, 'platform' | 'navigation'>

type Makers = { [Name in Exclude<keyof Services, keyof Ground>]: (use: Services) => Services[Name] }

/** The one list of all services. Each is made on first use, so two may use one another. */
const makers: Makers = {
  events: () => new Events(),
  build: () => new BuildService(buildSettings),
  edition: (use) => new EditionService(use),
  display: (use) => new DisplayService(use),
  connection: () => new ConnectionService(),
  loading: () => new LoadingService(),
  pendingLink: (use) => new PendingLinkService(use),
  crypto: (use) => new CryptoService(use),
  storage: (use) => new LocalStorageService(use),
  config: (use) => new ConfigService(use),
  http: (use) => new HttpService(use),
  texts: (use) => new TextService(use),
  notices: (use) => new NoticesService(use),
  commonAlerts: (use) => new CommonAlertService(use),
  currency: (use) => new CurrencyService(use),
  connectivityPolling: (use) => new ConnectivityPolling(use),
  actions: (use) => new ActionService(use),
  brightness: (use) => new BrightnessService(use),
  images: (use) => new ImgUrlService(use),
  versions: (use) => new VersionService(use),
  errorReports: (use) => new ErrorReportService(use),
  session: (use) => new SessionService(use),
  accountBackend: (use) => new AccountBackend(use),
  customer: (use) => new CustomerService(use),
  account: (use) => new AccountService(use),
  favouriteItems: (use) => new FavouriteItemsService(use),
  recentNotifications: (use) => new RecentNotificationsService(use),
  defaultPayment: (use) => new DefaultPaymentService(use),
  credit: (use) => new CreditService(use),
  allowances: (use) => new AllowanceService(use),
  campusCard: (use) => new CampusCardService(use),
  addresses: (use) => new AddressService(use),
  reservations: (use) => new ReservationService(use),
  rewards: (use) => new RewardsService(use),
  user: (use) => new UserService(use),
  terms: (use) => new TermsService(use),
  sso: (use) => new SsoService(use),
  partner: (use) => new PartnerService(use),
  language: (use) => new LanguageService(use),
  healthData: (use) => new HealthDataService(use),
  buildings: (use) => new BuildingService(use),
  buildingRoles: (use) => new BuildingRoleService(use),
  buildingSearch: (use) => new BuildingSearchService(use),
  theme: (use) => new ThemeService(use),
  geolocation: (use) => new GeolocationService(use),
  search: () => new SearchService(),
  promotions: (use) => new PromotionService(use),
  stores: (use) => new StoresService(use),
  storeDetails: (use) => new StoreDetailsService(use),
  autonomousStores: (use) => new AutonomousStoresService(use),
  nutrition: (use) => new NutritionService(use),
  dishAllergens: (use) => new DishAllergenService(use),
  suggestedItems: (use) => new SuggestedItemService(use),
  offers: (use) => new OfferService(use),
  orderTimes: (use) => new OrderTimesService(use),
  menus: (use) => new MenuService(use),
  modifiers: (use) => new ModifierService(use),
  items: (use) => new ItemService(use),
  menuDisplay: (use) => new MenuDisplayService(use),
  liveMenus: (use) => new LiveMenuService(use),
  menuPlaces: (use) => new MenuPlacesService(use),
  menuFeedback: (use) => new MenuFeedbackService(use),
  menuFilters: (use) => new MenuFilterService(use),
  customerCode: (use) => new CustomerCodeService(use),
  latestOrder: (use) => new LatestOrderService(use),
  knownOrders: (use) => new KnownOrdersService(use),
  latestOrderBanner: (use) => new LatestOrderBannerService(use),
  deliveryNotices: (use) => new DeliveryNoticeService(use),
  webSocket: (use) => new WebSocketService(use),
  orderToRate: (use) => new OrderToRateService(use),
  orders: (use) => new OrderService(use),
  orderRequests: (use) => new OrderRequestsService(use),
  orderHistory: (use) => new OrderHistoryService(use),
  cart: (use) => new CartService(use),
  cartTotals: (use) => new CartTotalsService(use),
  orderSending: (use) => new OrderSendingService(use),
  offlineOrders: (use) => new OfflineOrdersService(use),
  sentOrder: (use) => new SentOrderService(use),
  dropOffTimes: (use) => new DropOffTimesService(use),
  savedBaskets: (use) => new SavedBasketsService(use),
  tillBasket: (use) => new TillBasketService(use),
  pricing: (use) => new PricingService(use),
  chosenPlace: (use) => new ChosenPlaceService(use),
  eventPlan: (use) => new EventPlanService(use),
  kiwi: (use) => new KiwiService(use),
  penguinLockers: (use) => new PenguinLockerService(use),
  redspot: (use) => new RedspotService(use),
  subcategoryLimits: (use) => new SubcategoryLimitService(use),
  orderType: (use) => new OrderTypeService(use),
  quantityChanges: (use) => new QuantityChangeService(use),
  badgePay: (use) => new BadgePayService(use),
  paymentProvider: (use) => new PaymentProviderService(use),
  phoneWallet: (use) => new PhoneWalletService(use),
  adyenMethods: (use) => new AdyenMethodsService(use),
  freedompay: (use) => new FreedompayService(use),
  judopay: (use) => new JudopayService(use),
  orderPayments: (use) => new OrderPaymentsService(use),
  topUps: (use) => new TopUpService(use),
  savedCards: (use) => new SavedCardsService(use),
  tesselAccounts: (use) => new TesselAccountService(use),
  announcements: (use) => new AnnouncementsService(use),
  subscriptions: (use) => new SubscriptionsService(use),
  printer: (use) => new PrinterService(use),
  supportProblems: (use) => new SupportProblemsService(use),
  appInstructions: (use) => new AppInstructionsService(use),
  supportChat: (use) => new SupportChatService(use),
  faq: (use) => new FaqService(use),
  perks: (use) => new PerksService(use),
  register: (use) => new RegisterService(use),
  login: (use) => new LoginService(use),
  captcha: (use) => new CaptchaService(use),
  delivery: (use) => new DeliveryService(use),
  pdfInvoice: (use) => new PdfInvoiceService(use),
  receipts: (use) => new ReceiptsService(use),
  recurringOrders: (use) => new RecurringOrderService(use),
  ratings: (use) => new RatingService(use),
  landingAnswers: (use) => new LandingAnswersService(use),
  frame: (use) => new FrameService(use),
  vision: (use) => new VisionService(use),
}

export function createServices(ground: Ground): Services {
  const services = { ...ground } as Services
  const made: Partial<Record<string, unknown>> = {}
  for (const name of Object.keys(makers) as (keyof Makers)[])
    Object.defineProperty(services, name, {
      enumerable: true,
      get: () => (made[name] ??= makers[name](services)),
    })
  return services
}
