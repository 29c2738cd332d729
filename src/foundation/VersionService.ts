import { shallowRef } from 'vue'
import type { Services } from './services'
import { aFlag, aText, recordOf } from './values/reader'

/** Whether this build may still be used, and where to update it. */
export interface VersionCheck {
  latest: boolean
  url: string
}

/** The newest version. */
export interface LatestVersion {
  latest: string
  url: string
}

const checkReader = recordOf<VersionCheck>({ latest: aFlag, url: aText })
const latestReader = recordOf<LatestVersion>({ latest: aText, url: aText })

export class VersionService {
  private readonly latestVersion = shallowRef<LatestVersion | null>(null)

  constructor(private readonly use: Services) {}

  /** The backend judges by the version in the request, so an answer about an older build says nothing of this one. */
  checkMinVersion(): Promise<VersionCheck | null> {
    const address = `${this.use.build.getServerUrl()}/version`
    const cacheKeyUrl = `${address}/${this.use.build.getVersion()}`
    return this.use.http.cached(address, checkReader, { cacheKeyUrl })
  }

  async retrieveLatestVersion(): Promise<LatestVersion | null> {
    const address = `${this.use.build.getServerUrl()}/version/latest`
    this.latestVersion.value = await this.use.http.cached(address, latestReader)
    return this.latestVersion.value
  }

  getLatestVersion(): LatestVersion | null {
    return this.latestVersion.value
  }
}
