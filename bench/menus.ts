import { buildMenu } from '../src/catalogue/menu/buildMenu'
import { indexMenu } from '../src/catalogue/menu/menuIndex'
import { buildModifierGroups } from '../src/catalogue/menu/modifierGroups'
import { anybody } from '../testing/menu'
import { line } from './figures'

const runs = 25
/** The most that a menu may take, as times the reading of its JSON. */
const most = 2

/** How long large menus take, beside the reading of their JSON. Both ratios stay as they are when a menu grows. */
export function reportMenus(): string {
  const rows = [500, 2000].flatMap((count) => {
    const menu = [{ id: 1, menuSubcategories: [{ id: 1, menuItems: listOf(count, item) }] }]
    const groups = listOf(count, (id) => ({ id, modifiers: listOf(10, (each) => modifier(id * 10 + each)) }))
    return [
      row(`menu of ${count} items`, menu, () => indexMenu(buildMenu(menu, anybody))),
      row(`${count * 10} modifiers`, groups, () => buildModifierGroups(groups, 'en')),
    ]
  })
  return ['\nBuilding what was downloaded, beside reading it', ...rows].join('\n')
}

function row(title: string, record: object, build: () => unknown): string {
  const text = JSON.stringify(record)
  return line(
    title,
    'ms',
    quickest(build),
    quickest(() => JSON.parse(text)),
    { times: most },
  )
}

function quickest(work: () => unknown): number {
  const times = listOf(runs, () => {
    const start = performance.now()
    work()
    return performance.now() - start
  })
  return Math.min(...times)
}

function listOf<Entry>(count: number, make: (id: number) => Entry): Entry[] {
  return Array.from({ length: count }, (_, index) => make(index + 1))
}

/** What the law asks a kitchen to tell about everything that it sells. */
const declared = () => ({
  allergens: listOf(14, (id) => ({ id, contamination: 0 as const })),
  energyLevels: listOf(2, (id) => ({ id, name: 'Energy', unit: 'Kcal', amount: 250.5, ordinality: id })),
  otherNutrients: listOf(6, (id) => ({ id, name: 'Fat', unit: 'g', amount: 1.5, ordinality: id })),
})

const modifier = (id: number) => ({ id, name: 'Extra cheese', price: 50, maxQuantity: 2, ...declared() })

const item = (id: number) => ({
  id,
  name: 'Garden bowl',
  description: 'Greens, chickpeas, roasted tomato, lemon dressing',
  ingredients: 'Lettuce, chickpeas, tomato, lemon, olive oil, sesame, salt, pepper',
  photoFilename: 'salad.png',
  activeAllergens: [1, 2],
  menuItemModifierGroups: [{ modifierGroup: { id } }],
  menuItemLevels: ['Regular', 'Large'].map((name, index) => ({
    id: id * 2 + index,
    name,
    price: 640,
    netWeightUnit: 'g',
    ...declared(),
  })),
})
