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
  /** It lists `mealDeals` instead of items. */
  mealDeal?: boolean
  mealDeals?: MealDeal[]
  photoFilename?: string | null
  /** A picture packaged with the app. */
  localPhotoFilename?: string | null
  /** Whole address of the picture. */
  imageFilePath: string
  hideFromCustomer?: boolean
  hideOnCarousel?: boolean
  priceByWeight?: boolean
  /** The week of a rotating menu, from 1; missing: every week. */
  week?: number | null
  /** 1 (Monday) to 7 (Sunday); missing: every day. Its remainder by 7 is a date's weekday. */
  dayOfWeek?: number | null
  /** Shared by the day-variants of one subcategory. */
  commonMenuId?: number | null
  /** -1: no limit. */
  maxNumberItemsAllowedPerBasket: number
  /** 0: cards in rows, 1: a list. */
  displayStyle: number
  menuCategoryId: number
  buildingIdList: number[]
}

type ChangeFields =
  /** Seconds after the order was placed, until the store accepts it. */
  | 'editTimeInSeconds'
  | 'cancellationTimeInSeconds'
  /** Seconds after the store has accepted it. A plain `true` is no end. */
  | `can${'Edit' | 'Cancel'}AfterAccept`
  | 'editTimeInSecondsAfterAccept'
  /** Seconds before the order is due. A plain `true` is no end. */
  | `can${'Edit' | 'Cancel'}BeforeCollection`
  | 'editTimeInSecondsBeforeCollection'

/** How long an order with the item can be changed or cancelled. */
type ChangeTimes = { [Field in ChangeFields]?: number | boolean | null } & {
  canEdit?: boolean | null
  canCancel?: boolean | null
}

export interface MenuItem extends ItemTimes, ChangeTimes {
  id: number
  name: string
  /** Spoken by the screen reader instead of the name. */
  alternativeName?: string | null
  voiceOverName: string
  description?: string | null
  /** Comes from outside: show it through the sanitising binding. */
  ingredients?: string | null
  menuSubcategoryId: number
  /** The subcategory it really belongs to: goes before `menuSubcategoryId` when a store is looked up. */
  trueSubcategoryId?: number | null
  menuItemGroup?: { id: number; name: string; ordinality?: number } | null
  photoFilename?: string | null
  menuItemOptionalPhotoFileNames: string[]
  overlayImageName?: string | null
  /** The last one is the default for cards. */
  menuItemLevels: MenuItemLevel[]
  /** Links to groups of which one modifier is chosen. */
  menuItemModifierGroups: MenuItemModifierGroup[]
  /** Links to groups of which several can be chosen. */
  menuItemModifierGroupsMultipleSelect: MenuItemModifierGroup[]
  /** Its choices are made one step after the other. */
  multistepModifiers?: boolean
  /** How often a level holds a modifier that is counted per unit: by level id, then modifier id. */
  menuItemLevelNutrientAmounts?: Record<string, Record<string, number>> | null
  minQuantity?: number | null
  /** 0: no limit. */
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
  /** Prices of its levels are for a kilogram, and people buy a weight. */
  priceByWeight: boolean
  showForWeighAndPay: boolean
  /** Kilograms of the unit in which the price is shown. */
  weightRate: number
  menuItemCustomerGroups: { customerGroupId?: number | null }[]
  /** When there are any, only customers of one of these groups can have it. */
  menuItemCustomerGroupIds: number[]
  /** A fraction. */
  alcoholABV: number
  alcoholUnit?: number | null
  ageRestriction: number
  activeAllergens: number[]
  recycleDeposit?: number | null
  cateringDeposit?: number | null
  /** Grams of CO2e. */
  carbonFootprint: number
  /** "A" to "E", in some stores with "_MIN", "_MID" or "_MAX"; empty: none. */
  carbonFootprintCategory: string
  displayCarbonFootprintCategoryImage: string
  iconCarbonFootprintCategoryImage: string
  /** The partner's own points scheme covers it. */
  loyalty?: boolean
  loyaltySchemes: MenuItemLoyaltyScheme[]
  defaultLoyaltyScheme: MenuItemLoyaltyScheme | null
  popular?: boolean
  favourite: boolean
  /** The window lists the net weight of every level. */
  isPLV: boolean
  taxCategory: number
  /** Fractions, for what is eaten in and for what is taken away. */
  taxRate?: number | null
  taxRateTA?: number | null
  /** Who scans it can say nothing more of it. */
  completeForScanAndGo?: boolean
  tesselMealPlan?: boolean
  /** What goes well with it. */
  suggestedUpsells?: { suggestedMenuItemId: number }[]
  isVelmiraDietaryLabel: boolean
  hasMenuItemLevelImage: boolean
  hiddenManually: boolean
  /** No level can be ordered: shown as out of stock. */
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
  /** For this customer, in the lowest denomination; of a weighed item, for a kilogram. */
  price: number
  /** For people without a building role of their own price. */
  basePrice: number
  /** By building role. */
  priceGroups?: Record<string, number> | null
  premiumCharge?: number | null
  menuItemId: number
  buildingIdList?: number[]
  hidden: boolean
  /** Not offered at all. */
  hiddenManually?: boolean
  inventoryLevel?: number | null
  /** An exhausted stock hides the level. */
  toggleHideActive?: boolean
  qrCode?: string | null
  qrCodes?: string[] | null
  netWeight?: number | null
  netWeightUnit?: string | null
  /** The modifiers offered with this level; empty: all. */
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

/** Links an item to one of its store's groups of modifiers. */
export interface MenuItemModifierGroup {
  modifierGroup: { id: number }
  /** Chosen when the item opens. */
  defaultModifier?: { id?: number } | null
  defaultCollapseState: CollapseState
  ordinality?: number | null
  isActive?: boolean
}

export interface AdditiveEntry {
  id: number
  presence: Contamination
}

/** Type 1: the label holds, 0: it doesn't. */
export interface DietaryLabelEntry {
  id: number
  type: number
}

interface NutritionRow {
  id: number
  name: string
  amount?: number | null
  ordinality?: number | null
  /** What a person should have in a day. */
  dailyRecommended?: number | null
  /** A label with markup, shown instead of the name through the sanitising binding. */
  unsafeName?: string
}

export interface EnergyLevel extends NutritionRow {
  /** "Kcal" or "Kjoules". */
  unit: string
  /** The key of the unit's text. */
  unitKeyword?: string
}

export interface Nutrient extends NutritionRow {
  unit?: string | null
  /** The label of the United States. */
  us?: { name?: string } | null
  decimalPlaces?: number
  bold?: boolean
}

/** A loyalty badge of an item. */
export interface MenuItemLoyaltyScheme {
  hexCode: string
  /** The partner's own points, or one of the customer's concurrent schemes. */
  type: 'legacy' | 'concurrent'
  /** The customer can have this item as a reward now. */
  eligibleForRedemption: boolean
  earnsPoints: boolean
  /** 0: points for an item, 1: points for an amount spent. */
  earnType: number
  /** The points of one item, or the amount that earns one point; 0: no rate in the store's currency. */
  pointsValue: number
  logoFilename: string
}
