import { computed } from 'vue'
import { KeptAnswer } from './http/KeptAnswer'
import type { Services } from './services'
import { aWord, type Reader } from './values/reader'

const addressReader: Reader<string> = {
  read: (reply) => (aWord.read(reply)?.includes('/') ? (reply as string) : undefined),
}

/** Where all pictures lie. */
export class ImgUrlService {
  private readonly told = new KeptAnswer(() => this.ask())
  private readonly address = computed(() => this.told.value ?? this.use.build.settings.addresses.images)

  constructor(private readonly use: Services) {}

  /** The base address without a slash at its end; the build's own until the backend has named one. */
  get imgUrl(): string {
    return this.address.value
  }

  /** A picture or video of an outlet; the edition's own picture where there is none. */
  ofStore(fileName: string): string {
    return `${this.imgUrl}/${fileName ? `stores/${fileName}` : this.use.edition.state.defaultImage}`
  }

  /** Asks the backend, unless nobody could answer. */
  async getImgUrl(): Promise<string> {
    const { connection, platform } = this.use
    const offline = !platform.network.isOnline() || connection.isOffline
    return offline ? this.imgUrl : this.told.get()
  }

  private ask(): Promise<string | null> {
    return this.use.http.cached(`${this.use.build.getServerUrl()}/url/img`, addressReader)
  }
}
