/** Ionic's windows, loaded apart from the first screen. */
export { actionSheetController, alertController, modalController, toastController } from '@ionic/vue'
