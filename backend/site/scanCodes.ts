/*
 * Collects sample codes to scan or type, grouped under headings that say what each group stands
 * for. Codes of dishes are looked up in the site's menus by outlet and name, so they follow the
 * menus, while ids of subcategories, weights and till codes are written out here.
 */
import { itemNamed } from './offers'
import type { Site } from './site'

/** Codes that hang on shelves, scales and tills of the sites, by what they are. */
export function scanCodes({ menus }: Site): Record<string, string[]> {
  // Only the first level of a dish gives its code. A dish without levels throws here.
  const codeOf = (storeId: number, dish: string) => itemNamed(menus, storeId, dish).menuItemLevels[0]!.qrCode
  const coffee = codeOf(12, 'Flat white')
  const croissant = codeOf(12, 'Butter croissant')
  const onPacket = ['Cloudy lemonade', 'Cheddar and chutney', 'Harbour pale ale', 'Nut and honey bar']
  const shop = 'https://wrenfold.example/store/12'
  const pantry = 'https://wrenfold.example/store/15'
  // These ids count from Monday, but getDay() counts from Sunday as 0, so their sum is tomorrow's
  // bake: Monday gives 1505, Sunday 1504.
  const mondaysBake = 1504
  const bakes = Array.from({ length: 7 }, (_, day) => mondaysBake + day)
  return {
    'What lies on the shelves of The Pantry': onPacket.map((dish) => codeOf(15, dish)),
    'Its bakes: all, of which today’s shows, and tomorrow’s': [
      `${pantry}?subcategoryCodes=${bakes.join(',')}`,
      String(mondaysBake + new Date().getDay()),
    ],
    'A list across both shops': [
      `${pantry}?itemCodes=${codeOf(15, 'Cloudy lemonade')},${coffee},${croissant}`,
    ],
    'A dish of Corner Coffee': [coffee, `${shop}?itemCode=${croissant}`],
    'Several dishes of it': [`${shop}?itemCodes=${coffee},${croissant},${coffee}`],
    'Parts of its menu': ['1203', `${shop}?subcategoryCodes=1201,1203`],
    'A dish of Green Kitchen': [codeOf(11, 'Garden bowl')],
    'A dish of The Weavers’ Table': [codeOf(21, 'Chicken tikka')],
    'A dish of Weir Kitchen, for Iris': [codeOf(91, 'Barley risotto')],
    'The label of a scale': ['weight 0,75kg', '0.35 KG', '480 g'],
    'What a till has rung up': ['TILL-2207', '?eposCartCode=TILL-2207'],
    'Harbour House itself': ['10417'],
    'No dish at all': ['https://wrenfold.example', 'NOBODY-KNOWS-THIS'],
  }
}
