/*
 * Puts together what screens show of menus, items and deals, from the records and the current
 * state of many services. `createMenuWithFavouritesAndOffers` gathers the context and leaves the
 * arranging to `displayMenu`. `displayItem` then adds the figures, badges and labels of one card,
 * and the picture methods build addresses by themselves. Nothing is kept between calls, so a
 * result shows the state at the time of its call and has to be asked for again after a change.
 */
import { packaged } from '../../foundation/packaged'
import type { Services } from '../../foundation/services'
import {
  getDefaultCaloriesForMenuItem,
  getDefaultDepositForMenuItem,
  getDefaultVariablesForMenuItem,
  getMinPriceForMenuItem,
} from '../items/cardFigures'
import { carbonPictures } from '../items/carbonPictures'
import { defaultModifiers } from '../items/defaultModifiers'
import { menuItemLoyaltySchemes } from '../items/loyaltyBadges'
import { quantitiesOf } from '../items/startingChoices'
import { cardAllergens } from '../nutrition/allergens'
import { getDietaryImagesToShow } from '../nutrition/labels'
import type { MenuItem, StoreMenu } from '../records/menu'
import type { ModifierObject } from '../records/modifiers'
import type { MealDeal } from '../records/promotions'
import type { Store } from '../records/store'
import { displayMenu } from './displayMenu'

/**
 * Names the services that are used here, so a caller, such as a test, has to supply no others.
 */
type Uses = Pick<
  Services,
  | 'build'
  | 'customer'
  | 'dishAllergens'
  | 'edition'
  | 'images'
  | 'menuPlaces'
  | 'menus'
  | 'modifiers'
  | 'nutrition'
  | 'partner'
  | 'promotions'
  | 'session'
  | 'texts'
>

/** Menus and items as screens show them: records of their own, which nobody else reads. */
export class MenuDisplayService {
  constructor(private readonly use: Uses) {}

  /** The store's menu for a meeting room, with what is popular, familiar or on offer in front. */
  createMenuWithFavouritesAndOffers(store: Store | null, meetingRoomId?: number | string | null): StoreMenu {
    const { edition, images, menuPlaces, menus, partner, promotions, session, texts } = this.use
    if (!store) return []
    // An empty list of allowed subcategories means that the room may order from all of them.
    // Favourites become a set because they are looked up for the sizes of each item.
    return displayMenu(menus.getStoreMenu(store.id), {
      store,
      allowedSubcategoryIds: menuPlaces.subcategoriesOfRoom(meetingRoomId),
      favouriteLevelIds: new Set(menus.state.favouriteMenuItemLevelIds),
      itemPromotions: promotions.getMenuItemPromotions(),
      mealDeals: promotions.getMealDeals(store.id),
      isKioskTablet: session.state.isKioskTablet,
      texts,
      imgUrl: images.imgUrl,
      defaultImage: edition.state.defaultImage,
      imageHostPath: partner.load()?.imageHostPath ?? '',
    })
  }

  /**
   * An item with all that its card shows, for the choices that the customer made in the `lastOrder` of it, or for the
   * menu's defaults. Ask for the cards that are seen: a menu has thousands.
   */
  displayItem(item: MenuItem, store: Store, lastOrder?: readonly ModifierObject[]): MenuItem {
    const { build, customer, dishAllergens, edition, images, modifiers, nutrition, texts } = this.use
    // Settled first, because carbon footprint, preparation time, allergens and calories are all
    // worked out from these choices. They must come from the same list, or the card would describe
    // two different dishes. Price and deposit below depend on the item alone.
    const chosen = defaultModifiers(item, modifiers.getSuitableGroups(store.id), quantitiesOf(lastOrder))
    const { carbonFootprint, displayPreparationTime } = getDefaultVariablesForMenuItem(item, chosen, texts)
    // Both the customer and the store have a say. Without a loaded customer this is undefined,
    // which leaves the calories an empty text.
    const showsCalories = customer.load()?.showCalories && !store.tarnfield
    const allergens = dishAllergens.getAllergensObject(cardAllergens(item, chosen), store.id)
    // A new object, so the item from the menu keeps its fields. The order matters: what is spread
    // later replaces fields of the same name, and the display fields come last. The copy is
    // shallow, so nested lists such as the sizes are still those of the item and mustn't be
    // changed through the card.
    return {
      ...item,
      ...carbonPictures(item.carbonFootprintCategory, store),
      ...menuItemLoyaltySchemes(item, customer.load(), {
        store,
        viewOnly: build.state.viewOnly,
        primaryHex: edition.state.primaryHex,
      }),
      displayPrice: getMinPriceForMenuItem(item) ?? undefined,
      displayDeposit: getDefaultDepositForMenuItem(item),
      displayCarbonFootprint: carbonFootprint,
      displayPreparationTime,
      displayCalories: showsCalories ? getDefaultCaloriesForMenuItem(item, chosen, texts) : '',
      displayAllergens: allergens.allergensToShow,
      displayAllergensMaybe: allergens.allergensToShowMaybe,
      displayAllergensOnStore: allergens.allergenToShowOnStore,
      displayDietaryImages: getDietaryImagesToShow(nutrition.getDietaryLabels(), item, store, {
        partnerId: build.settings.partnerId,
        images: images.imgUrl,
      }),
    }
  }

  /** The edition's own picture stands for an item that has none, and for one that can't be loaded. */
  pictureOf(item: Pictured | null): { picture: string; fallback: string; overlay: string } {
    const { edition, images, partner } = this.use
    const { imgUrl } = images
    const host = partner.load()?.imageHostPath ?? ''
    const fallback = `${imgUrl}/${edition.state.defaultImage}`
    // An item that is null gets the fallback and no overlay. The dietary label comes before an
    // overlay image of the item's own, so an item with both shows the label, which is packaged
    // with the app and needs no image host.
    return {
      picture: hasPicture(item) ? `${imgUrl}/menu-items-v2/${host}/${item.photoFilename}` : fallback,
      fallback,
      overlay: item?.isVelmiraDietaryLabel
        ? packaged('dietary-label/velmira.svg')
        : item?.overlayImageName
          ? `${imgUrl}/menu-items-overlay/${host}/${item.overlayImageName}`
          : '',
    }
  }

  /** Empty: the deal has none. */
  pictureOfDeal(deal: Pick<MealDeal, 'photoFilename'>): string {
    // Unlike `pictureOf`, this gives no substitute, so the caller has to deal with the empty text.
    return hasPicture(deal) ? `${this.use.images.imgUrl}/meal-deals/${deal.photoFilename}` : ''
  }
}

/**
 * The overlay fields are optional, so a record that has just a photo field will do.
 */
type Pictured = Pick<MenuItem, 'photoFilename'> &
  Partial<Pick<MenuItem, 'isVelmiraDietaryLabel' | 'overlayImageName'>>

/**
 * As a type guard it lets callers use the file name as a string after the check, while the other
 * fields of the record keep their types. Inside it, `Record` is the type parameter and not
 * TypeScript's utility type.
 */
function hasPicture<Record extends { photoFilename?: string | null }>(
  record: Record | null,
): record is Record & { photoFilename: string } {
  // A name that contains "default." counts as no picture, wherever it stands: "default.png" as
  // well as "menu-default.jpg".
  return !!record?.photoFilename && !record.photoFilename.includes('default.')
}

/**
 * Adds the service to the shared interface by declaration merging. This concerns types only and
 * creates no instance.
 */
declare module '../../foundation/services' {
  interface Services {
    readonly menuDisplay: MenuDisplayService
  }
}
