import type { Site } from '../backend/site/site'

/** Gives Harbour House as many outlets more, each like one that it has. Their menus are empty. */
export function addOutlets({ stores }: Site, count: number): void {
  const models = stores.filter(({ buildingIdList }) => buildingIdList.includes(1))
  for (let added = 0; added < count; added += 1) {
    const model = models[added % models.length]!
    const id = 1000 + added
    stores.push({ ...model, id, name: `${model.name} ${added + 1}`, ordinality: id })
  }
}
