import { cornerCoffee } from './cornerCoffee'
import type { MenuRecord, ModifierGroupRecord } from './dishes'
import { greenKitchen } from './greenKitchen'
import { hafenkantine } from './hafenkantine'
import { harbourGrill } from './harbourGrill'
import { noodleBar } from './noodleBar'
import { weaversTable } from './weaversTable'

export interface StoreMenu {
  menu: MenuRecord
  modifiers: ModifierGroupRecord[]
  /** Milliseconds since the epoch of the last change. */
  changed: number
}

const kitchens = {
  11: greenKitchen,
  12: cornerCoffee,
  13: harbourGrill,
  14: noodleBar,
  21: weaversTable,
  31: hafenkantine,
}

/** The menu of each outlet by the outlet's id. */
export const menus = (now: Date): Map<number, StoreMenu> =>
  new Map(
    Object.entries(kitchens).map(([id, kitchen]) => [
      Number(id),
      { ...structuredClone(kitchen), changed: now.getTime() },
    ]),
  )
