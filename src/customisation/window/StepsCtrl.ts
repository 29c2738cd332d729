import { shallowReactive } from 'vue'
import type { ChoiceGroup } from '../../catalogue/items/choiceGroups'
import { chosenIn } from '../../catalogue/items/chosenModifiers'
import type { MenuItemData } from '../../catalogue/items/menuItemData'
import type { Services } from '../../foundation/services'
import { limitsOf } from '../adding/checks'
import { tellItemRefusal } from '../adding/tellItemRefusal'
import { isIncomplete, isTooFew } from '../choosing/missing'
import type { ItemQuestion } from './openItemWindow'

interface ShownItem {
  readonly state: { readonly data: MenuItemData }
  readonly asked: ItemQuestion
  readonly isViewOnly: boolean
}

/** The steps of dishes whose groups are chosen one after the other. A summary follows at the end. */
export class StepsCtrl {
  private readonly state = shallowReactive({ step: 0 })

  constructor(
    private readonly use: Services,
    private readonly screen: ShownItem,
  ) {}

  get isStepped(): boolean {
    const { asked, isViewOnly, state } = this.screen
    return !!state.data.menuItem.multistepModifiers && !isViewOnly && !asked.detailsOnly && !!this.all.length
  }

  get number(): number {
    return this.state.step
  }

  get isLast(): boolean {
    return this.number === this.all.length - 1
  }

  /** Whether all is chosen, or there are no steps. */
  get isDone(): boolean {
    return !this.isStepped || this.number >= this.all.length
  }

  /** The choices that show now. */
  get choices(): readonly ChoiceGroup[] {
    return this.isStepped ? this.all.slice(this.number, this.number + 1) : this.all
  }

  /** The choices that must have been made by now. */
  get untilNow(): readonly ChoiceGroup[] {
    return this.isStepped ? this.all.slice(0, this.number + 1) : this.all
  }

  /** The picture of what is chosen at this step. Empty: the dish's own picture shows. */
  get photo(): string {
    const [choice] = this.isStepped ? this.choices : []
    const chosen = choice?.isSingle
      ? chosenIn(choice, this.screen.state.data.selectedModifiers)[0]
      : undefined
    return chosen ? this.use.menuDisplay.pictureOfModifier(chosen.modifier) : ''
  }

  next(): void {
    const { data } = this.screen.state
    const isStrict = this.screen.asked.policy.checks.includes('choices')
    const tooFew = this.choices.find((choice) => isTooFew(data, choice))
    if (isStrict && isIncomplete(data, this.untilNow))
      tellItemRefusal(this.use, { check: 'choices', values: {} })
    else if (isStrict && tooFew) tellItemRefusal(this.use, { check: 'tooFew', values: limitsOf(tooFew) })
    else this.state.step += 1
  }

  back(): void {
    this.state.step = Math.max(this.number - 1, 0)
  }

  private get all(): readonly ChoiceGroup[] {
    return this.screen.state.data.choices
  }
}
