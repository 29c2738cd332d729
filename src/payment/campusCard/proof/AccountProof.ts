import type { Lifetime } from '../../../foundation/screens/Lifetime'
import type { Services } from '../../../foundation/services'
import type { TesselIssuer } from '../../TesselAccountService'
import { CardCredentials } from './CardCredentials'
import { WidgetProof } from './WidgetProof'

/** Proof of an account in the app: from the widget's page, or by what the customer types. */
export type AccountProof = CardCredentials | WidgetProof

/** `leave` is called once the card is linked. */
export const proveAccount = (
  use: Services,
  life: Lifetime,
  issuer: TesselIssuer,
  leave: () => void,
): AccountProof => new (issuer.authEmbedded ? WidgetProof : CardCredentials)(use, life, issuer, leave)
