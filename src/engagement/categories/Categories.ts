import { shallowReactive } from 'vue'
import { Query } from '../../foundation/screens/Query'
import type { Screen } from '../../foundation/screens/screen'
import type { Services } from '../../foundation/services'

/** A rejection with null is the backend's way to say that there are none. */
export const noneIfNull = (refusal: unknown): Promise<never[]> =>
  refusal === null ? Promise.resolve([]) : Promise.reject(refusal)

/** Categories of which one shows at a time, at first the first. The choice is kept for people who come back. */
export class Categories<Category extends { name: string }> extends Query<readonly Category[]> {
  private readonly entered: { place: number }

  constructor(
    use: Services,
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
