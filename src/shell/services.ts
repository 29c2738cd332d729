import { ActionService } from '../foundation/ActionService'
import { BrightnessService } from '../foundation/BrightnessService'
import { BuildService } from '../foundation/BuildService'
import { CommonAlertService } from '../foundation/CommonAlertService'
import { ConnectionService } from '../foundation/ConnectionService'
import { CurrencyService } from '../foundation/CurrencyService'
import { DisplayService } from '../foundation/DisplayService'
import { EditionService } from '../foundation/EditionService'
import { ErrorReportService } from '../foundation/ErrorReportService'
import { Events } from '../foundation/Events'
import { ConfigService } from '../foundation/http/ConfigService'
import { ConnectivityPolling } from '../foundation/http/ConnectivityPolling'
import { HttpService } from '../foundation/http/HttpService'
import { ImgUrlService } from '../foundation/ImgUrlService'
import { LoadingService } from '../foundation/LoadingService'
import { NoticesService } from '../foundation/NoticesService'
import { PendingLinkService } from '../foundation/navigation/PendingLinkService'
import type { Services } from '../foundation/services'
import { buildSettings } from '../foundation/settings/chosen'
import { CryptoService } from '../foundation/storage/CryptoService'
import { LocalStorageService } from '../foundation/storage/LocalStorageService'
import { TextService } from '../foundation/texts/TextService'
import { VersionService } from '../foundation/VersionService'
import { AccountBackend } from '../customer/AccountBackend'
import { AccountService } from '../customer/AccountService'
import { AddressService } from '../customer/AddressService'
import { AllowanceService } from '../customer/AllowanceService'
import { CampusCardService } from '../customer/CampusCardService'
import { CreditService } from '../customer/CreditService'
import { CustomerService } from '../customer/CustomerService'
import { DefaultPaymentService } from '../customer/DefaultPaymentService'
import { HealthDataService } from '../customer/HealthDataService'
import { LanguageService } from '../customer/LanguageService'
import { FavouriteItemsService } from '../customer/FavouriteItemsService'
import { PartnerService } from '../customer/PartnerService'
import { RecentNotificationsService } from '../customer/RecentNotificationsService'
import { ReservationService } from '../customer/ReservationService'
import { RewardsService } from '../customer/RewardsService'
import { SessionService } from '../customer/SessionService'
import { SsoService } from '../customer/SsoService'
import { TermsService } from '../customer/TermsService'
import { UserService } from '../customer/UserService'
import { BuildingRoleService } from '../buildings/BuildingRoleService'
import { BuildingSearchService } from '../buildings/BuildingSearchService'
import { BuildingService } from '../buildings/BuildingService'
import { GeolocationService } from '../buildings/GeolocationService'
import { ThemeService } from '../buildings/ThemeService'
import { ItemService } from '../catalogue/items/ItemService'
import { LiveMenuService } from '../catalogue/menu/LiveMenuService'
import { MenuDisplayService } from '../catalogue/menu/MenuDisplayService'
import { MenuFeedbackService } from '../catalogue/menu/MenuFeedbackService'
import { MenuPlacesService } from '../catalogue/menu/MenuPlacesService'
import { MenuService } from '../catalogue/menu/MenuService'
import { ModifierService } from '../catalogue/menu/ModifierService'
import { DishAllergenService } from '../catalogue/nutrition/DishAllergenService'
import { MenuFilterService } from '../catalogue/nutrition/MenuFilterService'
import { OfferService } from '../catalogue/menu/OfferService'
import { NutritionService } from '../catalogue/nutrition/NutritionService'
import { PromotionService } from '../catalogue/promotions/PromotionService'
import { SearchService } from '../catalogue/search/SearchService'
import { SuggestedItemService } from '../catalogue/search/SuggestedItemService'
import { AutonomousStoresService } from '../catalogue/stores/AutonomousStoresService'
import { StoreDetailsService } from '../catalogue/stores/StoreDetailsService'
import { StoresService } from '../catalogue/stores/StoresService'
import { OrderTimesService } from '../catalogue/times/OrderTimesService'
import { CartService } from '../ordering/cart/CartService'
import { CartTotalsService } from '../ordering/cart/CartTotalsService'
import { DropOffTimesService } from '../ordering/cart/DropOffTimesService'
import { SavedBasketsService } from '../ordering/cart/SavedBasketsService'
import { EventPlanService } from '../checkout/eventSetup/EventPlanService'
import { ChosenPlaceService } from '../ordering/places/ChosenPlaceService'
import { KiwiService } from '../ordering/lockers/KiwiService'
import { PenguinLockerService } from '../ordering/lockers/PenguinLockerService'
import { RedspotService } from '../ordering/lockers/RedspotService'
import { CustomerCodeService } from '../ordering/till/CustomerCodeService'
import { OrderHistoryService } from '../orders/history/OrderHistoryService'
import { OrderRequestsService } from '../orders/history/OrderRequestsService'
import { OrderService } from '../orders/history/OrderService'
import { KnownOrdersService } from '../orders/latest/KnownOrdersService'
import { LatestOrderBannerService } from '../orders/latest/LatestOrderBannerService'
import { LatestOrderService } from '../orders/latest/LatestOrderService'
import { OrderToRateService } from '../orders/latest/OrderToRateService'
import { WebSocketService } from '../orders/latest/WebSocketService'
import { OfflineOrdersService } from '../ordering/sending/OfflineOrdersService'
import { OrderSendingService } from '../ordering/sending/OrderSendingService'
import { SentOrderService } from '../ordering/sending/SentOrderService'
import { OrderTypeService } from '../ordering/OrderTypeService'
import { PricingService } from '../ordering/prices/PricingService'
import { QuantityChangeService } from '../ordering/cart/QuantityChangeService'
import { SubcategoryLimitService } from '../ordering/SubcategoryLimitService'
import { TillBasketService } from '../ordering/till/TillBasketService'
import { DeliveryNoticeService } from '../orders/tracking/DeliveryNoticeService'
import { BadgePayService } from '../payment/BadgePayService'
import { PaymentProviderService } from '../payment/PaymentProviderService'
import { AdyenMethodsService } from '../payment/adyen/AdyenMethodsService'
import { PhoneWalletService } from '../payment/methods/PhoneWalletService'
import { FreedompayService } from '../payment/freedompay/FreedompayService'
import { JudopayService } from '../payment/judopay/JudopayService'
import { OrderPaymentsService } from '../payment/orders/OrderPaymentsService'
import { TopUpService } from '../payment/purchase/TopUpService'
import { SavedCardsService } from '../payment/cards/SavedCardsService'
import { TesselAccountService } from '../payment/TesselAccountService'
import { AnnouncementsService } from '../engagement/AnnouncementsService'
import { AppInstructionsService } from '../engagement/AppInstructionsService'
import { FaqService } from '../engagement/FaqService'
import { PerksService } from '../engagement/PerksService'
import { PrinterService } from '../engagement/PrinterService'
import { SubscriptionsService } from '../engagement/SubscriptionsService'
import { SupportChatService } from '../engagement/SupportChatService'
import { SupportProblemsService } from '../engagement/SupportProblemsService'
import { CaptchaService } from '../accounts/login/CaptchaService'
import { LoginService } from '../accounts/login/LoginService'
import { RegisterService } from '../accounts/register/RegisterService'
import { DeliveryService } from '../ordering/checks/DeliveryService'
import { PdfInvoiceService } from '../placedOrders/PdfInvoiceService'
import { ReceiptsService } from '../receipts/ReceiptsService'
import { RecurringOrderService } from '../placedOrders/recurring/RecurringOrderService'
import { RatingService } from '../placedOrders/rating/RatingService'
import { LandingAnswersService } from '../home/landing/LandingAnswersService'
import { VisionService } from '../scan/VisionService'
import { FrameService } from './frame/FrameService'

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
