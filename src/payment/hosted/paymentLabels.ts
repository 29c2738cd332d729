/** Labels of the log that don't follow the pattern of `paymentLog`, by what that makes of them. */
export const exceptions: Readonly<Partial<Record<string, string>>> = {
  'Multisafepay checkout - cancelMultisafepayListener': 'Multisafepay checkout - cancelMultisafePayListener',
  'Multisafepay checkout - initializeMultisafepay': 'Multisafepay checkout - initializeMultisafePay',
  'Multisafepay credit - initializeMultisafepay': 'Multisafepay credit - Buy credit',
  'Multisafepay credit - listen for updates': 'multisafepay listen for updates',
  'Multisafepay credit - listen for updates error': 'multisafepay listen for updates error',
  'Multisafepay express checkout - cancelMultisafepayListener':
    'Multisafepay express checkout - cancelMultisafePayListener',
  'Multisafepay express checkout - initializeMultisafepay':
    'Multisafepay express checkout - initializeMultisafePay',
  'Multisafepay scan - cancelMultisafepayListener': 'Multisafepay scan - cancelMultisafePayListener',
  'Multisafepay scan - initializeMultisafepay': 'Multisafepay scan - initializeMultisafePay',
  'Worldlineblue checkout - listen for updates error': 'Worldlineblue listen for updates error',
  'Worldlineblue checkout - save order detail error': 'worldlineblue checkout - save order detail error',
  'Worldlineblue checkout - save order detail success': 'worldlineblue checkout - save order detail success',
  'Worldlineblue credit - listen for updates': 'Worldlineblue listen for updates',
  'Worldlineblue credit - listen for updates error': 'Worldlineblue listen for updates error',
  'Worldlineblue express checkout - listen for updates error': 'Worldlineblue listen for updates error',
  'Worldlineblue express checkout - save order detail error':
    'worldlineblue express checkout - save order detail error',
  'Worldlineblue express checkout - save order detail success':
    'worldlineblue express checkout - save order detail success',
  'Worldlineblue scan - listen for updates error': 'Worldlineblue listen for updates error',
  'Nets add card - cancelNetsListener': 'nets add card - cancelNetsListener',
  'Nets add card - listen for updates': 'nets add card - startListeningNetsUpdates',
  'Nets add card - listen for updates error': 'nets add card - nets listen for updates error',
  'Nets add card - polling for updates': 'nets add card - netsManualInterval',
  'Nets add card - polling getPaymentStatus error': 'nets add card - getPaymentStatus error',
  'Nets add card - polling getPaymentStatus response': 'nets add card - getPaymentStatus response',
  'Nets add card - saveTransaction': 'Nets card add - saveTransaction response',
  'Nets add card - saveTransaction error': 'Nets card add - saveTransaction error',
  'Nets checkout - listen for updates error': 'Nets checkout - nets listen for updates error',
  'Nets checkout - save order detail error': 'nets checkout - save order detail error',
  'Nets checkout - save order detail success': 'nets checkout - save order detail success',
  'Nets credit - listen for updates': 'nets listen for updates',
  'Nets credit - listen for updates error': 'nets listen for updates error',
  'Nets express checkout - listen for updates error': 'nets express checkout - nets listen for updates error',
  'Nets listen for trade updates': 'nets listen for trade updates',
  'Nets scan - listen for updates error': 'Nets scan - nets listen for updates error',
  'Adyen credit - listen for updates': 'adyen credit listen for updates',
  'Adyen credit - listen for updates error': 'adyen credit listen for updates error',
  'Adyen credit - saveTransaction error': 'Adyen credit - error saving transaction',
  'Worldlineswiss add card - listen for updates':
    'Worldlineswiss add card - startListeningWorldlineswissUpdates',
  'Worldlineswiss checkout - listen for updates':
    'Worldlineswiss checkout - startListeningWorldlineswissUpdates',
  'Worldlineswiss credit - initializeWorldlineswiss': 'Worldlineswiss credit - clickBuyCredit',
  'Worldlineswiss credit - listen for updates': 'Worldlineswiss credit - startListeningWorldlineswissUpdates',
  'Worldlineswiss scan - listen for updates': 'Worldlineswiss scan - startListeningWorldlineswissUpdates',
  'Worldline checkout - plugin not found': 'Worldline checkout - worldline plugin not present',
  'Worldline credit - initializeWorldline': 'Worldline credit - Buy credit',
  'Worldline credit - plugin not found': 'Worldline credit - worldline plugin not present',
  'Worldline credit - saveTransaction': 'Worldline checkout - saveTransaction',
  'Worldline credit - saveTransaction error': 'Worldline checkout - saveTransaction',
  'Worldline scan - plugin not found': 'Worldline scan - worldline plugin not present',
  'Worldline scan - saveTransaction': 'Worldline checkout - saveTransaction',
  'Worldline scan - saveTransaction error': 'Worldline checkout - saveTransaction',
  'Razorpay credit - initializeRazorpay': 'Razorpay credit - Buy credit',
}

/** An express checkout with Nets is written small once it has begun. */
export const NETS_EXPRESS = /^N(?=ets express checkout - (?!initialize))/
