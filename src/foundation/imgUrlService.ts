import { computed } from 'vue'
import { isWord } from './http/answers'
import { KeptAnswer } from './http/keptAnswer'
import type { Services } from './services'

type Uses = Pick<Services, 'build' | 'connection' | 'edition' | 'http' | 'platform'>

const isAddress = (reply: unknown) => isWord(reply) && String(reply).includes('/')

/** Where all pictures lie. */
export class ImgUrlService {
  private readonly told = new KeptAnswer(() => this.ask())
  private readonly address = computed(() => this.told.value ?? this.use.build.settings.addresses.images)

  constructor(private readonly use: Uses) {}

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
    return this.use.http.get<string>(`${this.use.build.getServerUrl()}/url/img`, { isAnswer: isAddress })
  }
}

declare module './services' {
  interface Services {
    readonly images: ImgUrlService
  }
}
