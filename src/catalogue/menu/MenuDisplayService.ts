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
import type { MenuItem, MenuItemLevel, StoreMenu } from '../records/menu'
import type { Modifier, ModifierObject } from '../records/modifiers'
import type { MealDeal } from '../records/promotions'
import type { Store } from '../records/store'
import { displayMenu } from './displayMenu'

/** Menus and items as screens show them: records of their own, which nobody else reads. */
export class MenuDisplayService {
  constructor(private readonly use: Services) {}

  /** The store's menu for a meeting room, with what is popular, familiar or on offer in front. */
  createMenuWithFavouritesAndOffers(store: Store | null, meetingRoomId?: number | string | null): StoreMenu {
    const { edition, images, menuPlaces, menus, partner, promotions, session, texts } = this.use
    if (!store) return []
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
    const { build, customer, dishAllergens, images, modifiers, nutrition, texts } = this.use
    const chosen = defaultModifiers(item, modifiers.getSuitableGroups(store.id), quantitiesOf(lastOrder))
    const { carbonFootprint, displayPreparationTime } = getDefaultVariablesForMenuItem(item, chosen, texts)
    const showsCalories = customer.load()?.showCalories && !store.tarnfield
    const allergens = dishAllergens.getAllergensObject(cardAllergens(item, chosen), store.id)
    return {
      ...item,
      ...carbonPictures(item.carbonFootprintCategory, store),
      ...this.loyaltyOf(item, store),
      displayPrice: getMinPriceForMenuItem(item) ?? undefined,
      displayDeposit: getDefaultDepositForMenuItem(item),
      displayCarbonFootprint: carbonFootprint,
      displayPreparationTime,
      displayCalories: showsCalories ? getDefaultCaloriesForMenuItem(item, chosen, this.use) : '',
      displayAllergens: allergens.allergensToShow,
      displayAllergensMaybe: allergens.allergensToShowMaybe,
      displayAllergensOnStore: allergens.allergenToShowOnStore,
      displayDietaryImages: getDietaryImagesToShow(nutrition.getDietaryLabels(), item, store, {
        partnerId: build.settings.partnerId,
        images: images.imgUrl,
      }),
    }
  }

  /** Badges that say what buying the item earns, and whether it can be had as a reward. */
  loyaltyOf(item: MenuItem, store: Store): Pick<MenuItem, 'loyaltySchemes' | 'defaultLoyaltyScheme'> {
    const { build, customer, edition } = this.use
    const { viewOnly } = build.state
    return menuItemLoyaltySchemes(item, customer.load(), {
      store,
      viewOnly,
      primaryHex: edition.state.primaryHex,
    })
  }

  /** Pictures of an item. The edition's own one stands for an item that has none, and for one that can't be loaded. */
  pictureOf(item: Pictured | null): { picture: string; fallback: string; overlay: string } {
    const fallback = `${this.use.images.imgUrl}/${this.use.edition.state.defaultImage}`
    return {
      picture: this.find(`menu-items-v2/${this.host}`, item?.photoFilename) || fallback,
      fallback,
      overlay: item?.isVelmiraDietaryLabel
        ? packaged('dietary-label/velmira.svg')
        : this.find(`menu-items-overlay/${this.host}`, item?.overlayImageName),
    }
  }

  /** Address of a deal's picture; empty for none. */
  pictureOfDeal(deal: Pick<MealDeal, 'photoFilename'>): string {
    return this.find('meal-deals', deal.photoFilename)
  }

  /** Address of a size's picture; empty for none. */
  pictureOfSize(level: Pick<MenuItemLevel, 'photoFilename'>): string {
    return this.find(`menu-item-level/${this.host}`, level.photoFilename)
  }

  /** Address of a modifier's picture; empty for none. */
  pictureOfModifier(modifier: Pick<Modifier, 'fullPhotoFilename'>): string {
    return this.find('', modifier.fullPhotoFilename)
  }

  private find(folder: string, file: string | null | undefined): string {
    if (!file || file.includes('default.')) return ''
    return [this.use.images.imgUrl, folder, file].filter(Boolean).join('/')
  }

  private get host(): string {
    return this.use.partner.load()?.imageHostPath ?? ''
  }
}

type Pictured = Pick<MenuItem, 'photoFilename'> &
  Partial<Pick<MenuItem, 'isVelmiraDietaryLabel' | 'overlayImageName'>>
