import type { ItemTimes } from './itemTimes'
import type { CollapseState } from './modifiers'
import type { AllergenEntry, Contamination, DietaryLabel, MergedAllergen } from './nutrition'
import type { MealDeal, MenuItemPromotion } from './promotions'
import type { OpeningPeriod } from './store'

/** A record as the backend sends it: any field may be missing. */
export type Received<T> = T extends readonly (infer Entry)[]
  ? Received<Entry>[]
  : T extends object
    ? { [Key in keyof T]?: Received<T[Key]> | null }
    : T

/** One store's menu, in the order of display. */
export type StoreMenu = MenuCategory[]

export interface MenuCategory {
  id: number
  name: string
  menuSubcategories: MenuSubcategory[]
  storeId: number
}

export interface MenuSubcategory {
  /** Above 0; the virtual ones have -1 to -4. */
  id: number
  name: string
  menuItems: MenuItem[]
  /** True: the subcategory lists `mealDeals` instead of items. */
  mealDeal?: boolean
  mealDeals?: MealDeal[]
  photoFilename?: string | null
  /** File of a picture packaged with the app. */
  localPhotoFilename?: string | null
  /** Whole address of the picture. */
  imageFilePath: string
  hideFromCustomer?: boolean
  hideOnCarousel?: boolean
  priceByWeight?: boolean
  /** The week of a rotating menu, from 1; missing: every week. */
  week?: number | null
  /**
   * Day on which it is served: 1 (Monday) to 7 (Sunday); missing: every day. Its remainder by 7 is a date's weekday.
   */
  dayOfWeek?: number | null
  /** Id that the day-variants of one subcategory share. */
  commonMenuId?: number | null
  /** Limit for one basket; -1: none. */
  maxNumberItemsAllowedPerBasket: number
  /** Look of the subcategory; 0: cards in rows, 1: a list. */
  displayStyle: number
  menuCategoryId: number
  buildingIdList: number[]
}

type ChangeFields =
  /** Seconds after the order was placed, until the store accepts it. */
  | 'editTimeInSeconds'
  | 'cancellationTimeInSeconds'
  /** Seconds after the store has accepted it. A plain `true` sets no end. */
  | `can${'Edit' | 'Cancel'}AfterAccept`
  | 'editTimeInSecondsAfterAccept'
  /** Seconds before the order is due. A plain `true` sets no end. */
  | `can${'Edit' | 'Cancel'}BeforeCollection`
  | 'editTimeInSecondsBeforeCollection'

/** Times until which an order with the item can be changed or cancelled. */
type ChangeTimes = { [Field in ChangeFields]?: number | boolean | null } & {
  canEdit?: boolean | null
  canCancel?: boolean | null
}

export interface MenuItem extends ItemTimes, ChangeTimes {
  id: number
  name: string
  /** Name that the screen reader speaks instead. */
  alternativeName?: string | null
  voiceOverName: string
  description?: string | null
  /** Markup from outside: show it through the sanitising binding. */
  ingredients?: string | null
  menuSubcategoryId: number
  /**
   * Id of the subcategory that the item really belongs to. It goes before `menuSubcategoryId` when a store is looked
   * up.
   */
  trueSubcategoryId?: number | null
  menuItemGroup?: { id: number; name: string; ordinality?: number } | null
  photoFilename?: string | null
  menuItemOptionalPhotoFileNames: string[]
  overlayImageName?: string | null
  /** Sizes of the item. The last one is the default for cards. */
  menuItemLevels: MenuItemLevel[]
  /** Links to groups of which one modifier is chosen. */
  menuItemModifierGroups: MenuItemModifierGroup[]
  /** Links to groups of which several can be chosen. */
  menuItemModifierGroupsMultipleSelect: MenuItemModifierGroup[]
  /** True: the choices are made one step after the other. */
  multistepModifiers?: boolean
  /** Units of a modifier that a level holds: by level id, then modifier id. */
  menuItemLevelNutrientAmounts?: Record<string, Record<string, number>> | null
  minQuantity?: number | null
  /** Limit for one order; 0: none. */
  maxQuantity?: number | null
  requiredNoticeInSeconds?: number | null
  preparationTimeInSeconds?: number | null
  excludedFromOfficeCollection?: boolean
  excludedFromHospitality?: boolean
  hasHospitalityRequestsEnabled?: boolean
  typedOpeningPeriods?: Record<string, OpeningPeriod[]>
  bypassTimeResOnKiosk: boolean
  bypassTimeResOnEpos: boolean
  bypassTimeResOnMobile: boolean
  bypassTimeResOnWebapp: boolean
  /** True: prices of its levels are for a kilogram, and people buy a weight. */
  priceByWeight: boolean
  showForWeighAndPay: boolean
  /** Kilograms of the unit in which the price is shown. */
  weightRate: number
  menuItemCustomerGroups: { customerGroupId?: number | null }[]
  /** Groups of customers who can have the item; empty: everybody can. */
  menuItemCustomerGroupIds: number[]
  /** Part of alcohol, as a fraction. */
  alcoholABV: number
  alcoholUnit?: number | null
  ageRestriction: number
  activeAllergens: number[]
  recycleDeposit?: number | null
  cateringDeposit?: number | null
  /** Grams of CO2e. */
  carbonFootprint: number
  /** Grade "A" to "E", in some stores with "_MIN", "_MID" or "_MAX"; empty: none. */
  carbonFootprintCategory: string
  displayCarbonFootprintCategoryImage: string
  iconCarbonFootprintCategoryImage: string
  /** True: the partner's own points scheme covers it. */
  loyalty?: boolean
  loyaltySchemes: MenuItemLoyaltyScheme[]
  defaultLoyaltyScheme: MenuItemLoyaltyScheme | null
  popular?: boolean
  favourite: boolean
  /** True: the window lists the net weight of every level. */
  isPLV: boolean
  taxCategory: number
  /** Rates as fractions, for what is eaten in and for what is taken away. */
  taxRate?: number | null
  taxRateTA?: number | null
  /** True: people who scan it needn't say anything more of it. */
  completeForScanAndGo?: boolean
  tesselMealPlan?: boolean
  /** Items that go well with it. */
  suggestedUpsells?: { suggestedMenuItemId: number }[]
  isVelmiraDietaryLabel: boolean
  hasMenuItemLevelImage: boolean
  hiddenManually: boolean
  /** True: no level can be ordered, so the item shows as out of stock. */
  hidden: boolean
  displayPrice?: number
  displayDeposit?: number
  displayCalories?: string
  displayCarbonFootprint?: number
  displayPreparationTime?: string
  displayAllergens?: number[]
  displayAllergensMaybe?: number[]
  displayAllergensOnStore?: MergedAllergen[]
  displayDietaryImages?: DietaryLabel[]
  collectionTimeString?: string
  promotion?: MenuItemPromotion
  hasPromotionPriceChange?: boolean
}

