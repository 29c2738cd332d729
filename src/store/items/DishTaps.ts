import type { MenuItem } from '../../catalogue/records/menu'
import type { Services } from '../../foundation/services'

type Uses = Pick<Services, 'notices' | 'texts'>

/** What a tap on a dish does, wherever it stands on the menu. */
export class DishTaps {
  constructor(private readonly use: Uses) {}

  tap(item: MenuItem): void {
    if (item.hidden) this.tellSoldOut(item)
  }

  private tellSoldOut({ name }: MenuItem): void {
    const { notices, texts } = this.use
    const sentences = [
      `${name} ${texts.t('IS_CURRENTLY_OUT_OF_STOCK').toLowerCase()}`,
      texts.t('WE_APOLOGISE_FOR_THE_INCONVENIENCE'),
    ]
    notices.toast(sentences.map((sentence) => sentence + texts.t('FULL_STOP')).join(''))
  }
}
