import type { Services } from '../../foundation/services'

/** What has sold out since it was chosen stays in the basket: people decide what to have instead. */
export async function tellSoldOut({ cart, cartTotals, notices, texts }: Services): Promise<void> {
  const names = cart.state.lines.flatMap((line) => {
    const item = cartTotals.menu.of(line)?.item
    return item?.hidden ? item.name : []
  })
  if (names.length)
    await notices.alert(
      texts.t('THE_FOLLOWING_ITEMS_ARE_CURRENTLY_UNAVAILABLE__ITEMS__', { items: names.join(', ') }),
      texts.title('ITEM_OUT_OF_STOCK'),
    )
}
