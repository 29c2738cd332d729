/*
 * Collects the menus of all outlets under their ids and gives each site its own copy to change.
 * `menus` clones the constants, so a change made through `changeMenu` stays within one site's map
 * and doesn't reach the next map that is built. `changeMenu` alters that copy in place, stamps it
 * and then announces it to phones.
 */
import type { MemoryCloud } from '../../../src/platform/cloud/memory'
import { providerKitchens } from '../providerSites'
import { boardroomCatering } from './boardroomCatering'
import { cornerCoffee } from './cornerCoffee'
import type { ModifierGroupRecord } from './choices'
import type { MenuRecord } from './menuOf'
import { crewGalley } from './crewGalley'
import { earlyTable } from './earlyTable'
import { fridge } from './fridge'
import { greenKitchen } from './greenKitchen'
import { hafenkantine } from './hafenkantine'
import { harbourGrill } from './harbourGrill'
import { larder } from './larder'
import { lighthouseQuay } from './lighthouseQuay'
import { loomRoom } from './loomRoom'
import { mallardWorks } from './mallardWorks'
import { noodleBar } from './noodleBar'
import { pantry } from './pantry'
import { signalBox } from './signalBox'
import { gelatoHatch, longBench, nightShelf, testKitchen, tideCounter, walkInPantry } from './smallMenus'
import { wagenschuur } from './wagenschuur'
import { weaversTable } from './weaversTable'

export interface KitchenMenu {
  menu: MenuRecord
  modifiers: ModifierGroupRecord[]
  /** Time of the last change, in milliseconds since the epoch. */
  changed: number
}

/**
 * Where two entries share an id, the later one wins without an error, so ids in the spread objects
 * must differ from those above them. Values have to be plain data, as `structuredClone` throws on
 * functions.
 */
const kitchens = {
  11: greenKitchen,
  12: cornerCoffee,
  13: harbourGrill,
  14: noodleBar,
  15: pantry,
  17: fridge,
  21: weaversTable,
  22: loomRoom,
  31: hafenkantine,
  41: longBench,
  42: tideCounter,
  51: larder,
  52: earlyTable,
  53: boardroomCatering,
  54: gelatoHatch,
  55: testKitchen,
  56: walkInPantry,
  57: nightShelf,
  ...lighthouseQuay,
  71: crewGalley,
  81: wagenschuur,
  111: signalBox,
  ...mallardWorks,
  ...providerKitchens,
}

/**
 * A new menu counts as changed an hour before `now`: at 12:00 it says 11:00.
 */
const HOUR = 60 * 60 * 1000

/** The menu of each outlet by the outlet's id. */
export const menus = (now: Date): Map<number, KitchenMenu> =>
  new Map(
    Object.entries(kitchens).map(([id, kitchen]) => [
      Number(id),
      { ...structuredClone(kitchen), changed: now.getTime() - HOUR },
    ]),
  )

/** Changes an outlet's menu as its kitchen would, and lets the phones that show it know. */
export function changeMenu(
  site: { cloud: MemoryCloud; menus: Map<number, KitchenMenu> },
  storeId: number,
  change: (menu: MenuRecord) => void,
): void {
  const kitchen = site.menus.get(storeId)
  if (!kitchen) throw new Error(`Outlet ${storeId} has no menu`)
  // `change` must edit the menu it is given; its return value is ignored. If it throws, neither
  // the time nor the phones are updated.
  change(kitchen.menu)
  kitchen.changed = Date.now()
  announce(site.cloud, storeId, kitchen)
}

/** Lets phones know that a menu has changed. They never read the content. */
export function announce(cloud: MemoryCloud, storeId: number, { menu }: KitchenMenu): void {
  // The write isn't awaited, but the menu is turned into text at once, so later edits don't alter
  // what is sent.
  void cloud.set(`storeMenuJson/${storeId}`, { menuJson: JSON.stringify(menu) })
}
