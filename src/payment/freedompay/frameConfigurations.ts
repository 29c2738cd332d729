/** The questions that the provider's frame is to ask, in its own words. */
export interface HpcIframeConfiguration {
  PaymentType: 'Card' | 'CardOnFile' | 'GiftCard'
  ConsumerAuthentication: {
    Enabled: 'true'
    AutoMapToFreewayRequest: 'true'
    /** Facts for the card's bank. */
    Fields: { key: string; value: string | number }[]
  }
  OrderDetails: {
    /** Amount in major units. */
    TransactionTotal: string | number
    OrderNumber: string
    OrderDescription: string
    /** ISO code in capitals. */
    CurrencyCode: string
  }
  storeId?: number
  cardId?: string
}

const look = {
  CultureCode: 'en-US',
  CardIconDisplayType: 'Dynamic',
  ValidationMessageType: 'Feedback',
}

const authentication = (): HpcIframeConfiguration['ConsumerAuthentication'] => ({
  Enabled: 'true',
  AutoMapToFreewayRequest: 'true',
  Fields: [],
})

const order = (OrderDescription: string): HpcIframeConfiguration['OrderDetails'] => ({
  TransactionTotal: 0,
  OrderNumber: '',
  OrderDescription,
  CurrencyCode: '',
})

const cardNumber = { LabelType: 'Default', PlaceholderType: 'EnterCardNumber' }
const postalCode = { LabelType: 'Default', PlaceholderType: 'EnterPostalCode' }
const securityCode = { LabelType: 'Required', PlaceholderType: 'Cvc' }
const dynamic = { TextType: 'DynamicWithCheckbox' }

/** The configuration for a new card. Each call makes a fresh record, as below. */
export function getFreedompayIframeConfigurationAddCard(): HpcIframeConfiguration & object {
  return {
    ...look,
    ButtonType: 'Save',
    Legal: { ...dynamic, HideCheckbox: false },
    WorkflowType: 'VerifyAuth',
    PaymentType: 'Card',
    Styles: 'input{color:blue;}',
    CardNumber: cardNumber,
    ExpirationDate: { LabelType: 'Required', PlaceholderType: 'Default' },
    PostalCode: { ...postalCode, ValidationType: 'NotApplicable' },
    SecurityCode: securityCode,
    ConsumerAuthentication: authentication(),
    OrderDetails: order('Add card to Quorvo card vault'),
  } as HpcIframeConfiguration
}

/** The configuration for a payment by a saved card, which the backend finds by its id. */
export function getFreedompayIframeConfigurationCardCheckout(): HpcIframeConfiguration {
  return {
    ...look,
    ButtonType: 'Pay',
    // The flag is a text here, unlike in the others.
    Legal: { ...dynamic, HideCheckbox: 'false' },
    SecurityCode: securityCode,
    OrderDetails: order(''),
    PaymentType: 'CardOnFile',
    WorkflowType: 'Standard',
    Styles: 'input{color:blue;}',
    ConsumerAuthentication: authentication(),
    TokenInformation: { Token: '', ExpirationMonth: '', ExpirationYear: '' },
  } as HpcIframeConfiguration
}

export function getFreedompayIframeConfigurationAddGiftCard(): HpcIframeConfiguration {
  const optional = { LabelType: 'IfPresent', ValidationType: 'Optional' }
  return {
    ...look,
    ButtonType: null,
    ExpirationDate: { ...optional, PlaceholderType: 'Default' },
    PaymentType: 'GiftCard',
    SecurityCode: { ...optional, PlaceholderType: 'Cvc' },
    Legal: { ...dynamic, HideCheckbox: false },
    WorkflowType: 'VerifyAuth',
    PostalCode: postalCode,
    CardNumber: cardNumber,
    Styles: 'input{color:red;}',
    ConsumerAuthentication: authentication(),
    OrderDetails: order('Gift Card Checkout Sale'),
  } as HpcIframeConfiguration
}
