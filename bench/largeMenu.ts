import { changeMenu } from '../backend/site/menus'
import type { Site } from '../backend/site/site'

/** Fills the parts of an outlet's menu until it has so many dishes, each like one that the part has. */
export function fillMenu(site: Site, storeId: number, count: number): void {
  changeMenu(site, storeId, (menu) => {
    const parts = menu.flatMap(({ menuSubcategories }) => menuSubcategories)
    let id = storeId * 1_000_000
    for (const [at, part] of parts.entries()) {
      const models = [...part.menuItems]
      const wanted = Math.floor(((at + 1) * count) / parts.length) - Math.floor((at * count) / parts.length)
      while (part.menuItems.length < wanted) {
        const model = models[part.menuItems.length % models.length]!
        const menuItemLevels = model.menuItemLevels.map((level) => ({ ...level, id: ++id }))
        part.menuItems.push({
          ...model,
          id: ++id,
          name: `${model.name} ${part.menuItems.length}`,
          menuItemLevels,
        })
      }
    }
  })
}
