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

/** The one list of all services. Each is made on first use, so two may use one another. */
const classes = {
  events: Events,
  edition: EditionService,
  display: DisplayService,
  connection: ConnectionService,
  loading: LoadingService,
  pendingLink: PendingLinkService,
  crypto: CryptoService,
  storage: LocalStorageService,
  config: ConfigService,
  http: HttpService,
  texts: TextService,
  notices: NoticesService,
  commonAlerts: CommonAlertService,
  currency: CurrencyService,
  connectivityPolling: ConnectivityPolling,
  actions: ActionService,
  brightness: BrightnessService,
  images: ImgUrlService,
  versions: VersionService,
  errorReports: ErrorReportService,
  session: SessionService,
  accountBackend: AccountBackend,
  customer: CustomerService,
  account: AccountService,
  favouriteItems: FavouriteItemsService,
  recentNotifications: RecentNotificationsService,
  defaultPayment: DefaultPaymentService,
  credit: CreditService,
  allowances: AllowanceService,
  campusCard: CampusCardService,
  addresses: AddressService,
  reservations: ReservationService,
  rewards: RewardsService,
  user: UserService,
  terms: TermsService,
  sso: SsoService,
  partner: PartnerService,
  language: LanguageService,
  healthData: HealthDataService,
  buildings: BuildingService,
  buildingRoles: BuildingRoleService,
  buildingSearch: BuildingSearchService,
  theme: ThemeService,
  geolocation: GeolocationService,
  search: SearchService,
  promotions: PromotionService,
  stores: StoresService,
  storeDetails: StoreDetailsService,
  autonomousStores: AutonomousStoresService,
  nutrition: NutritionService,
  dishAllergens: DishAllergenService,
  suggestedItems: SuggestedItemService,
  offers: OfferService,
  orderTimes: OrderTimesService,
  menus: MenuService,
  modifiers: ModifierService,
  items: ItemService,
  menuDisplay: MenuDisplayService,
  liveMenus: LiveMenuService,
  menuPlaces: MenuPlacesService,
  menuFeedback: MenuFeedbackService,
  menuFilters: MenuFilterService,
  customerCode: CustomerCodeService,
  latestOrder: LatestOrderService,
  knownOrders: KnownOrdersService,
  latestOrderBanner: LatestOrderBannerService,
  deliveryNotices: DeliveryNoticeService,
  webSocket: WebSocketService,
  orderToRate: OrderToRateService,
  orders: OrderService,
  orderRequests: OrderRequestsService,
  orderHistory: OrderHistoryService,
  cart: CartService,
  cartTotals: CartTotalsService,
  orderSending: OrderSendingService,
  offlineOrders: OfflineOrdersService,
  sentOrder: SentOrderService,
  dropOffTimes: DropOffTimesService,
  savedBaskets: SavedBasketsService,
  tillBasket: TillBasketService,
  pricing: PricingService,
  chosenPlace: ChosenPlaceService,
  eventPlan: EventPlanService,
  kiwi: KiwiService,
  penguinLockers: PenguinLockerService,
  redspot: RedspotService,
  subcategoryLimits: SubcategoryLimitService,
  orderType: OrderTypeService,
  quantityChanges: QuantityChangeService,
  badgePay: BadgePayService,
  paymentProvider: PaymentProviderService,
  phoneWallet: PhoneWalletService,
  adyenMethods: AdyenMethodsService,
  freedompay: FreedompayService,
  judopay: JudopayService,
  orderPayments: OrderPaymentsService,
  topUps: TopUpService,
  savedCards: SavedCardsService,
  tesselAccounts: TesselAccountService,
  announcements: AnnouncementsService,
  subscriptions: SubscriptionsService,
  printer: PrinterService,
  supportProblems: SupportProblemsService,
  appInstructions: AppInstructionsService,
  supportChat: SupportChatService,
  faq: FaqService,
  perks: PerksService,
  register: RegisterService,
  login: LoginService,
  captcha: CaptchaService,
  delivery: DeliveryService,
  pdfInvoice: PdfInvoiceService,
  receipts: ReceiptsService,
  recurringOrders: RecurringOrderService,
  ratings: RatingService,
  landingAnswers: LandingAnswersService,
  frame: FrameService,
  vision: VisionService,
}

type Made = { readonly [Name in keyof typeof classes]: InstanceType<(typeof classes)[Name]> }

declare module '../foundation/services' {
  interface Services extends Made {}
}

/** What exists before any service. */
export type Ground = Pick<Services, 'platform' | 'navigation'>

export function createServices(ground: Ground): Services {
  const services = { ...ground, build: new BuildService(buildSettings) } as Services
  const made: Partial<Record<string, unknown>> = {}
  for (const name of Object.keys(classes) as (keyof Made)[])
    Object.defineProperty(services, name, {
      enumerable: true,
      get: () => (made[name] ??= new classes[name](services)),
    })
  return services
}
