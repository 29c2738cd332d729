import { reactive } from 'vue'
import type { Services } from './services'
import { noEdition, type EditionTheme } from './settings/editions'

/** Names, colours and pictures of the branded app; a building may bring colours of its own. */
export class EditionService {
  readonly state

  constructor(use: Pick<Services, 'build'>) {
    const { editions, applicationId } = use.build.settings
    this.state = reactive({ ...(editions[applicationId] ?? noEdition) })
  }

  setTheme(theme: Partial<EditionTheme>): void {
    Object.assign(this.state, theme)
  }
}
