import type { Services } from '../foundation/services'
import { listOrNothing } from '../foundation/values/reader'
import { buildingReader, listedBuildingReader, type Building, type BuildingFindResult } from './building'

/** Finds buildings to check in to. Records come as the backend sends them, without defaults. */
export class BuildingSearchService {
  constructor(private readonly use: Services) {}

  getNearby(latitude: number, longitude: number): Promise<Partial<Building> | null> {
    const place = `latitude=${latitude}&longitude=${longitude}`
    return this.use.accountBackend.get(`/building/getNearbyBuilding?${place}`, buildingReader)
  }

  findBuildingById(buildingId: number): Promise<Partial<Building> | null> {
    return this.use.accountBackend.post('/building/findBuildingsById', { buildingId }, buildingReader)
  }

  /** Buildings with these words in their name, or with this code. */
  async listBuildingsByName(buildingName: string): Promise<Partial<Building>[]> {
    return this.list('/building/listBuildingsByName', { buildingName })
  }

  async listBuildingsByLocation(latitude: number, longitude: number): Promise<Partial<Building>[]> {
    return this.list('/building/listBuildingsByLocation', { latitude, longitude })
  }

  find(code: string): Promise<BuildingFindResult | null> {
    return this.use.accountBackend.post('/building/find', { qrCode: code, desktopCode: code })
  }

  /** Asks what joining the building needs, without checking in. */
  setBuildingById(buildingId: number): Promise<BuildingFindResult | null> {
    return this.use.accountBackend.post('/building/find', { buildingId })
  }

  private async list(path: string, question: object): Promise<Partial<Building>[]> {
    const sites = listOrNothing(listedBuildingReader)
    return this.use.accountBackend.post(path, question, sites)
  }
}
