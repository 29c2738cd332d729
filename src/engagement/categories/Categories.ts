import { shallowReactive } from 'vue'
import { Query } from '../../foundation/screens/Query'
import type { Screen } from '../../foundation/screens/screen'
import type { Services } from '../../foundation/services'

/** Takes a null for an empty list: it is the backend's own word for none. */
export const noneIfNull = (refusal: unknown): Promise<never[]> =>
  refusal === null ? Promise.resolve([]) : Promise.reject(refusal)

/**
 * Categories of which one shows: the first, until somebody chooses another. That is still chosen when they come back.
 */
export class Categories<Category extends { name: string }> extends Query<readonly Category[]> {
  private readonly entered: { place: number }

  constructor(
    use: Pick<Services, 'platform'>,
    screen: Pick<Screen<'app.home'>, 'life' | 'remember'>,
    ask: () => Promise<readonly Category[]>,
  ) {
    super(use, screen.life, ask)
    this.entered = screen.remember(() => shallowReactive({ place: 0 }))
  }

  get chosen(): Category | undefined {
    return this.answer?.[this.entered.place] ?? this.answer?.[0]
  }

  changeCategory(category: Category): void {
    this.entered.place = this.answer?.indexOf(category) ?? 0
  }
}
