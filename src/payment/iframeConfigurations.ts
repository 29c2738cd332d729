/** Configuration of Judopay's frame for cards. Each call makes a fresh record, as below. */
export function getJudopayIframeConfiguration() {
  return {
    iframe: {
      language: 'en',
      /** Id of the element that receives the frame's error texts. */
      errorFieldId: 'judopay-errors',
      showCardTypeIcons: true,
      layout: 'compact',
      enabledPaymentMethods: ['CARD'],
      isCountryAndPostcodeVisible: false,
      isCardHolderNameVisible: true,
      errorsDisplay: 'HIDE_UNDER_FIELDS',
      disableUnderline: false,
    },
  }
}

/** Fields that the caller fills in. */
const toPay = {
  /** Sum in major units, with two decimals. */
  TotalPrice: '0',
  /** ISO code in capitals. */
  CurrencyCode: '',
}

export function getFreedompayApplePayIframeConfigurationCheckout() {
  return {
    ButtonType: 'Plain',
    ButtonColor: 'Black',
    ResponseType: 'Dictionary',
    Styles: '.fp-apple-pay-button{height:50px; width:200px}',
    AutoFinalizePayment: true,
    ...toPay,
  }
}

export function getFreedompayGooglePayIframeConfigurationCheckout() {
  return {
    ButtonType: 'Buy',
    ButtonColor: 'Black',
    ResponseType: 'Dictionary',
    BillingAddress: { Format: 'Full', IsPhoneNumberRequired: true, IsRequired: true },
    IsEmailRequired: true,
    ...toPay,
  }
}
