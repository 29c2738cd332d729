import { listOf } from '../foundation/http/reply'
import type { Services } from '../foundation/services'
import type { Building, BuildingFindResult } from './building'

type Uses = Pick<Services, 'accountBackend'>

/** Finds buildings to check in to. Records come as the backend sends them, without defaults. */
export class BuildingSearchService {
  constructor(private readonly use: Uses) {}

  getNearby(latitude: number, longitude: number): Promise<Partial<Building> | null> {
    const place = `latitude=${latitude}&longitude=${longitude}`
    return this.use.accountBackend.get(`/building/getNearbyBuilding?${place}`)
  }

  findBuildingById(buildingId: number): Promise<Partial<Building> | null> {
    return this.use.accountBackend.post('/building/findBuildingsById', { buildingId })
  }

  /** By a part of the name, or by the code of a site that has one. */
  async listBuildingsByName(buildingName: string): Promise<Partial<Building>[]> {
    return listOf(await this.use.accountBackend.post('/building/listBuildingsByName', { buildingName }))
  }

  async listBuildingsByLocation(latitude: number, longitude: number): Promise<Partial<Building>[]> {
    return listOf(
      await this.use.accountBackend.post('/building/listBuildingsByLocation', { latitude, longitude }),
    )
  }

  find(code: string): Promise<BuildingFindResult | null> {
    return this.use.accountBackend.post('/building/find', { qrCode: code, desktopCode: code })
  }

  /** Asks what joining the building needs. It doesn't check in. */
  setBuildingById(buildingId: number): Promise<BuildingFindResult | null> {
    return this.use.accountBackend.post('/building/find', { buildingId })
  }
}

declare module '../foundation/services' {
  interface Services {
    readonly buildingSearch: BuildingSearchService
  }
}