/** A size or variant: what is ordered. */
export interface MenuItemLevel {
  id: number
  name: string
  /** Price for this customer, in the lowest denomination; of a weighed item, for a kilogram. */
  price: number
  /** Price for people without a building role that has its own. */
  basePrice: number
  /** Prices by building role. */
  priceGroups?: Record<string, number> | null
  premiumCharge?: number | null
  menuItemId: number
  buildingIdList?: number[]
  hidden: boolean
  /** True: the level isn't offered at all. */
  hiddenManually?: boolean
  inventoryLevel?: number | null
  /** True: an exhausted stock hides the level. */
  toggleHideActive?: boolean
  qrCode?: string | null
  qrCodes?: string[] | null
  netWeight?: number | null
  netWeightUnit?: string | null
  /** Ids of the modifiers offered with this level; empty: all. */
  linkedModifiers: number[]
  recycleDeposit: number
  cateringDeposit: number
  carbonFootprint: number
  photoFilename?: string | null
  allergens: AllergenEntry[]
  additives: AdditiveEntry[]
  cuisines: { id: number }[]
  dietaryLabels: DietaryLabelEntry[]
  energyLevels: EnergyLevel[]
  otherNutrients: Nutrient[]
  nutriScore: string
  ecoScore: string
}

/** A link of an item to one of its store's groups of modifiers. */
export interface MenuItemModifierGroup {
  modifierGroup: { id: number }
  /** Modifier that is chosen when the item opens. */
  defaultModifier?: { id?: number } | null
  defaultCollapseState: CollapseState
  ordinality?: number | null
  isActive?: boolean
}

export interface AdditiveEntry {
  id: number
  presence: Contamination
}

/** A label of a dish. Type 1: it holds, 0: it doesn't. */
export interface DietaryLabelEntry {
  id: number
  type: number
}

interface NutritionRow {
  id: number
  name: string
  amount?: number | null
  ordinality?: number | null
  /** Amount that a person should have in a day. */
  dailyRecommended?: number | null
  /** Label with markup, shown instead of the name through the sanitising binding. */
  unsafeName?: string
}

export interface EnergyLevel extends NutritionRow {
  /** "Kcal" or "Kjoules". */
  unit: string
  /** Key of the unit's text. */
  unitKeyword?: string
}

export interface Nutrient extends NutritionRow {
  unit?: string | null
  /** Names in the United States. */
  us?: { name?: string } | null
  decimalPlaces?: number
  bold?: boolean
}

/** A loyalty badge of an item. */
export interface MenuItemLoyaltyScheme {
  hexCode: string
  /** Kind of scheme: the partner's own points, or one of the customer's concurrent schemes. */
  type: 'legacy' | 'concurrent'
  /** True: the customer can have this item as a reward now. */
  eligibleForRedemption: boolean
  earnsPoints: boolean
  /** 0: points for an item, 1: points for an amount spent. */
  earnType: number
  /** The points of one item, or the amount that earns one point; 0: no rate in the store's currency. */
  pointsValue: number
  logoFilename: string
}
