import '../ionic'

/** Makes the frame of the app Ionic's own, for the phone's back button and its keyboard. */
export { defineCustomElement as defineFrame } from '@ionic/core/components/ion-app.js'
