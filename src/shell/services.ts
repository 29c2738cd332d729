import { CaptchaService } from '../accounts/login/captchaService'
import { LoginService } from '../accounts/login/loginService'
import { RegisterService } from '../accounts/register/registerService'
import { BuildingRoleService } from '../buildings/buildingRoleService'
import { BuildingSearchService } from '../buildings/buildingSearchService'
import { BuildingService } from '../buildings/buildingService'
import { GeolocationService } from '../buildings/geolocationService'
import { ItemService } from '../catalogue/items/itemService'
import { LiveMenuService } from '../catalogue/menu/liveMenuService'
import { MenuDisplayService } from '../catalogue/menu/menuDisplayService'
import { MenuFeedbackService } from '../catalogue/menu/menuFeedbackService'
import { MenuPlacesService } from '../catalogue/menu/menuPlacesService'
import { MenuService } from '../catalogue/menu/menuService'
import { ModifierService } from '../catalogue/menu/modifierService'
import { DishAllergenService } from '../catalogue/nutrition/dishAllergenService'
import { MenuFilterService } from '../catalogue/nutrition/menuFilters'
import { NutritionService } from '../catalogue/nutrition/nutritionService'
import { PromotionService } from '../catalogue/promotions/promotionService'
import { ThemeService } from '../buildings/themeService'
import { SearchService } from '../catalogue/search/search'
import { SuggestedItemService } from '../catalogue/search/suggestedItemService'
import { AutonomousStoresService } from '../catalogue/stores/autonomousStoresService'
import { StoreDetailsService } from '../catalogue/stores/storeDetailsService'
import { StoresService } from '../catalogue/stores/storesService'
import { OrderTimesService } from '../catalogue/times/orderTimesService'
import { DeliveryService } from '../checkout/deliveryQuote'
import { AccountBackend } from '../customer/accountBackend'
import { AccountService } from '../customer/accountService'
import { AddressService } from '../customer/addresses'
import { AllowanceService } from '../customer/allowanceService'
import { CampusCardService } from '../customer/campusCard'
import { MenuChoicesService } from '../customer/menuChoices'
import { CreditService } from '../customer/credit'
import { CustomerService } from '../customer/customerService'
import { DefaultPaymentService } from '../customer/defaultPayment'
import { HealthDataService } from '../customer/healthData'
import { LanguageService } from '../customer/languageService'
import { RecentNotificationsService } from '../customer/notifications'
import { PartnerService } from '../customer/partnerService'
import { ReservationService } from '../customer/reservations'
import { SessionService } from '../customer/session'
import { SsoService } from '../customer/ssoService'
import { TermsService } from '../customer/terms'
import { UserService } from '../customer/userService'
import { AnnouncementsService } from '../engagement/announcements'
import { FaqService } from '../engagement/faq'
import { PerksService } from '../engagement/perks'
import { PrinterService } from '../engagement/printer'
import { SubscriptionsService } from '../engagement/subscriptions'
import { SupportChatService } from '../engagement/supportChat'
import { SupportProblemsService } from '../engagement/supportProblems'
import { ErrorReportService } from '../foundation/errorReports'
import { ImgUrlService } from '../foundation/images'
import { VersionService } from '../foundation/versions'
import { PdfInvoiceService } from '../latestOrder/pdfInvoice'
import { CustomerCodeService } from '../ordering/tillCode'
import { ActionService } from '../foundation/actions'
import { BrightnessService } from '../foundation/brightness'
import { BuildService } from '../foundation/build'
import { CommonAlertService } from '../foundation/commonAlerts'
import { ConnectionService } from '../foundation/connection'
import { CurrencyService } from '../foundation/currencyService'
import { DisplayService } from '../foundation/display'
import { EditionService } from '../foundation/edition'
import { Events } from '../foundation/events'
import { ConfigService } from '../foundation/http/config'
import { ConnectivityPolling } from '../foundation/http/connectivityPolling'
import { HttpService } from '../foundation/http/http'
import { LoadingService } from '../foundation/loading'
import { NoticesService } from '../foundation/notices'
import { PendingLinkService } from '../foundation/pendingLink'
import type { Services } from '../foundation/services'
import { buildSettings } from '../foundation/settings/chosen'
import { CryptoService } from '../foundation/storage/crypto'
import { LocalStorageService } from '../foundation/storage/storage'
import { TextService } from '../foundation/texts/texts'
import { BackParamsService } from '../ordering/backParamsService'
import { OrderHistoryService } from '../ordering/history/orderHistoryService'
import { OrderService } from '../ordering/history/orderService'
import { LatestOrderBannerService } from '../ordering/latest/latestOrderBannerService'
import { LatestOrderService } from '../ordering/latest/latestOrderService'
import { OrderToRateService } from '../ordering/latest/orderToRateService'
import { WebSocketService } from '../ordering/latest/webSocketService'
import { CartService } from '../ordering/cartService'
import { ChosenPlaceService } from '../ordering/chosenPlace'
import { OrderTypeService } from '../ordering/orderTypeService'
import { QuantityChangeService } from '../ordering/quantityChangeService'
import { SubcategoryLimitService } from '../ordering/subcategoryLimits'
import { DeliveryNoticeService } from '../ordering/tracking/deliveryNotices'
import { PaymentProviderService } from '../payment/paymentProvider'
import { SavedCardsService } from '../payment/savedCards'
import { TesselAccountService } from '../payment/tesselAccounts'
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
  search: () => new SearchService(),
  promotions: (use) => new PromotionService(use),
  stores: (use) => new StoresService(use),
  storeDetails: (use) => new StoreDetailsService(use),
  autonomousStores: (use) => new AutonomousStoresService(use),
  nutrition: (use) => new NutritionService(use),
  dishAllergens: (use) => new DishAllergenService(use),
  suggestedItems: (use) => new SuggestedItemService(use),
  orderTimes: (use) => new OrderTimesService(use),
  menus: (use) => new MenuService(use),
  modifiers: (use) => new ModifierService(use),
  items: (use) => new ItemService(use),
  menuDisplay: (use) => new MenuDisplayService(use),
  liveMenus: (use) => new LiveMenuService(use),
  menuPlaces: (use) => new MenuPlacesService(use),
  menuFeedback: (use) => new MenuFeedbackService(use),
  menuFilters: (use) => new MenuFilterService(use),
  buildings: (use) => new BuildingService(use),
  buildingRoles: (use) => new BuildingRoleService(use),
  buildingSearch: (use) => new BuildingSearchService(use),
  theme: (use) => new ThemeService(use),
  geolocation: (use) => new GeolocationService(use),
  session: (use) => new SessionService(use),
  accountBackend: (use) => new AccountBackend(use),
  customer: (use) => new CustomerService(use),
  account: (use) => new AccountService(use),
  menuChoices: (use) => new MenuChoicesService(use),
  recentNotifications: (use) => new RecentNotificationsService(use),
  defaultPayment: (use) => new DefaultPaymentService(use),
  credit: (use) => new CreditService(use),
  allowances: (use) => new AllowanceService(use),
  campusCard: (use) => new CampusCardService(use),
  addresses: (use) => new AddressService(use),
  reservations: (use) => new ReservationService(use),
  user: (use) => new UserService(use),
  terms: (use) => new TermsService(use),
  sso: (use) => new SsoService(use),
  register: (use) => new RegisterService(use),
  login: (use) => new LoginService(use),
  captcha: (use) => new CaptchaService(use),
  customerCode: (use) => new CustomerCodeService(use),
  latestOrder: (use) => new LatestOrderService(use),
  latestOrderBanner: (use) => new LatestOrderBannerService(use),
  deliveryNotices: (use) => new DeliveryNoticeService(use),
  webSocket: (use) => new WebSocketService(use),
  orderToRate: (use) => new OrderToRateService(use),
  orders: (use) => new OrderService(use),
  orderHistory: (use) => new OrderHistoryService(use),
  cart: (use) => new CartService(use),
  chosenPlace: (use) => new ChosenPlaceService(use),
  subcategoryLimits: (use) => new SubcategoryLimitService(use),
  orderType: (use) => new OrderTypeService(use),
  backParams: (use) => new BackParamsService(use),
  quantityChanges: (use) => new QuantityChangeService(use),
  images: (use) => new ImgUrlService(use),
  versions: (use) => new VersionService(use),
  errorReports: (use) => new ErrorReportService(use),
  partner: (use) => new PartnerService(use),
  language: (use) => new LanguageService(use),
  healthData: (use) => new HealthDataService(use),
  paymentProvider: (use) => new PaymentProviderService(use),
  savedCards: (use) => new SavedCardsService(use),
  tesselAccounts: (use) => new TesselAccountService(use),
  announcements: (use) => new AnnouncementsService(use),
  subscriptions: (use) => new SubscriptionsService(use),
  printer: (use) => new PrinterService(use),
  supportProblems: (use) => new SupportProblemsService(use),
  supportChat: (use) => new SupportChatService(use),
  faq: (use) => new FaqService(use),
  perks: (use) => new PerksService(use),
  pdfInvoice: (use) => new PdfInvoiceService(use),
  delivery: (use) => new DeliveryService(use),
  frame: (use) => new FrameService(use),
}

export function createServices(ground: Ground): Services {
  const services = { ...ground } as Services
  for (const name of Object.keys(makers) as (keyof Makers)[]) {
    Object.defineProperty(services, name, {
      configurable: true,
      enumerable: true,
      get() {
        const value = makers[name](services)
        Object.defineProperty(services, name, { value, enumerable: true })
        return value
      },
    })
  }
  return services
}
