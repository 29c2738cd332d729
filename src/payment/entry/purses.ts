import { TENDER_TYPE, type TesselWallet } from '../../ordering/tenders/purses'

/** Purses of the campus card that can pay in a shop where nobody knows yet what people will take. */
export const paysEntry = ({ balance, tenderType }: Pick<TesselWallet, 'balance' | 'tenderType'>): boolean =>
  tenderType === TENDER_TYPE.unlimited || (tenderType !== TENDER_TYPE.meals && balance >= 1)

/** The balance of a purse, in as few words as possible. */
export const balanceWords = ({
  balanceTextCheckout: text,
}: Pick<TesselWallet, 'balanceTextCheckout'>): string =>
  text === 'N/A' ? '' : text.replace('remaining', '').replace(' current spend', '').trim()
