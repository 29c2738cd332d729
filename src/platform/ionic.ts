import { initialize } from '@ionic/core/components'
import './ionic.css'
import { wantsLessMotion } from './motion'

/** The one way to Ionic's parts: they must find these settings when they are made. The first screen needs none of them. */
initialize({
  mode: 'ios',
  hardwareBackButton: false,
  animated: !wantsLessMotion(),
})

export { createAnimation } from '@ionic/core/components'

export {
  actionSheetController,
  alertController,
  IonMenu,
  IonPicker,
  IonPickerColumn,
  IonPickerColumnOption,
  IonReorder,
  IonReorderGroup,
  modalController,
  toastController,
} from '@ionic/vue'
