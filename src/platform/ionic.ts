import { initialize } from '@ionic/core/components'
import './ionic.css'

/** The one way to Ionic's parts: they must find these settings when they are made. The first screen needs none of them. */
initialize({
  mode: 'ios',
  hardwareBackButton: true,
  animated: !globalThis.matchMedia?.('(prefers-reduced-motion: reduce)').matches,
})

export {
  actionSheetController,
  alertController,
  IonMenu,
  IonPicker,
  IonPickerColumn,
  IonPickerColumnOption,
  IonToggle,
  modalController,
  toastController,
} from '@ionic/vue'
